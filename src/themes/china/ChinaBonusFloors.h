#pragma once

#include "engine/motion/Animator.h"
#include "framework/json/Json.h"
#include "slot_machine/bonus_room/ContainersBonusFloorsController.h"

namespace themes::china {

// What a jar holds: bets, the end, all that lies beside it, or a multiplier.
enum class EChinaBonusStepType { money, collect, all, multiplier };
DESCRIBE_ENUM(EChinaBonusStepType, money, collect, all, multiplier)

struct ChinaBonusStep {
  EChinaBonusStepType type = EChinaBonusStepType::money;
  int amount = 0;
  bool operator==(const ChinaBonusStep&) const = default;
  std::string Text() const;

  DESCRIBE(ChinaBonusStep, (), amount)
  void OnRead(const framework::JsonObject& reply);  // the type, whatever its case
};

class ChinaContainersBonusContainer : public slot_machine::ContainersBonusContainer {
 public:
  void OnCloseFloor() override { animator->SetTrigger("out"); }

  engine::Ref<engine::Animator> animator;  // "reset", "good", "fail", "out"
  DESCRIBE(ChinaContainersBonusContainer, (ContainersBonusContainer), animator)

 protected:
  void CloseContainer() override;
  void OnOpenContainer() override { animator->SetTrigger("good"); }
  void OnShowContainerContent() override { animator->SetTrigger("fail"); }
};

class ChinaBonusFloor : public slot_machine::ContainersBonusFloor {
 public:
  engine::Ref<engine::Animator> creatureAnimator;  // "creatureEmotion" when a jar is opened
  DESCRIBE(ChinaBonusFloor, (ContainersBonusFloor), creatureAnimator)
};

// The floors of the tea house, and its host, who is glad with the player and leads them on.
class ChinaBonusFloorsController : public slot_machine::ContainersBonusFloorsController {
 public:
  struct ChinaBonusIconInfo {
    EChinaBonusStepType type = EChinaBonusStepType::money;
    engine::Ref<engine::SceneObject> icon;
    DESCRIBE(ChinaBonusIconInfo, (), type, icon)
  };

  engine::TaskHandle OpenJar(int jar, const ChinaBonusStep& step);
  engine::TaskHandle ShowMissed(int openedJar, const std::vector<ChinaBonusStep>& missed, double stepDelay);

  std::vector<ChinaBonusIconInfo> iconsInfo;
  engine::Ref<engine::Animator> characterAnimator;  // "characterEmotion", "change"
  float characterOutAnimLength = 1;                 // seconds until the next floor
  DESCRIBE(ChinaBonusFloorsController, (ContainersBonusFloorsController), iconsInfo, characterAnimator,
           characterOutAnimLength)

 protected:
  engine::Task<> CloseFloor() override;

 private:
  slot_machine::ContainerContent ContentOf(const ChinaBonusStep& step) const;
};

}  // namespace themes::china
