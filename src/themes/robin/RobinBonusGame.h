#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/BonusItemToShoot.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace themes::robin {

// Points, or what multiplies them.
struct RobinBonusStep {
  bool isPoints = false;
  int value = 0;

  void OnRead(const framework::JsonObject& data) { isPoints = data.GetString("type") == "points"; }
  DESCRIBE(RobinBonusStep, (), value)
};

struct Volley {
  std::vector<RobinBonusStep> steps, couldBe;  // of the targets that are hit, and of the others
  int64_t reward = 0;
  DESCRIBE(Volley, (), steps, couldBe, reward)
};

class RobinBonusGameTarget : public slot_machine::BonusItemToShoot {
 public:
  void UpdateData(engine::Ref<slot_machine::IBonusGameShoot> game, int id) override;
  void SetData(const RobinBonusStep& step);
  engine::Task<> ProcessAnimation() override;
  void PlayWinAnimation() { animator->SetTrigger("Win"); }  // what it could have been
  bool IsOpen() const { return _isOpen; }

  float shootDuration = 1;  // seconds
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::TextMesh> label;
  DESCRIBE(RobinBonusGameTarget, (BonusItemToShoot), shootDuration, animator, label)

 private:
  bool _isOpen = false;
};

// The player shoots at a row of targets. Behind them are points, and numbers that multiply all of these.
class RobinBonusGame : public slot_machine::PlayedBonusGame<Volley>, public slot_machine::IBonusGameShoot {
 public:
  void Shoot(int target) override { Pick(target); }

  std::vector<engine::Ref<RobinBonusGameTarget>> targets;
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFX;
  engine::Ref<engine::AudioClip> shootSound;
  DESCRIBE(RobinBonusGame, (PlayedBonusGame), targets, pointsController, flyingFX, shootSound)

 protected:
  std::string ExtraFieldName() const override { return "robin.bonusGame"; }
  void Prepare(const Data& data) override;
  size_t MaxSteps() const override { return targets.size(); }
  engine::Task<> ShowStep(RobinBonusStep step, int target) override;
  engine::Task<> ShowOthers() override;
};

}  // namespace themes::robin
