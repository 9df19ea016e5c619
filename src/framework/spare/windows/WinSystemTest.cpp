/*
 * Checks the window queue, the stack and the back key in a test world with three windows, bank,
 * gift and news. The fixture registers them through a WindowRegistrator; the tests then send
 * requests, and Active() steps the world before it names the window in front. That step is
 * essential, because the manager opens windows in a delayed check and not inside ShowWindow.
 */
#include "WinStack.h"
#include "WinSystem.h"
#include "engine/TestWorld.h"
#include "engine/touch/Touches.h"

namespace framework::WinSystem {
namespace {

class TestWindow : public BaseWindow {
 public:
  // The object's name serves as the type's name, so a copy made from a prefab has the same type as
  // long as it keeps the name.
  WindowType GetWindowType() const override { return {Owner().name, priority}; }
  int priority = 0;
  DESCRIBE(TestWindow, (BaseWindow), priority)

 protected:
  void SortingOrderUpdatedHandler(int) override {}
};
REGISTER(TestWindow)

struct StackInfo : IWinStackInfo {
  explicit StackInfo(std::string name) : name(std::move(name)) {}
  // The priority stays 0, unlike that of the real window, which does no harm as types are compared
  // by name.
  WindowType GetWindowType() const override { return {name}; }
  std::shared_ptr<BaseWindowInfo> CreateInfo() override {
    return std::make_shared<BaseWindowInfo>(GetWindowType(), true, false);
  }
  std::string name;
};

struct WinSystemTest : testing::Test {
  engine::TestWorld world;
  WinManager& manager = WinManager::Instance();
  std::vector<TestWindow*> windows;

