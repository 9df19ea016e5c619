#include "engine/Bench.h"
#include "lobby/OpenLobby.h"
#include "sibling/canal/tasks/DwTasks.h"
#include "sibling/canal/tasks/DwTasksWindow.h"
#include "ui/windows/WindowManager.h"

namespace sibling::canal {
namespace {

// While the game loads, and all services stand already.
MEASURE(ParkAfterServices, 1.5) {
  lobby::OpenLobby lobby({}, "duskwater");
  lobby.world.scenes.Load("Start");
  lobby.WaitOf([&] { return lobby.world.scenes.Find("Loading"); });
  return {lobby.WaitOf([&] { return lobby.IsIn(lobby.LobbyName()); }), 0.5, "s"};
}

MEASURE(TasksAfterTap, 1) {
  lobby::OpenLobby lobby({}, "duskwater");
  auto& windows = ui::WindowManager::Current();
  for (int i = 0; i < 1000; ++i) {  // what opens by itself isn't meant
    lobby.world.Step(1. / 60);
    windows.TryCloseActiveWindow();
  }
  DwTasks::Current().MarkAllAsNotNew();  // else somebody tells of them first
  DwTasksWindow::Open();
  return {lobby.WaitOf([&] { return windows.IsWindowOpened(DwTasksWindow::type); }), 0.2, "s"};
}

MEASURE(FrameOfPark, 1) {
  lobby::OpenLobby lobby({}, "duskwater");
  for (int i = 0; i < 1000; ++i) lobby.world.Step(1. / 60);
  return engine::Limit([&] { lobby.world.Step(1. / 60); }, 0.00005);
}

}  // namespace
}  // namespace sibling::canal
