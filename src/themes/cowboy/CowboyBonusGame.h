/*
 * Declares a shooting game whose prizes are drawn beforehand. Shoot hands the bottle to Pick, and
 * ShowStep gets the next step of CowboyShots with it; the bottle decides where the effects take
 * place, not what is won. The controllers keep the bottles and the counters, and the game tells
 * them what to change.
 */
#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/BonusItemController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"
#include "slot_machine/bonus_room/ItemsToShootController.h"

namespace themes::cowboy {

// The server's text is matched with these names in lower case, so "Money" is read as money, and
// renaming a value changes what is understood.
enum class CowboyBonusStepType { nothing, bullet, money };
DESCRIBE_ENUM(CowboyBonusStepType, nothing, bullet, money)

struct CowboyBonusStep {
  CowboyBonusStepType type = CowboyBonusStepType::nothing;
  int64_t reward = 0;  // in total bets

  void OnRead(const framework::JsonObject& data);
  // The type is left out since OnRead reads it by itself, with nothing as the fallback.
  DESCRIBE(CowboyBonusStep, (), reward)
};

struct CowboyShots {
  std::vector<CowboyBonusStep> steps;
  // What the balance gains. It isn't summed from the steps, whose rewards make up the points on
  // show.
  int64_t reward = 0;
  DESCRIBE(CowboyShots, (), steps, reward)
};

// A bottle on the fence fades as its splinters fly.
class CowboyBonusBottle : public slot_machine::BonusItemToShoot {
 public:
  void UpdateData(engine::Ref<slot_machine::IBonusGameShoot> game, int id) override;
  engine::Task<> ProcessAnimation() override;

  float shootDuration = 0.3f;  // seconds
  engine::Ref<engine::SpriteRenderer> picture;
  DESCRIBE(CowboyBonusBottle, (BonusItemToShoot), shootDuration, picture)
};

// The player shoots at bottles. Behind some there are bets, behind others one more bullet.
class CowboyBonusGame : public slot_machine::PlayedBonusGame<CowboyShots>,
                        public slot_machine::IBonusGameShoot {
 public:
  void Shoot(int bottle) override { Pick(bottle); }

  engine::Ref<slot_machine::ItemsToShootController> bottleController;
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::BonusItemController> bulletController;
  engine::Ref<slot_machine::FlyingFXController> flyingFX;
  engine::Ref<engine::SceneObject> bullet;  // a copy flies to the others
  // Lets the bullet fly ahead of the points when a step gives both.
  float pointsPreFlyDuration = 1;           // seconds
  engine::Ref<engine::SceneObject> bottleHit;
  float bottleHitDuration = 1;
  engine::Ref<engine::AudioClip> shootSound;
  engine::Ref<engine::Animator> bulletPanelAnimator;
  DESCRIBE(CowboyBonusGame, (PlayedBonusGame), bottleController, pointsController, bulletController, flyingFX,
           bullet, pointsPreFlyDuration, bottleHit, bottleHitDuration, shootSound, bulletPanelAnimator)

 protected:
  std::string ExtraFieldName() const override { return "cowboy.bonusGame"; }
  void Prepare(const Data& data) override;
  // Bounds the steps by the bottles there are to shoot at.
  size_t MaxSteps() const override { return size_t(bottleController->Count()); }
  engine::Task<> ShowStep(CowboyBonusStep step, int bottle) override;
  void OnLastStep() override { bulletPanelAnimator->SetTrigger("Empty"); }
};

}  // namespace themes::cowboy
