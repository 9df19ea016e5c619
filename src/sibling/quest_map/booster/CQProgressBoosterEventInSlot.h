#pragma once

#include "CQProgressBoosterEventIcon.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "engine/sound/AudioClip.h"
#include "lobby/hud/BaseUIComponent.h"

namespace sibling::quest_map {

// Beside the quest's progress: the booster that runs.
class CQProgressBoosterEventProgressIconController : public lobby::BaseUIComponent {
 public:
  void Init(Presenter presenter) override;

  engine::Ref<CQProgressBoosterEventIcon> icon;
  DESCRIBE(CQProgressBoosterEventProgressIconController, (BaseUIComponent), icon)
};

// Flies to where the running booster is shown, and looks ahead.
class CQProgressBoosterEventRocketAnimation : public engine::Component {
 public:
  engine::Task<> Fly(engine::Vector2 from, engine::Ref<engine::SceneObject> endPoint);

  float animationLength = 1.4f;  // seconds
  engine::Vector2 detour;        // of the way's middle
  engine::Ref<engine::AudioClip> launchSound;
  DESCRIBE(CQProgressBoosterEventRocketAnimation, (Component), animationLength, detour, launchSound)
};

// At SPIN: the booster that the next spin starts, or the one that runs.
class CQProgressBoosterEventSpinBtnIconController : public lobby::BaseUIComponent {
 public:
  void Init(Presenter presenter) override;

  engine::Ref<CQProgressBoosterEventIcon> icon;
  engine::Ref<CQProgressBoosterEventRocketAnimation> rocketAnimation;
  DESCRIBE(CQProgressBoosterEventSpinBtnIconController, (BaseUIComponent), icon, rocketAnimation)

 private:
  void OnSpin();
  engine::Task<> Launch();

  engine::TaskHandle _flight;
};

// Hands over a booster that a spin has brought. The next spin waits for that, and so does the quest's end.
class CQProgressBoosterSpinNotificationParser : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
  void OnCreate() override;
  DESCRIBE(CQProgressBoosterSpinNotificationParser, (NotificationsActionsAbstractParser))
};

}  // namespace sibling::quest_map
