#pragma once

#include <functional>
#include <source_location>
#include <string>
#include <vector>

#include "app/services/SlotGlobalEvents.h"
#include "engine/World.h"
#include "ui/popups/PopupManager.h"

namespace lobby {

// What features have for the display of slots and lobby. Each hands in one object, which stands in its own
// .cpp and overrides what the feature has:
//
//   static const struct : IDisplayFeatures {
//     void OpenWheelOfFortune() const override { WOFWindow::Show(); }
//   } wheel;
class IDisplayFeatures {
 public:
  IDisplayFeatures(std::source_location where = std::source_location::current());
  virtual ~IDisplayFeatures();
  IDisplayFeatures(const IDisplayFeatures&) = delete;
  IDisplayFeatures& operator=(const IDisplayFeatures&) = delete;

  virtual void ShowJackpots(ui::PopupManager&) const {}  // that were won since the last call
  virtual void ShowChallenge(ui::PopupManager&, const app::DailyChallengePopupData&) const {}
  virtual void RefreshMissions() const {}
  virtual void OpenWheelOfFortune() const {}
  // Where leaving a slot would cost something, asks the player, who may still leave. False when it costs
  // nothing.
  virtual bool AskBeforeLeaving(const std::string& /*slotName*/,
                                const std::function<void()>& /*leave*/) const {
    return false;
  }

  // Calls an operation of each. One that fails doesn't silence the others.
  template <class... Args>
  static void TellAll(void (IDisplayFeatures::*operation)(Args...) const,
                      std::type_identity_t<Args>... args) {
    for (const IDisplayFeatures* feature : OfThisProject())
      engine::World::Current().Guard([&] { (feature->*operation)(args...); });
  }
  // Leaves the played slot, if there is one, once no feature has anything against it.
  static void Leave(const std::function<void()>& leave);

 private:
  static std::vector<const IDisplayFeatures*>& All();
  static std::vector<const IDisplayFeatures*> OfThisProject();
  static void AskFrom(size_t first, const std::string& slotName, const std::function<void()>& leave);

  const std::source_location _where;
};

}  // namespace lobby
