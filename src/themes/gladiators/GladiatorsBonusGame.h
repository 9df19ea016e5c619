#pragma once

#include "GladiatorsBonusGameGladiator.h"
#include "slot_machine/bonus/AskedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"
#include "ui/widgets/WheelRotation.h"

namespace themes::gladiators {

// The player takes the side of one of two fighters, and the server answers with the whole fight. A wheel
// tells before each hit how hard it is. What the player's own fighter hits for counts, and twice if he wins.
class GladiatorsBonusGame : public slot_machine::AskedBonusGame {
 public:
  void ChooseSide(bool isLeft);

  std::vector<engine::Ref<GladiatorsBonusGameGladiator>> gladiators;  // left, right
  engine::Ref<ui::WheelRotation> wheelRotator;
  std::vector<engine::Ref<engine::TextMesh>> sectors;
  engine::Ref<engine::Animator> wheelWinAnimator;   // "Win" lights the sector at the pointer
  engine::Ref<engine::Animator> bonusGameAnimator;  // "Start", "Appear", "win", "lose"
  engine::Ref<engine::SceneObject> chooseView;      // is shown while the player may choose
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFX;
  engine::Ref<engine::AudioClip> showWheelSound, userSectorSound, opponentSectorSound, hitSound, damageSound,
      winSound, loseSound;
  // In seconds.
  float wheelApearAnimLength = 1.5f, delayBeforeGladsMove = 0.4f, delayBeforeLoserMove = 0.3f,
        gladsMoveAnimLength = 0.8f, winAnimLength = 2.5f, loseAnimLength = 2;
  DESCRIBE(GladiatorsBonusGame, (AskedBonusGame), gladiators, wheelRotator, sectors, wheelWinAnimator,
           bonusGameAnimator, chooseView, pointsController, flyingFX, showWheelSound, userSectorSound,
           opponentSectorSound, hitSound, damageSound, winSound, loseSound, wheelApearAnimLength,
           delayBeforeGladsMove, delayBeforeLoserMove, gladsMoveAnimLength, winAnimLength, loseAnimLength,
           ChooseSide)

 protected:
  void Prepare(const Data& data) override;
  void StartGame() override { bonusGameAnimator->SetTrigger("Start"); }
  engine::Task<> ShowAnswer(int side, framework::JsonObject answer) override;

 private:
  struct Step {
    int gladiatorId;  // who strikes
    int wheelIndex;
    int points;  // of health that the other one loses
    int Target() const { return 1 - gladiatorId; }
  };
  struct Fight {
    std::vector<Step> steps = {};
    std::vector<int> wheel, initHealth;
    int userIndex = 0;
  };
  Fight ReadFight(const framework::JsonObject& answer) const;
  engine::Task<> PlayStep(Step step, bool isPlayers);
  engine::Task<> FlyPoints(Step step, int value, bool isPlayers);
  engine::Task<> PlayFinish(bool hasWon);
};

class GladiatorsBonusGameChooser : public slot_machine::BonusGameChooser {
 public:
  DESCRIBE(GladiatorsBonusGameChooser, (BonusGameChooser))

 protected:
  BonusData CheckBonusGameData(const framework::JsonObject&) override { return {}; }  // the answer tells all
  std::string LastBetField() const override { return "lastBet"; }
};

}  // namespace themes::gladiators
