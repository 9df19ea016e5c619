#include "DebugMenuWindow.h"
#include "engine/TestWorld.h"
#include "engine/picture/ScreenCapture.h"
#include "engine/touch/TextInput.h"
#include "engine/touch/Touches.h"
#include "framework/device/Platform.h"

namespace framework {
namespace {

using engine::Touches;

std::string acted;

class Cheats : public engine::Component, public IDebugMenuItemCategory {
 public:
  std::string Caption() const override { return "Cheats"; }
  DebugMenuItems GetChilds() override {
    const auto entry = [](std::string caption, std::string key) {
      return std::make_shared<DebugMenuItemAction>(
          caption, [=] { acted += caption + " "; }, engine::Color(), key);
    };
    return {entry("Coins", "C"), entry("Level", "L"), entry("Bonus", "L"), entry("Broken", "`")};
  }
};

class Faulty : public engine::Component, public IDebugMenuItemCategory {
 public:
  std::string Caption() const override { return "Faulty"; }
  DebugMenuItems GetChilds() override {
    return {std::make_shared<DebugMenuItemAction>("Fail", [] { throw std::runtime_error("failed"); })};
  }
};

struct DebugMenuWindowTest : testing::Test {
  engine::TestWorld world;
  engine::SceneObject& scene = world.scenes.Active();
  engine::SceneObject& blocker = scene.AddChild("blocker");
  DebugMenuWindow* window = nullptr;

