#include "LobbySlotXIslandsController.h"
#include "engine/Bench.h"
#include "lobby/OpenLobby.h"
#include "ui/windows/WindowManager.h"

namespace sibling::quest_map {
namespace {

// While the game loads, and all services stand already.
MEASURE(MapAfterServices, 1.5) {
  lobby::OpenLobby lobby({}, "cobbleton");
  lobby.world.scenes.Load("Start");
  lobby.WaitOf([&] { return lobby.world.scenes.Find("Loading"); });
  return {lobby.WaitOf([&] { return lobby.IsIn(lobby.LobbyName()); }), 0.5, "s"};
}

MEASURE(ChoiceOfQuestsAfterTap, 1) {
  lobby::OpenLobby lobby({}, "cobbleton");
  lobby.WaitOf([] { return !SlotXMap::Current().IsUpdating(); });
  lobby.world.Root().Find<LobbySlotXIslandsController>()->ShowQuestWindow();
  const auto isOpen = [] {
    return ui::WindowManager::Current().IsWindowOpened(ui::WindowType::XMissionChooseWindow);
  };
  return {lobby.WaitOf(isOpen), 0.2, "s"};
}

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

// What the islands add to a frame in which they stand still.
MEASURE(GlideOfIslands, 1) {
  GlidingMap map;
  const engine::Figure frames = engine::Compare([&] { map.Step(); }, [&] { map.world.Step(1. / 60); });
  return {frames.ours - frames.yardstick, 0.000005, "s"};
}
MEASURE(FrameOfGlidingIslands, 1) {
  GlidingMap map;
  return engine::Limit([&] { map.Step(); }, 0.0003);
}

}  // namespace
}  // namespace sibling::quest_map
