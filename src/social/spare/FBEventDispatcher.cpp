/*
 * Connects game events to Facebook analytics when it is built; the connections are kept in a
 * member. Each handler goes through Tell, which looks the service up anew for every message. The
 * global events must exist before the constructor runs.
 */
#include "FBEventDispatcher.h"

#include "app/player/UserServices.h"
#include "app/rewards/LevelUpData.h"
#include "app/services/SlotGlobalEvents.h"
#include "engine/platform/Device.h"
#include "framework/analytics/AnalyticsServices.h"

namespace social {

using framework::IFacebook;

// A build without it has nobody to tell.
static void Tell(const std::function<void(IFacebook&)>& message) {
  // The message runs before Tell returns, so the purchase handler may capture its arguments by
  // reference.
  if (const auto facebook = framework::AnalyticsServices::Current().facebook) message(*facebook);
}

// What testers buy, and what is bought on an iPhone, isn't told.
static bool TellsPurchases() {
  // While no player data is there, the player counts as no tester.
  const auto& player = app::ServiceProvider::userServices->UserData();
  return !(player && player->isTester) && engine::Device::Facts().platform != engine::Platform::IPhone;
}

FBEventDispatcher::FBEventDispatcher() {
  auto& events = *app::ServiceProvider::globalEvents;
  const auto activate = [](const auto&...) { Tell([](IFacebook& facebook) { facebook.ActivateApp(); }); };
  _connections += events.OnUserLoggedIn.Connect(activate);
  _connections += events.OnResume.Connect(activate);
  _connections += events.OnFirstTutorialComplete.Connect([] {
    Tell([](IFacebook& facebook) { facebook.LogAppEvent("fb_mobile_tutorial_completion", {}); });
  });
  _connections += events.OnLevelUp.Connect([](const app::LevelUpData& levelUp, const auto&, bool) {
    constexpr int targetLevel = 5;
    // Only reaching exactly this level is told; a jump from 4 to 6 sends nothing.
    if (levelUp.level == targetLevel)
      Tell([](IFacebook& facebook) { facebook.LogAppEvent("fb_mobile_level_achieved", 1); });
  });
  // Decided once, at construction. Handlers that don't concern purchases belong above this line,
  // or they would be skipped too.
  if (!TellsPurchases()) return;
  _connections += events.OnPurchaseComplete.Connect([](const std::string& currency, float price) {
    Tell([&](IFacebook& facebook) { facebook.LogPurchase(price, currency); });
  });
}

}  // namespace social
