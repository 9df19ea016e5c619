/*
 * Tests the manager with plain windows that can fade or go wrong on demand. The fixture registers
 * one for each of six types and allows all to open; Ask makes a request whose end is written to
 * log, and Open lists the windows that are shown, with their places. Requests are handled only in
 * a frame, so the tests step the world between asking and looking.
 */
#include <gtest/gtest.h>

#include "OpenWindowAction.h"
#include "WindowManager.h"
#include "app/services/GlobalComponents.h"
#include "engine/TestWorld.h"
#include "engine/picture/Camera.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/Touches.h"

namespace ui {
namespace {

using namespace engine;
using enum WindowType;

class TestWindow : public BaseWindow {
 public:
  std::function<void(TestWindow&)> onOpen;
  double fadingTime = 0;
  WindowType type = Undefined;
  WindowType GetWindowType() const override { return type; }
  void OpenWindow(WindowInfo info) override {
    BaseWindow::OpenWindow(std::move(info));
    // Fires a copy, because onOpen may destroy the window that holds it.
    Fire(std::function<void(TestWindow&)>(onOpen), *this);
  }
  double WaitBeforeCloseTime() const override { return fadingTime; }
  void OnDestroy() override { WindowManager::Current().UnregisterWindow(*this); }
  DESCRIBE(TestWindow, (BaseWindow), type)
};
REGISTER(TestWindow)

class WindowManagerTest : public testing::Test {
 protected:
  WindowManagerTest() {
    for (const WindowType type :
         {SettingsWindow, News, BankWindow, VipStatusWindow, ThanksWindow, ResetGameWindow})
      AddWindow(type);
    manager.AllowOpenWindows(true);
  }
  TestWindow& AddWindow(WindowType type) {
    auto& window = world.scenes.Active().AddChild(std::string(NameOf(type))).Add<TestWindow>();
    // Hidden until the manager opens it, so that Open doesn't list it before.
    window.Owner().SetActive(false);
    window.type = type;
    manager.RegisterWindow(window);
    return window;
  }
  TestWindow& Window(WindowType type) { return dynamic_cast<TestWindow&>(*manager.GetWindow(type)); }
  void Ask(WindowType type) {
    const auto info = std::make_shared<BaseWindowInfo>(type);
    info->onClose = [this, type] { log += std::string(NameOf(type)) + " ended. "; };
    BaseWindow::Show(info);
  }
  std::string Open() {
    std::string names;
    for (const auto& window : world.Root().FindAll<TestWindow>()) {
      // Undoes the manager's spacing: z = -40 gives place 2.
      const float depth = window->Owner().transform.Position().z / -20;
      names += std::string(NameOf(window->type)) + " " + std::to_string(int(depth)) + ". ";
    }
    return names;
  }

