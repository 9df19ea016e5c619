#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/bonus/AskedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace themes::indiana {

// Each tap on a disk of stone puts out a torch and shows another number. The player claims it, or goes on:
// what he has seen is gone then. The last torch decides by itself.
class IndianaBonusGame : public slot_machine::AskedBonusGame {
 public:
  void MakeStep();
  void Choose();  // claims what the disk shows

  engine::Ref<engine::TextMesh> number;
  std::vector<engine::Ref<engine::SceneObject>> firePlaces;  // the flames: a torch for each step
  std::vector<engine::Ref<engine::SceneObject>> tries;       // that are left: a lamp for each step
  engine::Ref<engine::SceneObject> descriptionInitial, descriptionWhileStep, claimNowButton;
  engine::Ref<engine::Animator> diskTapAnimation;  // "Reset", "Tap", "Win"
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingPointsController;
  engine::Ref<engine::SceneObject> spark;  // a model, that flies from a torch to the next try
  engine::Ref<engine::AudioClip> torchOffSound;
  DESCRIBE(IndianaBonusGame, (AskedBonusGame), number, firePlaces, tries, descriptionInitial,
           descriptionWhileStep, claimNowButton, diskTapAnimation, pointsController, flyingPointsController,
           spark, torchOffSound, MakeStep, Choose)

 protected:
  void Prepare(const Data& data) override;
  engine::Task<> ShowAnswer(int step, framework::JsonObject answer) override;

 private:
  engine::Task<> Reveal(size_t step);

  struct Step {
    int64_t points, coins;
  };
  std::vector<Step> _steps;
  size_t _revealed = 0;
  bool _isBusy = false;  // a number is on its way
};

class IndianaBonusGameChooser : public slot_machine::BonusGameChooser {
 public:
  DESCRIBE(IndianaBonusGameChooser, (BonusGameChooser))

 protected:
  std::string LastBetField() const override { return "indiana.lastBet"; }
};

}  // namespace themes::indiana
