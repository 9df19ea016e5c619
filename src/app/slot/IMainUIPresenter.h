#pragma once

#include "ISlotMachine.h"
#include "app/player/SlotUserProfile.h"

namespace app {

// What the display of a slot's screen shows. The widgets read it here, hear of changes, and tell it what the
// player wants. In the lobby there is no machine, and before the first profile no player: their numbers are
// 0.
class IMainUIPresenter : public engine::Object {
 public:
  using Machine = engine::Ref<ISlotMachine>;
  using User = std::shared_ptr<const SlotUserProfile>;

  engine::Event<> OnUpdate;  // something of the machine or the player
  engine::Event<> OnBetUpdate;
  engine::Event<> OnAutomaticDecreaseBet;
  engine::Event<> OnWinUpdate;
  engine::Event<> OnMoneyUpdate;
  engine::Event<> OnFreeSpinsChange;  // their number, or the text in its place
  engine::Event<> OnReSpinsChange;
  engine::Event<> OnDisableUI;
  engine::Event<> OnEnableUI;
  engine::Event<> OnSpin;
  engine::Event<> OnCurrentQuestUpdate;

  virtual int64_t CurrentBet() const = 0;  // for all lines
  virtual int64_t Money() const = 0;
  virtual void SetMoney(int64_t money) = 0;
  virtual int64_t KeysSilver() const = 0;
  virtual int64_t KeysGold() const = 0;
  virtual int64_t Level() const = 0;
  virtual int64_t Exp() const = 0;
  virtual int64_t CurrentLevelExp() const = 0;  // at which this level began...
  virtual int64_t NextLevelExp() const = 0;     // ...and the next one begins
  virtual int64_t Win() const = 0;
  virtual void SetWin(int64_t win) = 0;
  virtual int FreeSpinsLeft() const = 0;
  virtual void SetFreeSpinsLeft(int count) = 0;
  virtual int ReSpinsLeft() const = 0;
  virtual void SetReSpinsLeft(int count) = 0;
  virtual const std::string& FreeSpinsSpecialText() const = 0;
  virtual void SetFreeSpinsSpecialText(const std::string& text) = 0;
  virtual const Machine& SlotMachine() const = 0;
  virtual const User& GetUser() const = 0;
  virtual const std::shared_ptr<ISlotXQuest>& CurrentQuest() const = 0;

  virtual void SetupSlotMachine(Machine machine) = 0;
  virtual void SetupUser(User user) = 0;
  virtual void SetupCurrentQuest(std::shared_ptr<ISlotXQuest> quest) = 0;
  virtual void IncreaseBet() = 0;
  virtual void DecreaseBet(bool automatic) = 0;
  virtual void SetMaxBet() = 0;  // and spins
  virtual void DisableUI() = 0;
  virtual void EnableUI() = 0;
  virtual void OnSpinStart() = 0;
};

}  // namespace app