  TestWorld world;
  WindowManager& manager = WindowManager::Current();
  std::string log;
};

TEST_F(WindowManagerTest, OnlyWhatIsUrgentAndMoreImportantOpensOverAnother) {
  struct Case {
    std::vector<WindowType> asked;
    std::string opened;
  };
  for (const auto& [asked, opened] :
       std::vector<Case>{{{SettingsWindow, News}, "News 0. "},  // the more important one, and nothing over it
                         {{SettingsWindow, BankWindow}, "BankWindow 0. "},
                         {{BankWindow, VipStatusWindow}, "BankWindow 0. "},  // as important: who came first
                         {{VipStatusWindow, BankWindow}, "VipStatusWindow 0. "},
                         {{News, News}, "News 0. "}}) {
    for (const WindowType type : asked) Ask(type);
    // Asking alone opens nothing; that takes the next frame.
    EXPECT_EQ(Open(), "");
    world.Step(0.1);
    EXPECT_EQ(Open(), opened);
    // Each round closes the top window and lets the next one open, so four are enough for the two
    // requests of a case and leave nothing for the one after it.
    for (int i = 0; i < 4; ++i) {
      manager.TryCloseActiveWindow();
      world.Step(0.1);
    }
    EXPECT_FALSE(manager.IsAnyWindowOpened() || manager.WillOpenAnyWindow());
  }

  Ask(News);
  world.Step(0.1);
  Ask(BankWindow);
  Ask(SettingsWindow);
  world.Step(0.1);
  Ask(ThanksWindow);
  Ask(VipStatusWindow);
  world.Step(0.1);
  // BankWindow opens over News and ThanksWindow over that. VipStatusWindow is only as important as
  // BankWindow, so it can't cover ThanksWindow, and SettingsWindow goes on waiting.
  EXPECT_EQ(Open(), "News 0. BankWindow 1. ThanksWindow 2. ");
  EXPECT_EQ(Window(BankWindow).Owner().layer, world.Layer("WindowsInBack"));
  Window(ThanksWindow).Close();
  // The window below comes back to the front layer within Close, without another frame.
  EXPECT_EQ(Window(BankWindow).Owner().layer, world.Layer("Windows"));
}

TEST_F(WindowManagerTest, OnlyAWindowThatIsSeenTakesTapsAndTheBackKey) {
  world.scenes.Active().AddChild("Camera").Add<Camera>();
  TestWindow& window = Window(News);
  window.Owner().Add<BoxCollider>();
  window.fadingTime = 0.5;
  const auto isOpenToTaps = [&] { return Touches::WhatIsAt(world.screen / 2) == &window.Owner(); };
  // The second round closes the window before it has taken taps; the third shows that this leaves
  // nothing behind for the next opening.
  for (const bool isClosedAtOnce : {false, true, false}) {
    Ask(News);
    world.Step(0.1);
    EXPECT_FALSE(isOpenToTaps()) << "it has just opened";
    // Comes too early in each round and must not close the window, which the check after it would
    // show.
    Touches::Key("Escape");
    if (!isClosedAtOnce) world.Pass(0.3);
    EXPECT_EQ(isOpenToTaps(), !isClosedAtOnce);
    if (isClosedAtOnce)
      window.Close();
    else
      Touches::Key("Escape");
    // The fade takes 0.5: after 0.4 the window is still there but takes no taps, and after 0.2
    // more it has gone.
    world.Pass(0.4);
    EXPECT_FALSE(isOpenToTaps()) << "it fades";
    world.Pass(0.2);
    EXPECT_EQ(Open(), "");
  }
}

TEST_F(WindowManagerTest, WhileASceneLoadsOnlyWhatMustBeSeenOpens) {
  manager.OnSceneLoadBegin();
  Ask(ThanksWindow);  // survives the load, and doesn't wait for its end
  Ask(SettingsWindow);
  world.Step(0.1);
  EXPECT_EQ(Open(), "ThanksWindow 0. ");
  // It has no window yet, so it is still waiting when the second load begins.
  Ask(PromosWindow);  // survives it
  manager.OnSceneLoadBegin();
  world.Step(0.1);
  // The second load drops SettingsWindow from the queue. ThanksWindow is already open, and a load
  // leaves open windows alone.
  EXPECT_EQ(log, "SettingsWindow ended. ");
  EXPECT_TRUE(manager.WillOpenWindow(PromosWindow));
  Window(ThanksWindow).Close();
  // Having a window isn't enough: PromosWindow waits until windows are allowed again.
  AddWindow(PromosWindow);
  world.Step(0.1);
  EXPECT_EQ(Open(), "");
  manager.AllowOpenWindows(true);
  world.Step(0.1);
  EXPECT_EQ(Open(), "PromosWindow 0. ");
}

TEST_F(WindowManagerTest, AResetLeavesOnlyWhatNeedsNoService) {
  // Forbids windows first, so that both requests are still waiting when the reset comes.
  manager.OnSceneLoadBegin();
  for (const WindowType type : {CommunityJoinWindow, MessageBox}) Ask(type);
  world.Raise(app::GlobalComponents::OnReset());
  // Openers are told in a frame, so the log is empty until this step.
  world.Step(0.1);
  EXPECT_EQ(log, "CommunityJoinWindow ended. ");
  EXPECT_TRUE(manager.WillOpenWindow(MessageBox));
}

// Whatever happens to a window, its opener is told once and the next one opens.
TEST_F(WindowManagerTest, NoWindowBlocksTheNext) {
  const std::map<std::string, std::function<void(TestWindow&)>> troubles{
      {"it closes while it opens", [](TestWindow& window) { window.Close(); }},
      {"it can't show what it was given", [](TestWindow&) { throw std::runtime_error("Broken"); }},
      {"it is destroyed", [](TestWindow& window) { window.Owner().Destroy(); }},
      {"it is destroyed while it fades",
       [](TestWindow& window) {
         // Far longer than the test runs, so only the destruction can end this window.
         window.fadingTime = 100;
         window.Close();
         window.Owner().Destroy();
       }},
      {"it is hidden", [](TestWindow& window) { window.Owner().SetActive(false); }},
  };
  for (const auto& [name, trouble] : troubles) {
    SCOPED_TRACE(name);
    // Registers a new window in each round, which takes the place of the one that the last trouble
    // may have destroyed.
    AddWindow(BankWindow).onOpen = trouble;
    Ask(BankWindow);
    Ask(SettingsWindow);
    for (int i = 0; i < 3; ++i) world.Step(0.1);
    EXPECT_EQ(Open(), "SettingsWindow 0. ");
    // Exactly one entry: closing may be noticed both by the event and by the manager's own check,
    // yet the opener hears of it once.
    EXPECT_EQ(std::exchange(log, ""), "BankWindow ended. ");
    // Only the window that throws leaves an error, and that doesn't stop the manager.
    EXPECT_EQ(world.TakeErrors(), name == "it can't show what it was given" ? "Broken\n" : "");
    Window(SettingsWindow).Close();
    // Lets the end of SettingsWindow reach the log, so that clearing it gives the next round an
    // empty one.
    world.Step(0.1);
    log.clear();
  }
}

TEST_F(WindowManagerTest, TellsWhenTheFirstOpensAndTheLastHasGone) {
  Connections connections;
  connections += manager.OnFirstWindowShow.Connect([&] { log += "First. "; });
  connections += manager.OnLastWindowClose.Connect([&] { log += "Last. "; });
  Ask(SettingsWindow);
  Ask(News);
  // Each text is what came since the last check. News opens first, and as SettingsWindow can
  // follow it, its closing isn't the last. The second closing raises "Last." at once, before the
  // step that tells the opener, so both stand in the third text.
  for (const std::string expected : {"First. ", "News ended. ", "Last. SettingsWindow ended. ", ""}) {
    world.Step(0.1);
    EXPECT_EQ(std::exchange(log, ""), expected);
    manager.TryCloseActiveWindow();
  }
}

TEST_F(WindowManagerTest, ASpinGoesOnWhenItsWindowsAreClosed) {
  // The scene has no window for the last one.
  std::vector<std::shared_ptr<BaseWindowInfo>> infos;
  for (const WindowType type : {SettingsWindow, News, PayTableWindow})
    infos.push_back(std::make_shared<BaseWindowInfo>(type));
  OpenWindowAction action(infos);
  action.Play();
  // Two rounds close News and SettingsWindow; the third request never opens.
  for (int closed = 0; closed < 2; ++closed) {
    EXPECT_TRUE(action.InProgress()) << "also before the first one opens";
    world.Step(0.1);
    EXPECT_TRUE(action.InProgress());
    manager.TryCloseActiveWindow();
  }
  world.Step(0.1);
  // A request that finds no window doesn't hold the action up.
  EXPECT_FALSE(action.InProgress());
}

}  // namespace
}  // namespace ui
