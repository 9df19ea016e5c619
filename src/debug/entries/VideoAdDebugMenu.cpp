/*
 * Drives the rewarded video ads by hand: adds providers, switches the mock's availability, asks
 * for the config and shows a video. Nearly all of it goes through the manager, which is looked up
 * afresh for each action instead of being kept. Results go to the log, as the menu itself shows
 * none.
 */
#include "commerce/ads/SlotsVideoAdController.h"
#include "debug/TestersMenu.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/log/Log.h"

namespace debug {

using namespace engine;
using namespace framework;
namespace Log = framework::Log;
using app::ServiceProvider::slotVideoAdController;
using commerce::AdKind;

namespace {

// The ads' service makes its manager anew with each reset.
commerce::VideoAdManager* Manager() {
  const auto* controller = slotVideoAdController.Find();
  return controller ? controller->Manager() : nullptr;
}

// Wraps a call so that the manager is found when the item is chosen, not when the menu is built: a
// pointer taken earlier could belong to a manager from before a reset. Without a manager the
// choice does nothing.
template <class Call>
std::function<void()> OnManager(Call call) {
  return [call] {
    if (auto* const manager = Manager()) call(*manager);
  };
}

DebugMenuItemHold AddProvider(const std::string& caption, const std::string& id) {
  return Action(caption, OnManager([id](auto& manager) {
                  manager.AddRewardedProviderDebug(id);
                  Log::Trace("Asked for videos of {0}", id);
                }));
}
// Acts on the manager's mock alone; while there is none, both of these items leave everything as
// it is.
DebugMenuItemHold SetAvailable(const std::string& caption, bool isAvailable) {
  return Action(caption, OnManager([isAvailable](auto& manager) {
                  if (auto* const mock = manager.Mock()) mock->ChangeAvailability(isAvailable);
                }));
}

void UpdateConfig() {
  // The config may come empty, and the log then says so instead of reading it.
  slotVideoAdController->UpdateAdsConfig([](const commerce::AdConfig::Link& config) {
    Log::Trace("success:{0}", config ? config->ToString() : " without config");
  });
}

// A coroutine, since the outcome is known after the ad has ended. It ends at once, without a log,
// if there is no manager.
Task<> ShowVideo() {
  auto* const manager = Manager();
  if (!manager) co_return;
  commerce::AdUnit& unit = manager->Unit(AdKind::Rewarded);
  // Read before the wait, so that the log names the provider that was current at the start even if
  // another has taken its place by the end.
  const std::string provider = unit.CurrentProviderId();
  const auto end = co_await unit.ShowAd(unit.ReadyProvider());
  Log::Warning("show ad completed, success:{0}, providerId:{1}",
               end == commerce::AdEnd::Watched ? "True" : "False", provider);
}

class VideoAdDebugMenu : public TestMenuItem {
 public:
  VideoAdDebugMenu() : TestMenuItem("Video Ads", cyan) {}
  DebugMenuItems GetChilds() override {
    // Without a manager the menu is empty. That also keeps back the two items that go straight to
    // the controller without looking for a manager.
    if (!Manager()) return {};
    return {Action("Show Window", [] { slotVideoAdController->ShowWindow("debug", false); }),
            Action("get ad.config", UpdateConfig),
            Category("Mock provider",
                     {AddProvider("Enable Mock Provider", "editor"), SetAvailable("Set Ad available", true),
                      SetAvailable("Set Ad NOT available", false)},
                     green),
            Action("video available?", OnManager([](auto& manager) {
                     Log::Warning("VIDEOAD: DEBUGMENU: available:{0}",
                                  manager.Unit(AdKind::Rewarded).IsAdAvailable() ? "True" : "False");
                   })),
            Action("Add all", OnManager([](auto& manager) {
                     // Adds three of the providers listed one by one below; the fourth of them and
                     // the mock stay out.
                     for (const char* const id : {"EngineAds", "Vungle", "AdColony"})
                       manager.AddRewardedProviderDebug(id);
                   })),
            Action("Show video", [] { CoroutineHelper::Start(ShowVideo()); }),
            Category("add provider",
                     {AddProvider("AdColony", "AdColony"), AddProvider("Vungle", "Vungle"),
                      AddProvider("EngineAds", "EngineAds"), AddProvider("VkVideo", "VKVideo")},
                     green)};
  }
};
const TestersEntry<VideoAdDebugMenu> entry;

}  // namespace

}  // namespace debug
