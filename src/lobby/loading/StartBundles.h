#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Component.h"

namespace lobby {

// The bundles that the first minutes of play need: windows, offers, and those of events that are running.
// Some are downloaded with the lobby, the others once the player is there.
namespace StartBundles {

using Names = std::vector<std::string>;
engine::Task<Names> GatherBeforeLobby();
engine::Task<Names> GatherAfterLobby();

}  // namespace StartBundles

// Adds those of a feature to the first ones. The line stands in the feature's .cpp. All are asked at once, so
// that their questions to the server leave as one pack:
//
//   static const EventBundles giveaway([]() -> Task<Names> { ... });
class EventBundles {
 public:
  explicit EventBundles(std::function<engine::Task<StartBundles::Names>()> find);
};

// Stands in the lobby and downloads the later ones in the background.
class LobbyDelayedBundlesLoader : public engine::Component {
 public:
  float pauseBeforeStartLoading = 5;  // seconds
  void OnStart() override { Run(Load()); }
  DESCRIBE(LobbyDelayedBundlesLoader, (Component), pauseBeforeStartLoading)

 private:
  engine::Task<> Load();
};

}  // namespace lobby
