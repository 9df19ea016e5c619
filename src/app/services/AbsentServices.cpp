#include "AbsentServices.h"

#include "ServiceInitializer.h"

namespace app {

namespace {

struct Place {
  std::string name;
  bool takesTime;
  std::vector<std::string> needs;
};

}  // namespace

static const std::vector<Place>& Places() {
  static const std::vector<Place> places{
      {"socialNetworkManager",
       true,
       {"settings", "userProfile", "slotGameInterface", "coroutineService", "userServices", "clientInfo",
        "globalEvents", "gameUpdate", "gameId", "assetBundleManager"}},
      {"gameId", true, {"userServices", "serverConnection", "serverKeyValuePreferences", "globalEvents"}},
      {"purchases",
       true,
       {"slotGameInterface", "serverConnection", "userServices", "coroutineService", "socialNetworkManager",
        "supportPage"}},
      {"friendsPresenter", false, {"serverConnection", "socialNetworkManager"}},
      {"slotsVideoAdController", true, {"serverConnection", "userServices"}},
      {"audioMixerController", false, {"settings", "slotGameInterface"}},
      {"notificationFilter", false, {}},
      {"localNotifications", true, {"settings", "notificationFilter", "slotGameInterface"}},
  };
  return places;
}

void AddAbsentServices(framework::App& services) {
  using Instance = std::shared_ptr<engine::Object>;
  const std::function<Instance()> make = [] { return std::make_shared<framework::AbsentService>(); };
  const std::function<engine::Task<Instance>()> makeLater = []() static->engine::Task<Instance> {
    co_return std::make_shared<framework::AbsentService>();
  };
  for (const Place& place : Places()) {
    if (services.HasInitializer(place.name)) continue;
    if (place.takesTime)
      ServiceInitializer::AddTo(services, place.name, place.needs, makeLater);
    else
      ServiceInitializer::AddTo(services, place.name, place.needs, make);
  }
}

}  // namespace app