  WinSystemTest() {
    engine::SceneObject& scene = world.scenes.Active();
    // The size is read before each push_back, so the priorities are 3, 4 and 5, which makes 10003,
    // 10004 and 10005 for normal requests.
    for (const char* name : {"bank", "gift", "news"})
      windows.push_back(&scene.AddChild(name).Add<TestWindow>(
          [&](auto& window) { window.priority = 3 + int(windows.size()); }));
    scene.Add<WindowRegistrator>([&](WindowRegistrator& registrator) {
      registrator.SceneWindows.assign(windows.begin(), windows.end());
    });
    world.Step(0);
  }
  void Show(int window, bool urgent = false) {
    manager.ShowWindow(
        std::make_shared<BaseWindowInfo>(windows[size_t(window)]->GetWindowType(), true, urgent));
  }
  std::string Active() {
    world.Step(0);
    const auto active = manager.GetActiveWindow();
    return active ? active->Owner().name : "";
  }
};

TEST_F(WinSystemTest, TheMostImportantOpensFirst) {
  // The gift is asked for first, but both requests wait for the same check, where the bank's 10003
  // comes before 10004. The second request for the bank is dropped as a duplicate.
  Show(1);
  Show(0);
  Show(0);
  EXPECT_EQ(Active(), "bank");
  Show(0);  // the bank is open already
  Show(2, true);
  EXPECT_EQ(Active(), "news") << "urgent ones open over others";
  EXPECT_EQ(windows[0]->SortingOrder(), 1);
  EXPECT_TRUE(manager.HandleBackButtonAction());
  EXPECT_EQ(Active(), "bank");
  // Two blocks need two unblocks. After the first one the gift is still held back at a count of 1,
  // so news may pass it although it stands behind in the queue.
  for (int i = 0; i < 2; ++i) manager.BlockWindowShowing(windows[1]->GetWindowType());
  windows[0]->Close();
  EXPECT_EQ(Active(), "");
  EXPECT_FALSE(windows[0]->Owner().IsActive());
  manager.UnblockWindowShowing(windows[1]->GetWindowType());
  Show(2);
  EXPECT_EQ(Active(), "news") << "one that is blocked holds up no other";
  windows[2]->Close();
  EXPECT_EQ(Active(), "");
  manager.UnblockWindowShowing(windows[1]->GetWindowType());
  EXPECT_EQ(Active(), "gift");
  manager.Restart();
  EXPECT_EQ(Active(), "");
}

TEST_F(WinSystemTest, AWindowThatGoesWithItsSceneCountsAsClosed) {
  std::string closed;
  const auto closing =
      manager.OnWindowClosed.Connect([&](const WindowType& type) { closed += type.nameId + " "; });
  Show(0);
  EXPECT_EQ(Active(), "bank");
  // The registrator unregisters all three types, but only the bank was open, so just one closing
  // is reported.
  world.scenes.Active().Get<WindowRegistrator>()->Destroy();
  EXPECT_EQ(Active(), "");
  EXPECT_EQ(closed, "bank ");
}

TEST_F(WinSystemTest, ATemplateIsCopiedForEachUse) {
  engine::SceneObject& model = world.Templates().AddChild("offer");
  auto& prefab = model.Add<TestWindow>();
  // Moved away from the origin so that the check below can tell the copy's position from the
  // template's.
  model.transform.SetPosition(engine::Vector2{5, 5});
  auto& entry = world.scenes.Active().AddChild("entry").Add<WindowInitializer>(
      [&](WindowInitializer& initializer) { initializer.windowPrefab = &prefab; });
  int unloaded = 0;
  WindowToRegister::SetOptionDestroyAfterClosing(true, [&] { ++unloaded; });
  manager.RegisterWindow(&entry);
  // The second round shows that a new copy is made after the first was destroyed, and that the
  // unload callback runs once per closing.
  for (int use = 1; use <= 2; ++use) {
    manager.ShowWindow(std::make_shared<BaseWindowInfo>(prefab.GetWindowType(), true, false));
    EXPECT_EQ(Active(), "offer");
    EXPECT_EQ(manager.GetActiveWindow()->Owner().transform.Position(), engine::Vector3());
    manager.GetActiveWindow()->Close();
    EXPECT_EQ(Active(), "");
    EXPECT_FALSE(entry.HasInstance());
    EXPECT_EQ(unloaded, use);
  }
}

TEST_F(WinSystemTest, AStackLeadsBack) {
  const auto bank = std::make_shared<StackInfo>("bank");
  WinStack::ShowInStack(bank);
  // One step lets the stack send its request; the step inside Active() then lets the manager open
  // the window.
  world.Step(0);
  EXPECT_EQ(Active(), "bank");
  WinStack::ShowInStack(std::make_shared<StackInfo>("gift"));
  world.Step(0);
  EXPECT_EQ(Active(), "gift");
  // The stack reacts within the closing itself, so the single step in Active() is enough here.
  windows[1]->Close();
  EXPECT_EQ(Active(), "bank");
  manager.Restart();
  EXPECT_EQ(Active(), "");
  // The very same info object is pushed again, which works only because the restart made the stack
  // forget what it last opened.
  WinStack::ShowInStack(bank);
  world.Step(0);
  EXPECT_EQ(Active(), "bank");
}

class Quitter : public BaseBackButtonService {
  bool AllowAppQuit() const override { return true; }
  void OnHintTapTwiceToQuit() override { ++hints; }

 public:
  int hints = 0;
};

TEST_F(WinSystemTest, TheBackKeyQuitsWhenPressedTwice) {
  auto& quitter = world.Root().AddChild("back").Add<Quitter>();
  const auto press = [&] {
    engine::Touches::Key("Escape");
    world.Step(0.1);
  };
  press();
  // One second passes, more than the 0.5 of DoubleTapSpan, so the first press has run out and has
  // given its hint. The next press counts as a first one again, and only the press 0.1 s after it
  // quits.
  for (int i = 0; i < 10; ++i) world.Step(0.1);
  EXPECT_EQ(quitter.hints, 1);
  press();
  EXPECT_FALSE(world.IsQuitting());
  press();
  EXPECT_TRUE(world.IsQuitting());
}

}  // namespace
}  // namespace framework::WinSystem
