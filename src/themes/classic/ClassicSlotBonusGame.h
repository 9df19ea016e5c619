#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"
#include "ui/widgets/WheelRotation.h"

namespace themes::classic {

// What the server has drawn.
struct ClassicWheelGame {
  std::vector<int> steps;    // the sector of each turn
  std::vector<int> couldBe;  // what each sector is worth, in bets
  int64_t reward = 0;
  DESCRIBE(ClassicWheelGame, (), steps, couldBe, reward)
};

// A wheel over the reels. The player presses a button, lights run while the wheel turns, and the two that
// border the sector where it stops go on shining.
class ClassicSlotBonusGame : public slot_machine::PlayedBonusGame<ClassicWheelGame> {
 public:
  void TurnWheel();

  engine::Ref<ui::WheelRotation> wheelRotator;
  std::vector<engine::Ref<engine::TextMesh>> sectors;
  std::vector<engine::Ref<engine::Animator>> lines;  // the lights: each before its sector, clockwise
  engine::Ref<engine::SceneObject> spinButton, unactiveSpinButton;
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFX;
  engine::Ref<engine::AudioClip> wheelStopSound;
  DESCRIBE(ClassicSlotBonusGame, (PlayedBonusGame), wheelRotator, sectors, lines, spinButton,
           unactiveSpinButton, pointsController, flyingFX, wheelStopSound, TurnWheel)

 protected:
  std::string ExtraFieldName() const override { return "classic.bonusGame"; }
  void Prepare(const Data& data) override;
  engine::Task<> ShowStep(int sector, int) override;

 private:
  void ShowButton(bool canTurn) const;
  void Light(int sector) const;
};

}  // namespace themes::classic
