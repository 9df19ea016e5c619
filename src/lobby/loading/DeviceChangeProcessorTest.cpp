/*
 * For each urgent window type, opens such a window in a fresh world, then runs
 * DeviceChangeProcessor and checks that a message box is on top.
 */
#include <gtest/gtest.h>

#include "DeviceChangeProcessor.h"
#include "engine/TestWorld.h"
#include "ui/windows/WindowManager.h"

namespace lobby {
namespace {

class SomeWindow : public ui::BaseWindow {
 public:
  ui::WindowType type = ui::WindowType::Undefined;
  ui::WindowType GetWindowType() const override { return type; }
  DESCRIBE(SomeWindow, (BaseWindow), type)
};
REGISTER(SomeWindow)

// Whatever waits for the server there waits for ever.
TEST(DeviceChangeProcessorTest, TellsThePlayerOverEachWindow) {
  for (const auto& [name, type] : NamedValues(ui::WindowType())) {
    if (!ui::FlagsOf(type).isUrgent) continue;
    engine::TestWorld world;
    ui::WindowManager& windows = ui::WindowManager::Current();
    // The processor shows its question as a MessageBox, so a window of that type has to be
    // registered beside the one under test.
    for (const ui::WindowType each : {type, ui::WindowType::MessageBox}) {
      auto& window = world.scenes.Active().AddChild("Window").Add<SomeWindow>();
      window.type = each;
      windows.RegisterWindow(window);
    }
    windows.AllowOpenWindows(true);
    ui::BaseWindow::Show(std::make_shared<ui::BaseWindowInfo>(type));
    world.Step(0.1);
    EXPECT_TRUE(windows.IsWindowTop(type)) << name;
    // Process reads neither argument, so null will do for both.
    DeviceChangeProcessor().Process(nullptr, nullptr);
    world.Step(0.1);
    EXPECT_TRUE(windows.IsWindowTop(ui::WindowType::MessageBox)) << name;
  }
}

}  // namespace
}  // namespace lobby
