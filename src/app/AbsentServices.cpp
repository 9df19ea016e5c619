/*
 * Registers an AbsentService under every name in a fixed table, except where the App already has
 * an initializer for that name. Each entry also lists the names it needs, and these are handed on
 * together with one of two makers: a plain function or a coroutine. The check sees just what is
 * registered at the time of the call, so the initializers of real services have to be added before
 * AddAbsentServices runs.
 */
#include "AbsentServices.h"

#include "ServiceInitializer.h"

namespace app {

struct Place {
  std::string name;
  // Chooses the coroutine maker when true and the plain one when false; both produce the same kind
  // of object.
  bool takesTime;
  std::vector<std::string> needs;
};

// The table is built on the first call and lives until the program ends, so references to its
// entries stay valid.
static const std::vector<Place>& Places() {
  static const std::vector<Place> places{
      {"socialNetworkManager",
       true,
       {"settings", "userProfile", "slotGameInterface", "coroutineService", "userServices", "clientInfo",
        "globalEvents", "gameUpdate", "gameId", "assetBundleManager"}},
      {"gameId", true, {"userServices", "serverConnection", "serverKeyValuePreferences", "globalEvents"}},
      {"slotsInitializer", false, {"slotGameInterface", "projectType"}},
      {"jackpotManager",
       true,
       {"projectType", "systemConfiguration", "coroutineService", "userProfile", "slotGameInterface",
        "globalEvents", "userServices"}},
      {"systemConfiguration", true, {"slotGameInterface"}},
      {"funnel", false, {"coroutineService", "settings", "appVersion"}},
      {"featureManagers",
       true,
       {"projectType", "serverConnection", "globalEvents", "clientInfo", "coroutineService",
        "socialNetworkManager", "userServices", "purchases"}},
      {"supportPage", true, {"serverConnection", "userServices", "coroutineService"}},
      {"purchases",
       true,
       {"slotGameInterface", "serverConnection", "userServices", "coroutineService", "socialNetworkManager",
        "supportPage"}},
      {"devicePushToken", false, {"slotGameInterface", "userInfo"}},
      {"friendsPresenter", false, {"serverConnection", "socialNetworkManager"}},
      {"assetBundleManager", true, {"settings", "userInfo", "systemConfiguration", "networkStateProvider"}},
      {"slotsVideoAdController", true, {"serverConnection", "userServices"}},
      {"audioMixerController", false, {"settings", "slotGameInterface"}},
      {"purchaseRestoration", false, {"userServices", "featureManagers"}},
      {"gameUpdate", true, {"slotGameInterface"}},
      {"SlotXDailyChallenge", true, {"purchases", "globalEvents", "serverConnection", "projectType"}},
      {"slotPreloader",
       false,
       {"slotGameInterface", "projectType", "assetBundleManager", "settings", "networkStateProvider"}},
      {"notificationFilter", false, {}},
      {"localNotifications", true, {"settings", "notificationFilter", "slotGameInterface"}},
  };
  return places;
}

void AddAbsentServices(framework::App& services) {
  using Instance = std::shared_ptr<engine::Object>;
  const std::function<Instance()> make = [] { return std::make_shared<framework::AbsentService>(); };
  // The static call operator has no closure object, so the coroutine can't be left pointing at a
  // lambda that is gone by the time it runs.
  const std::function<engine::Task<Instance>()> makeLater = []() static->engine::Task<Instance> {
    co_return std::make_shared<framework::AbsentService>();
  };
  for (const Place& place : Places()) {
    // A real service wins over its entry here. With "gameId" registered and "funnel" not, the
    // first is skipped and the second gets an AbsentService from the plain maker, as its takesTime
    // is false.
    if (services.HasInitializer(place.name)) continue;
    if (place.takesTime)
      ServiceInitializer::AddTo(services, place.name, place.needs, makeLater);
    else
      ServiceInitializer::AddTo(services, place.name, place.needs, make);
  }
}

}  // namespace app