  DebugMenuWindowTest() {
    Platform::SetDebug(true);
    acted.clear();
    scene.name = "Lobby";
    blocker.SetActive(false);
    scene.AddChild("test").Add<DebugMenuTest>();
    scene.AddChild("cheats").Add<Cheats>();
    window = &AddWindow();
    world.Step(0);
  }
  DebugMenuWindow& AddWindow() {
    engine::SceneObject& object = scene.AddChild("menu");
    auto& provider = object.Add<DebugMenuItemsFromCurrentScene>();
    return object.Add<DebugMenuWindow>([&](DebugMenuWindow& menu) {
      menu.Provider = &provider;
      menu.bacgroundBlockerCollider = &blocker;
    });
  }
  void Key(const std::string& key) {
    Touches::Key(key);
    world.Step(0);
  }
};

TEST_F(DebugMenuWindowTest, OpensByKeyAndRunsAnEntry) {
  EXPECT_FALSE(window->IsOpen());
  Key("`");
  ASSERT_TRUE(window->IsOpen());
  EXPECT_TRUE(blocker.IsActive());
  const auto& entries = window->ActiveMenu().subItems;
  ASSERT_EQ(entries.size(), 2u);
  EXPECT_EQ(window->ActiveMenu().name + entries[0]->name + entries[1]->name, "LobbyCheatsTest");
  window->Press(*entries[0]);
  window->Press(*window->ActiveMenu().subItems[0]);
  EXPECT_EQ(acted, "Coins ");
  window->GoBack();
  EXPECT_EQ(window->ActiveMenu().name, "Lobby");
  Key("`");
  world.Step(0);
  EXPECT_FALSE(window->IsOpen());
  EXPECT_FALSE(blocker.IsActive());

  acted.clear();
  Key("C");
  Key("L");
  EXPECT_EQ(acted, "Coins Bonus ") << "the later of two has the key";
  Key("F1");
  EXPECT_TRUE(window->IsOpen());
  EXPECT_EQ(window->ActiveMenu().name, "Test");

  acted.clear();
  scene.AddChild("code").Add<engine::TextInput>().Focus();
  Key("C");
  EXPECT_EQ(acted, "") << "somebody writes";
  EXPECT_EQ(window->ActiveMenu().subItems.size(), 71u);
}

TEST_F(DebugMenuWindowTest, OpensAtAPath) {
  const std::pair<const char*, const char*> cases[] = {
      {"Cheats", "Cheats"}, {"Lobby/Cheats", "Cheats"}, {"Lobby/Cheats/Coins", "Cheats"},
      {"Lobby", "Lobby"},   {"Slot/Cheats", "Lobby"},   {"", "Lobby"}};
  for (const auto& [path, shown] : cases) {
    EXPECT_TRUE(DebugMenuWindow::TryOpenMenu(path));
    EXPECT_EQ(window->ActiveMenu().name, shown) << path;
  }
  DebugMenuWindow::CloseMenu();
  EXPECT_FALSE(window->IsOpen());
  AddWindow();
  EXPECT_FALSE(DebugMenuWindow::TryOpenMenu("Cheats")) << "it's unclear which";
}

TEST_F(DebugMenuWindowTest, ScriptsChooseAnEntryByItsPath) {
  window->Choose("Cheats/Coins");
  window->Choose("Cheats/Lev");
  EXPECT_EQ(acted, "Coins Level ");
  EXPECT_FALSE(window->IsOpen());
  window->Choose("Cheats");
  EXPECT_TRUE(window->IsOpen());
  EXPECT_EQ(window->ActiveMenu().name, "Cheats");
  EXPECT_THROW(window->Choose("Cheats/Nothing"), std::exception);
}

TEST_F(DebugMenuWindowTest, TakesMostOfAnUprightScreen) {
  EXPECT_EQ(window->Width(), 640);
  world.screen = {720, 1280};
  EXPECT_EQ(window->Width(), 576);
}

TEST_F(DebugMenuWindowTest, IsSeenAndTakesPresses) {
  DebugMenuWindow::TryOpenMenu("Test");
  world.Step(0);
  const auto picture = engine::DrawScreen(world);
  const auto pixel = [&](int x, int y) { return picture->Pixel(x, y) & 0xFFFFFF; };
  EXPECT_EQ(pixel(60, 200), 0x005900u) << "the green entry";
  EXPECT_EQ(pixel(1000, 200), 0u) << "the game";

  const engine::Vector2 firstEntry{100, 520};
  DebugMenuWindow::TryOpenMenu("Cheats");
  Touches::Press(0, firstEntry);
  world.Step(0);
  Touches::Release(0);
  world.Step(0);
  EXPECT_EQ(acted, "Coins ");

  acted.clear();
  Touches::Press(0, firstEntry);
  world.Step(0);
  Touches::Move(0, firstEntry + engine::Vector2{0, 30});
  world.Step(0);
  Touches::Release(0);
  world.Step(0);
  EXPECT_EQ(acted, "") << "it was scrolled";
}

TEST_F(DebugMenuWindowTest, OutlivesAnEntryThatFails) {
  scene.AddChild("faulty").Add<Faulty>();
  DebugMenuWindow::TryOpenMenu("Faulty");
  world.Step(0);
  Touches::Press(0, {100, 520});
  world.Step(0);
  Touches::Release(0);
  world.Step(0);
  EXPECT_EQ(world.TakeErrors(), "failed\n");
  world.Step(0);
  EXPECT_TRUE(window->IsOpen());
}

TEST_F(DebugMenuWindowTest, OutlivesAListThatFails) {
  class Broken : public Cheats {
    DebugMenuItems GetChilds() override { throw std::runtime_error("no list"); }
  };
  scene.AddChild("broken").Add<Broken>();
  window->OpenMenu();
  EXPECT_EQ(world.TakeErrors(), "no list\n");
  EXPECT_EQ(window->ActiveMenu().subItems.size(), 3u);
}

TEST_F(DebugMenuWindowTest, FingersOpenAndCloseIt) {
  for (int finger = 0; finger < 4; ++finger) Touches::Press(finger, {100, 100});
  world.Step(0);
  EXPECT_TRUE(window->IsOpen());
  for (int finger = 0; finger < 4; ++finger) Touches::Release(finger);
  world.Step(0);
  Touches::Press(0, {100, 100});
  world.Step(0);
  EXPECT_TRUE(window->IsOpen());
  Touches::Release(0);
  world.Step(0);
  Touches::Press(0, {1000, 100});
  world.Step(0);
  EXPECT_FALSE(window->IsOpen());
}

}  // namespace
}  // namespace framework
