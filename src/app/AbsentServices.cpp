#include "AbsentServices.h"

#include <string_view>
#include <vector>

namespace app {

using framework::AbsentService;
using framework::IAppContext;

struct Place {
  std::string_view name;
  bool takesTime;
  std::vector<std::string_view> needs;
};

static const std::vector<Place>& Places() {
  static const std::vector<Place> places{
      {"serverConnection", false, {"settings", "coroutineService", "networkStateProvider"}},
      {"clientInfo", false, {"projectType", "appVersion", "settings"}},
      {"slotGameInterface", false, {"settings", "serverConnection", "projectType", "userInfo"}},
      {"userInfo",
       true,
       {"serverConnection", "networkStateProvider", "coroutineService", "systemLanguage", "clientInfo"}},
      {"userProfile", false, {"userServices"}},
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
      {"userServices",
       true,
       {"userInfo", "slotGameInterface", "projectType", "coroutineService", "globalEvents",
        "serverConnection", "clientInfo", "slotsInitializer"}},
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
      {"userReward", false, {"featureManagers", "userServices"}},
      {"purchaseRestoration", false, {"userServices", "featureManagers"}},
      {"serverKeyValuePreferences", true, {"serverConnection", "userInfo"}},
      {"networkStateProvider", false, {"coroutineService", "pingService"}},
      {"pingService", false, {"coroutineService", "projectType"}},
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

static void AddDependencies(const IAppContext& context, const Place& place) {
  for (const std::string_view name : place.needs) context.AddDependency(name);
}

namespace {

struct Synchronous : framework::ISynchronousServiceInitializer {
  explicit Synchronous(const Place& place) : place(place) {}
  void InquiryForDependencies(const IAppContext& context) override { AddDependencies(context, place); }
  std::shared_ptr<engine::Object> Initialize() override { return std::make_shared<AbsentService>(); }

  const Place& place;
};

struct Async : framework::IAsyncServiceInitializer {
  explicit Async(const Place& place) : place(place) {}
  void InquiryForDependencies(const IAppContext& given) override {
    context = given;
    AddDependencies(context, place);
  }
  void InitializeAsync() override { context.AddAsyncInitializedService(std::make_shared<AbsentService>()); }

  const Place& place;
  IAppContext context;
};

}  // namespace

void AddAbsentServices(framework::App& services) {
  for (const Place& place : Places()) {
    if (services.HasInitializer(place.name)) continue;
    if (place.takesTime)
      services.AddServiceInitializer(place.name, std::make_unique<Async>(place));
    else
      services.AddServiceInitializer(place.name, std::make_unique<Synchronous>(place));
  }
}

}  // namespace app
