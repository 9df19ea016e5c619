#pragma once

#include "SlotsVideoAdController.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "engine/picture/TextMesh.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace commerce {

// What a video pays that the player is offered in passing: coins, or an experience booster of so many
// seconds.
struct SlotXAdsFlyConfig {
  int64_t money = 0;
  int x2 = 0;
  DESCRIBE(SlotXAdsFlyConfig, (), money, x2)
};

// Flies across the slot with an offer that came with a spin. The player who touches it in time watches a
// video and gets what it says. The next spin waits for it.
class SlotXAdsFly : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
  void LaunchObject(SlotXAdsFlyConfig config);
  void PlayAds();

  engine::Ref<engine::SceneObject> flyObject;
  engine::Vector2 from, to;
  float flyDuration = 10, fastFlyDuration = 0.5f;  // seconds
  engine::Ref<engine::SceneObject> coinsView, x2View, playAdsButton, collected;
  engine::Ref<engine::TextMesh> coinsLabel, x2Label;

  void OnStart() override;
  DESCRIBE(SlotXAdsFly, (NotificationsActionsAbstractParser), flyObject, from, to, flyDuration,
           fastFlyDuration, coinsView, x2View, playAdsButton, collected, coinsLabel, x2Label, PlayAds)

 private:
  engine::Task<> Fly();
  engine::Task<> Leave();
  bool IsCovered() const;
  engine::Task<> WatchAndCollect();
  engine::Task<> Collect();
  engine::Task<> UntilCollected();
  void Show(const SlotXAdsFlyConfig& config);

  SlotXAdsFlyConfig _config;
  engine::Ref<slot_machine::SlotMachineDriver> _machine;
  bool _canBeTaken = false, _isTaken = false;
  engine::TaskHandle _flight;
};

}  // namespace commerce
