/*
 * Measures what windows cost: opening one with 24 rows, a frame with none, and scrolling 500 rows,
 * in time and in allocations. Each measure builds its own world with a manager that allows
 * windows.
 */
#include "WindowManager.h"
#include "WindowOf.h"
#include "engine/Bench.h"
#include "engine/World.h"
#include "engine/picture/TextMesh.h"
#include "engine/platform/Bundle.h"
#include "engine/touch/Grid.h"
#include "engine/touch/ScrollArea.h"

namespace ui {
namespace {

using namespace engine;

// A list on the kit's frame. Its rows are the record.
class ListWindow : public WindowOf<WindowType::SettingsWindow, int> {
  void Fill(const int& rows) override {
    auto& assets = GetWorld().assets;
    SceneObject& list = assets.Find<SceneObject>("kit/list")->Clone(*Owner().FindNamed("Board"));
    for (int i = 0; i < rows; ++i) {
      const SceneObject& row = assets.Find<SceneObject>("kit/row")->Clone(*list.FindNamed("Rows"));
      row.Find<TextMesh>()->SetText("Row " + std::to_string(i));
    }
    list.Find<Grid>()->Reposition();
    // Each row adds 1.35 to the length: 24 rows make 32.4, 500 make 675.
    list.Get<ScrollArea>()->contentLength = 1.35f * float(rows);
  }
};

struct GameWithWindows {
  World world;
  WindowManager& manager = WindowManager::Current();

  GameWithWindows() {
    world.log.output = nullptr;
    world.assets.Mount("", OpenFolder("content"));
    AddWindows(world.scenes.Active());
    manager.AllowOpenWindows(true);
    world.Step(0.01);
  }
  SceneObject& Open(int rows) {
    SceneObject& place = world.assets.Find<SceneObject>("kit/window")->Clone(world.scenes.Active());
    // Each clone takes the place of the one registered before for the same type.
    manager.RegisterWindow(place.Add<ListWindow>());
    // Show only queues the request; the manager opens it in the step that follows, so the check
    // has to come after that.
    ListWindow::Show(rows);
    world.Step(0.01);
    if (!place.IsActiveInHierarchy()) throw std::runtime_error("The window doesn't open");
    return place;
  }
};

// Made anew each time, with some hundred objects, and thrown away.
MEASURE(OpeningWindow, 1) {
  GameWithWindows game;
  return Limit(
      [&] {
        game.Open(24).Destroy();
        game.world.Step(0.01);
      },
      0.005);
}

MEASURE(FrameWithoutWindows, 1) {
  GameWithWindows game;
  return Limit([&] { game.world.Step(0.01); }, 0.00001);
}

struct ScrolledList : GameWithWindows {
  // The base is built before the members, so the world and its manager are ready when this opens
  // the list.
  Ref<ScrollArea> area = Open(500).Find<ScrollArea>();
  float value = 0;

  ScrolledList() { Step(); }  // the first one makes what stays
  void Step() {
    // Starts again from 0 once past 0.99, so that each step moves the list.
    value = value > 0.99f ? 0 : value + 0.001f;
    area->SetValue(value);
    world.Step(0.01);
  }
};

MEASURE(ScrollingList, 1) {
  ScrolledList list;
  return Limit([&] { list.Step(); }, 0.0003);
}
MEASURE(ScrollingListAllocations, 0) {
  ScrolledList list;
  return Allocations([&] { list.Step(); });
}

}  // namespace
}  // namespace ui
