#pragma once

#include "BaseBonusGameChooser.h"

namespace slot_machine {

// The data of a game whose reward the server decides pick by pick.
class ChooseBonusDataProvider : public IBonusGameDataProvider {
 public:
  using BonusData = BaseBonusGameChooser::BonusData;

  ChooseBonusDataProvider(int64_t bet, BonusData data, const app::SpinInfo& info);

  const BonusData& GetBonusGameData() const { return _data; }
  int64_t Reward() const override { return _reward; }  // 0 until the game is over
  void SetReward(int64_t reward) { _reward = reward; }
  int64_t Bet() const override { return _bet; }
  std::shared_ptr<app::ISlotMachineSpinParameters> Parameters() const override { return _parameters; }
  const std::string& SlotName() const { return _slotName; }
  // The profile as the reply brought it. FinishGame alone pays what the game has won.
  std::shared_ptr<const app::SlotUserProfile> User() const { return _user; }

  // Of a game that goes on after a restart.
  void SetBet(int64_t bet) { _bet = bet; }
  void SetExtra(framework::JsonObject extra) { _extra = std::move(extra); }
  const framework::JsonObject& Extra() const { return _extra; }  // none for a new game

 private:
  std::string _slotName;
  std::shared_ptr<const app::SlotUserProfile> _user;
  int64_t _bet;
  int64_t _reward = 0;
  std::shared_ptr<app::ISlotMachineSpinParameters> _parameters;
  BonusData _data;
  framework::JsonObject _extra = nullptr;
};

// The chooser of most themes: the choice "bonusGame" holds a list of numbers for each thing to pick.
class BonusGameChooser : public BaseBonusGameChooser {
 public:
  DESCRIBE(BonusGameChooser, (BaseBonusGameChooser))

 protected:
  std::string BonusGameField() const override { return "bonusGame"; }
  BonusData CheckBonusGameData(const framework::JsonObject& extra) override;
  BonusGame::DataProvider CreateDataProvider(int64_t bet, BonusData data, const app::SpinInfo& info) override;
  // Takes the bet over from under the theme's key.
  void AddExtra(const app::SlotState* slotState, IBonusGameDataProvider& dataProvider) override;
  virtual std::string LastBetField() const = 0;
};

// For a game whose choice is no such list: it reads the choice itself, which it finds in Extra().
class RawBonusGameChooser : public BonusGameChooser {
 public:
  DESCRIBE(RawBonusGameChooser, (BonusGameChooser))

 protected:
  BonusData CheckBonusGameData(const framework::JsonObject&) override { return {}; }
  BonusGame::DataProvider CreateDataProvider(int64_t bet, BonusData data, const app::SpinInfo& info) override;
};

}  // namespace slot_machine
