/*
 * Checks which template a proxy opens, and that a window from a bundle reports its end and lies at
 * the right depth. The fixture mounts templates that differ only in their look, packs others into
 * a bundle and sets the game to CobbletonSlots. Tests place a proxy in the scene, ask for
 * NewSlotWindow by its class and read the look of what has opened.
 */
#include "WindowInBundleProxy.h"
#include "WindowManager.h"
#include "WindowOf.h"
#include "WindowProxy.h"
#include "app/player/ABTesting.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/bundles/TestBundles.h"

namespace ui {
namespace {

using namespace engine;

class NewSlotWindow : public WindowOf<WindowType::NewSlotWindow> {
 public:
  // Filled from the template, so its value tells which one was used.
  std::string look;
  DESCRIBE(NewSlotWindow, (WindowOf), look)
};
REGISTER(NewSlotWindow)

struct WindowProxyTest : framework::BundlesTest {
  WindowManager& windows = WindowManager::Current();
  std::string log;

  WindowProxyTest() {
    world.assets.Mount("", std::make_unique<TestContent>(TestContent::Files{
                               {"settings/projecttypeholder.json", R"({"projectType": "CobbletonSlots"})"},
                               {"templates/plain.json", R"({"NewSlotWindow": {"look": "plain"}})"},
                               {"templates/cobbleton.json", R"({"NewSlotWindow": {"look": "cobbleton"}})"},
                               {"templates/large.json", R"({"NewSlotWindow": {"look": "large"}})"}}));
    // The second template holds a proxy for News instead of a NewSlotWindow, for the case of the
    // wrong type.
    Pack("windows", {{"templates/slot.json", R"({"NewSlotWindow": {"look": "loaded"}})"},
                     {"templates/other.json", R"({"WindowProxy": {"type": "News"}})"}});
    windows.AllowOpenWindows(true);
  }
  void Open() {
    // Each end adds one word to the log, so a callback that ran twice would show as "ended ended
    // ".
    NewSlotWindow::Show({}, [this] { log += "ended "; });
    world.Step(0.1);
  }
  std::string Look() {
    const auto window = world.scenes.Active().Find<NewSlotWindow>();
    return window ? window->look : "";
  }
};

TEST_F(WindowProxyTest, ThePlayersVariantComesFirstAndThenTheProducts) {
  app::ABTesting::SetFlags({"large", "empty"});
  // In CobbletonSlots the first variant's own field is empty, so it falls back to "large"; its
  // "plain" is for DuskwaterSlots and must not appear. The second has a flag that is set but no
  // template.
  const WindowProxy::WindowVariant large{{"large", "", "plain"}, "large"}, empty{{}, "empty"};
  struct Case {
    WindowPrefabs prefabs;
    std::vector<WindowProxy::WindowVariant> variants;
    std::string look;
  };
  // The last two cases hold the same variants in opposite order, with both flags set. With large
  // first its template wins; with empty first the search stops there and the proxy's "plain" is
  // used.
  for (const auto& [prefabs, variants, look] :
       std::vector<Case>{{{"plain", "cobbleton", "large"}, {}, "cobbleton"},
                         {{"plain", "", "large"}, {}, "plain"},
                         {{"plain", "", ""}, {large, empty}, "large"},
                         {{"plain", "", ""}, {empty, large}, "plain"}}) {
    SceneObject& place = world.scenes.Active().AddChild("Place");
    place.Add<WindowProxy>([&](WindowProxy& proxy) {
      proxy.type = WindowType::NewSlotWindow;
      proxy.prefabs = prefabs;
      proxy.windowVariants = variants;
    });
    Open();
    EXPECT_EQ(Look(), look);
    place.Destroy();
    world.Step(0.1);
    // Destroying the place must also end the window and the registration, or the next case would
    // meet them.
    EXPECT_FALSE(windows.IsAnyWindowOpened() || windows.IsWindowRegistered(WindowType::NewSlotWindow));
  }
}

TEST_F(WindowProxyTest, WhoeverAskedForAWindowInABundleHearsOfItsEnd) {
  Start();
  framework::AssetBundleSceneManager::Initialize(manager.get());
  world.Step(0.1);
  struct Case {
    std::string reference;
    std::string look;   // of what opens; nothing may open
    std::string error;  // that is logged then
  };
  // References are written as bundle:asset. The failing ones cover a wrong window type, an asset
  // that the bundle lacks and a bundle that doesn't exist.
  for (const auto& [reference, look, error] :
       std::vector<Case>{{"windows:slot", "loaded", ""},
                         {"windows:other", "", "Wrong window type! Expected NewSlotWindow got News"},
                         {"windows:none", "", "Asset not found: none"},
                         {"nowhere:slot", "", "Bundle not found: nowhere"}}) {
    SCOPED_TRACE(reference);
    SceneObject& place = world.scenes.Active().AddChild("Place");
    auto& proxy = place.Add<WindowInBundleProxy>([&](WindowInBundleProxy& added) {
      added.type = WindowType::NewSlotWindow;
      added.cobbletonSlotsWindow = reference;
    });
    Open();
    // This comes after a single step of 0.1. The longer Pass must not open the window after all,
    // and the caller must still hear of the end once.
    windows.TryCloseActiveWindow();  // the player turns back, and tries it again
    world.Pass(1);
    EXPECT_FALSE(windows.IsAnyWindowOpened());
    EXPECT_EQ(std::exchange(log, ""), "ended ");
    // Drops the errors of the first try, so that the check below sees only those of the second.
    world.TakeErrors();

    Open();
    world.Pass(1);
    EXPECT_EQ(Look(), look);
    // The window counts as loaded just where something opened, so only for "windows:slot".
    EXPECT_EQ(proxy.IsWindowLoaded(), !look.empty());
    EXPECT_THAT(world.TakeErrors(), testing::HasSubstr(error));
    windows.TryCloseActiveWindow();
    world.Pass(1);
    // A failed load has to end the request as well, though there was no window to close.
    EXPECT_EQ(std::exchange(log, ""), "ended ");
    place.Destroy();
    world.Step(0.1);
  }
}

TEST_F(WindowProxyTest, AWindowFromABundleLiesNoFartherInFrontThanOthers) {
  class LowerWindow : public WindowOf<WindowType::SettingsWindow> {};
  Start();
  framework::AssetBundleSceneManager::Initialize(manager.get());
  world.Step(0.1);
  windows.RegisterWindow(world.scenes.Active().AddChild("Lower").Add<LowerWindow>());
  LowerWindow::Show();
  world.Step(0.1);
  world.scenes.Active().AddChild("Place").Add<WindowInBundleProxy>([](WindowInBundleProxy& proxy) {
    proxy.type = WindowType::NewSlotWindow;
    proxy.cobbletonSlotsWindow = "windows:slot";
  });
  // FlagsOf has no entry for NewSlotWindow, so it isn't urgent by itself. The info asks for it, to
  // open over LowerWindow, which stays open throughout.
  const auto urgent = std::make_shared<NewSlotWindow::Info>(Nothing());
  urgent->isUrgent = true;
  // The second round shows the same info again and expects the same depth, so the offset must not
  // add up from one opening to the next.
  for (const char* const time : {"first", "second"}) {
    BaseWindow::Show(urgent);
    world.Pass(1);
    const auto window = world.scenes.Active().Find<NewSlotWindow>();
    ASSERT_TRUE(window && windows.IsWindowTop(WindowType::NewSlotWindow)) << time;
    EXPECT_EQ(window->Owner().transform.WorldPosition().z, -20) << time;
    window->Close();
    world.Pass(1);
  }
}

}  // namespace
}  // namespace ui
