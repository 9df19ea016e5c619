#pragma once

#include <functional>
#include <memory>
#include <string>

#include "app/services/SlotGlobalEvents.h"
#include "ui/popups/PopupManager.h"

namespace lobby {

// What other features have for the display of a slot. Where nothing is overridden, they have nothing.
class IDisplayFeatures {
 public:
  virtual ~IDisplayFeatures() = default;
  // Those of the running game.
  static IDisplayFeatures& Current();
  static void SetCurrent(std::shared_ptr<IDisplayFeatures> features);

  virtual void ShowJackpots(ui::PopupManager&) {}  // that were won since the last call
  virtual void ShowAchievement(ui::PopupManager&, const app::AchievementData&) {}
  virtual void ShowChallenge(ui::PopupManager&, const app::DailyChallengePopupData&) {}
  virtual void RefreshMissions() {}
  virtual void OpenWheelOfFortune() {}
  // Where leaving a slot would cost something, asks the player, who may still leave. False when it costs
  // nothing.
  virtual bool AskBeforeLeaving(const std::string& /*slotName*/, const std::function<void()>& /*leave*/) {
    return false;
  }
};

}  // namespace lobby
