#include "LobbySlotXIslandsController.h"
#include "engine/Bench.h"
#include "lobby/OpenLobby.h"

namespace sibling::quest_map {
namespace {

// A long journey lies behind the player, who looks at all of it.
struct GlidingMap : lobby::OpenLobby {
  engine::Ref<engine::ScrollArea> scroll;
  float value = 0;

  GlidingMap() : OpenLobby({}, "cobbleton") {
    server.Switch("set level 300");
    app::ServiceProvider::userServices->RefreshUserData();
    WaitFor("the level", [] { return app::User::UserData()->level == 300; });
    scroll = world.Root().Find<LobbySlotXIslandsController>()->islands->scroll;
    for (int i = 0; i < 1000; ++i) Step();
  }
  void Step() {
    value = value > 0.99f ? 0 : value + 0.0002f;  // some four islands a second
    scroll->SetValue(value);
    world.Step(1. / 60);
  }
};

MEASURE(FrameOfGlidingIslands, 1) {
  GlidingMap map;
  return engine::Limit([&] { map.Step(); }, 0.0003);
}

}  // namespace
}  // namespace sibling::quest_map
