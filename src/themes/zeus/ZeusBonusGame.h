#pragma once

#include "ZeusBonusGameCharacter.h"
#include "ZuesBonusGameWheel.h"
#include "engine/motion/Animator.h"
#include "engine/touch/TouchItem.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace themes::zeus {

// The colours, 0 to 3, at which the two wheels stop.
struct ZeusBonusGameStep {
  int outer = 0;
  int inner = 0;
  DESCRIBE(ZeusBonusGameStep, (), outer, inner)
};

// What the server has drawn.
struct ZeusBonusGameData {
  struct Extra {
    std::vector<int> bets;  // with which the characters begin, by colour
    DESCRIBE(Extra, (), bets)
  };
  std::vector<ZeusBonusGameStep> steps;
  Extra extra;
  int64_t reward = 0;
  DESCRIBE(ZeusBonusGameData, (), steps, extra, reward)
};

// Two wheels turn at each press of the button. The outer one lights a lamp of the character of its colour,
// the inner one doubles the points of its own. Who is lit last wins.
class ZeusBonusGame : public slot_machine::PlayedBonusGame<ZeusBonusGameData> {
 public:
  void TurnWheel();

  engine::Ref<ZuesBonusGameWheel> bigWheel, smallWheel;
  std::vector<engine::Ref<ZeusBonusGameCharacter>> characters;  // by colour
  engine::Ref<engine::TouchItem> spinButton;                    // its animator has "on" and "push"
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFX;
  std::vector<engine::Ref<engine::SceneObject>> lampSparks,
      pointsSparks;  // that fly from the wheels, by colour
  DESCRIBE(ZeusBonusGame, (PlayedBonusGame), bigWheel, smallWheel, characters, spinButton, pointsController,
           flyingFX, lampSparks, pointsSparks, TurnWheel)

 protected:
  std::string ExtraFieldName() const override { return "zeus.bonusGame"; }
  void Prepare(const Data& data) override;
  engine::Task<> ShowStep(ZeusBonusGameStep step, int) override;

 private:
  void Arm(bool on) const;
  engine::Task<> TurnBigWheel(int colour);
  engine::Task<> TurnSmallWheel(int colour);
  engine::Task<> ShowWinner(int colour);
};

}  // namespace themes::zeus
