#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"
#include "ui/widgets/WheelRotation.h"

namespace themes::vampire {

// What the server has drawn.
struct VampireBonusGameData {
  std::vector<int> steps;    // the value of each turn, in bets
  std::vector<int> couldBe;  // those of the wheel, each for two sectors
  int64_t reward = 0;
  DESCRIBE(VampireBonusGameData, (), steps, couldBe, reward)
};

// A wheel whose sectors belong to the bat and to the wolf by turns. Before each turn the player trusts one of
// them, and goes on as long as the wheel stops at that one's sector.
class VampireBonusGame : public slot_machine::PlayedBonusGame<VampireBonusGameData> {
 public:
  void Choose(bool vampire);

  engine::Ref<ui::WheelRotation> wheelRotator;
  std::vector<engine::Ref<engine::TextMesh>> sectors;
  engine::Ref<engine::SceneObject> chooseWindow;  // is shown while the player may choose
  engine::Ref<engine::Animator> chooseAnimator;   // of the two, by its "choose"
  engine::Ref<engine::Animator> sectorAnimator;   // of the sector at the pointer
  engine::Ref<engine::SceneObject> oneMoreAttempt;
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFX;
  engine::Ref<engine::AudioClip> winSectorSound, loseSectorSound;
  DESCRIBE(VampireBonusGame, (PlayedBonusGame), wheelRotator, sectors, chooseWindow, chooseAnimator,
           sectorAnimator, oneMoreAttempt, pointsController, flyingFX, winSectorSound, loseSectorSound,
           Choose)

 protected:
  std::string ExtraFieldName() const override { return "werewolfAndVampire.bonusGame"; }
  void Prepare(const Data& data) override;
  engine::Task<> ShowStep(int value, int creature) override;

 private:
  int FindSector(int value, int creature) const;
};

}  // namespace themes::vampire
