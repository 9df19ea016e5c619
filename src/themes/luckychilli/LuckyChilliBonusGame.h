#pragma once

#include "LuckyChilliBonusStepsPanel.h"
#include "LuckyChilliBonusView.h"
#include "LuckyChilliJackpotPanel.h"
#include "slot_machine/bonus/AskedBonusGame.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace themes::luckychilli {

// Coins that have landed stay, and the rest of the field turns again, three times. Each new coin gives three
// more tries. In the end all coins are paid, and a jackpot for enough crowns. The player only watches.
class LuckyChilliBonusGame : public slot_machine::AskedBonusGame {
 public:
  engine::Ref<LuckyChilliBonusView> view;
  engine::Ref<LuckyChilliBonusStepsPanel> stepsPanel;
  engine::Ref<LuckyChilliJackpotPanel> jackpotPanel;
  engine::Ref<slot_machine::FlyingFXController> rewardAnimator;
  engine::Ref<engine::SceneObject> flyingCoin;  // a model
  engine::Ref<engine::AudioClip> coinsFlySound, bonusGameEndSound;
  // In seconds.
  float waitBeforeFirstStep = 1, waitBeforeNextSpin = 0.5f, waitBeforeCoinsFly = 1,
        waitBetweenCoinsFly = 0.1f, waitBeforeJackpotCoins = 1.8f, waitAfterJackpot = 1,
        waitBeforeCoinsHide = 2;
  void OnDisable() override;
  DESCRIBE(LuckyChilliBonusGame, (AskedBonusGame), view, stepsPanel, jackpotPanel, rewardAnimator, flyingCoin,
           coinsFlySound, bonusGameEndSound, waitBeforeFirstStep, waitBeforeNextSpin, waitBeforeCoinsFly,
           waitBetweenCoinsFly, waitBeforeJackpotCoins, waitAfterJackpot, waitBeforeCoinsHide)

 protected:
  void Prepare(const Data& data) override;
  void StartGame() override;
  engine::Task<> ShowAnswer(int, framework::JsonObject answer) override;
  int UnseenMove() const override { return turnAgain; }

 private:
  static constexpr int turnAgain = 1;

  engine::Task<> MakeStepAfter(double seconds);
  engine::Task<> ShowReward();
  engine::Task<> FlyCoins(engine::Vector3 from, int64_t coins);
  void UpdateStateInSlot() const;

  LuckyChilliBonusData _data;
  std::shared_ptr<app::ISlotMachineSpinParameters> _spin;
};

class LuckyChilliBonusGameChooser : public slot_machine::RawBonusGameChooser {
 public:
  DESCRIBE(LuckyChilliBonusGameChooser, (RawBonusGameChooser))

 protected:
  std::string LastBetField() const override { return "lastBet"; }
};

}  // namespace themes::luckychilli
