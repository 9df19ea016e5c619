/*
 * Checks services and the code around them: graphics and level switches, page addresses, the web
 * view, slot loading, offers, resets, flags and durations. The tests share a fixture that sets up
 * a test server, a game on top of it and a world whose active scene takes the objects under test.
 * Device, language and player data are changed in the middle of a test, so the order of the
 * expectations matters. Where something takes time, world.Pass moves the game on.
 */
#include <gtest/gtest.h>

#include "EnableObjectIfCurrentLevelIs.h"
#include "Game.h"
#include "GlobalComponents.h"
#include "SettingsPrefab.h"
#include "TestGame.h"
#include "WebviewService.h"
#include "app/player/ABTesting.h"
#include "app/player/User.h"
#include "app/slot/SlotGameStringUtils.h"
#include "app/spare/GraphicsSwitchers.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"

namespace app {
namespace {

using engine::Device;
using engine::Ref;
using engine::SceneObject;

// The order of the fields matters: the game is built from the server and `world` refers into the
// game, so `server` has to come first and is destroyed last.
struct GlobalComponentsTest : testing::Test {
  backend::Server server;
  TestGame game{server};
  engine::TestWorld& world = game.world;
  Ref<SceneObject> Add(const std::string& name) { return &world.scenes.Active().AddChild(name); }
};

// An object on both lists must stay visible, so hiding the other project's objects may not undo
// what the own list shows. The lists are filled on the template before it is cloned, as it is the
// clone that acts in the scene.
TEST_F(GlobalComponentsTest, OnlyTheProductsOwnGraphicsShow) {
  const auto ours = Add("ours"), theirs = Add("theirs"), shared = Add("shared");
  SceneObject& model = world.Templates().AddChild("switcher");
  auto& switcher = model.Add<ProjectGraphicsSwitcher>();
  switcher.velmoraObjects = {ours, shared};
  switcher.cobbletonObjects = {theirs, shared};
  model.Clone(world.scenes.Active());
  EXPECT_TRUE(ours->IsActive());
  EXPECT_FALSE(theirs->IsActive());
  EXPECT_TRUE(shared->IsActive());
}

// The given level itself already counts as unlocked. With a player at level n, a threshold of n +
// 1 keeps things locked and a threshold of n opens them.
TEST_F(GlobalComponentsTest, SomeThingsShowFromALevelOn) {
  const auto locked = Add("locked"), unlocked = Add("unlocked");
  auto& lock = Add("lock")->Add<EnableObjectIfCurrentLevelIs>();
  lock.lockedObjects = {locked};
  lock.unlockedObjects = {unlocked};
  const int64_t level = ServiceProvider::userServices->UserData()->level;
  lock.EnableObjectsFrom(level + 1);
  EXPECT_TRUE(locked->IsActive());
  EXPECT_FALSE(unlocked->IsActive());
  lock.EnableObjectsFrom(level);
  EXPECT_FALSE(locked->IsActive());
  EXPECT_TRUE(unlocked->IsActive());
}

// The test begins on an Android 13 device in a language other than Russian, so those expectations
// must come before RunAs and SwitchLocale. On a desktop the market page falls back to the default
// address and the Android version to 0.
TEST_F(GlobalComponentsTest, PagesFitDeviceAndLanguage) {
  const SlotGameUrls& urls = *ServiceProvider::settings->gameUrls;
  EXPECT_EQ(urls.MarketUrl(), urls.marketUrlAndroid);
  EXPECT_EQ(urls.SupportUrl(), urls.supportUrl);
  EXPECT_EQ(GlobalComponents::AndroidVersion(), 13);
  Device::RunAs(engine::Platform::Desktop);
  EXPECT_EQ(urls.MarketUrl(), urls.defaultUrl);
  EXPECT_EQ(GlobalComponents::AndroidVersion(), 0);
  framework::Locale::SwitchLocale("ru");
  EXPECT_EQ(urls.SupportUrl(), urls.ruSupportUrl);
  EXPECT_EQ(urls.FunPageUrl(), urls.funPageUrlFB) << "without a social network";
}

// A refused address still calls back, with an empty result, which makes `closed` ".". The second
// page is turned away while the first is open and leaves the first one's callback in place, so
// Close("paid") brings `closed` to ".paid.".
TEST_F(GlobalComponentsTest, OneWebPageIsShownAtATime) {
  WebviewService pages;
  std::string closed;
  const auto close = [&](const std::string& result) { closed += result + "."; };
  pages.ShowWebView("file:///etc/passwd", close);
  EXPECT_EQ(closed, ".");
  EXPECT_FALSE(pages.IsOpened());
  pages.ShowWebView("https://a.example/pay", close);
  pages.ShowWebView("https://b.example/");
  pages.Close("paid");
  EXPECT_EQ(closed, ".paid.");
  EXPECT_EQ(Device::OpenedAddresses(), std::vector<std::string>{"https://a.example/pay"});
  EXPECT_EQ(world.TakeErrors(),
            "[WebviewService]No web page: file:///etc/passwd\n[WebviewService]Webview already opened\n");
}

// Only notes that loading was started and loads nothing, so the test sees just what Game does
// around it.
struct Loader : IBaseSceneLoader {
  const std::string& SceneName() const override { return name; }
  void StartLoadScene() override { isStarted = true; }
  std::string name = "Pirates";
  bool isStarted = false;
};

TEST_F(GlobalComponentsTest, TheLastSlotIsRemembered) {
  Loader loader;
  Game::LoadSlotScene(loader, nullptr);
  EXPECT_TRUE(loader.isStarted);
  // The key must match letter for letter the one that LoadSlotScene writes.
  EXPECT_EQ(engine::Preferences::GetText("lastAtendedSlot"), "Pirates");
  bool isReady = false;
  // No time passes before the check, so with nothing left to prepare the callback has to run
  // within the call itself.
  Game::EnsureAllQuestsStuffArePreparedAndReady([&] { isReady = true; });
  EXPECT_TRUE(isReady);
}

TEST_F(GlobalComponentsTest, AResetEndsACheckForOffers) {
  // Keeps the callback instead of answering, so a check stays in progress until the test calls
  // `finish`.
  struct Silent : engine::Object, IOffersToUser {
    bool IsInited() const override { return true; }
    void GetPromos(const std::string&, const std::string&, std::function<void(bool)> onFinish,
                   std::function<void(bool)>) override {
      finish = std::move(onFinish);
    }
    std::function<void(bool)> finish;
  } offers;
  User::UseOffers(&offers);
  User::GetPromos("login", "");
  EXPECT_TRUE(User::PromoInProgress());
  offers.finish(false);
  EXPECT_FALSE(User::PromoInProgress());

  // This second check gets no answer, so only the reset can end it.
  User::GetPromos("login", "");
  ServiceProvider::Reset();
  world.Pass(1);
  EXPECT_FALSE(User::PromoInProgress());
}

// Such as a window that tells its feature that it has closed.
struct AsksAtItsEnd : engine::Component {
  // Points to a variable of the test, because the component is gone with its scene by the time the
  // result is read.
  bool* hadServices = nullptr;
  void OnDisable() override { *hadServices = ServiceProvider::IsInitialized(); }
  DESCRIBE(AsksAtItsEnd, (Component))
};

// The flag starts as false, so the test also fails when OnDisable isn't called at all. Components
// may therefore still use services while their scene ends.
TEST_F(GlobalComponentsTest, ScenesEndBeforeTheServicesOfAResetGame) {
  world.scenes.builtIn = {"Start"};
  // Offers an empty scene for whatever name is asked, so that "Start" can load without content.
  world.scenes.sources.push_back([](std::string_view) { return [](engine::SceneObject&) {}; });
  bool hadServices = false;
  world.scenes.Active().AddChild("window").Add<AsksAtItsEnd>().hadServices = &hadServices;
  GlobalComponents::ResetGame();
  // Just beyond the one second that ResetGame waits before it makes things anew.
  world.Pass(1.1);
  EXPECT_EQ(world.scenes.Active().name, "Start");
  EXPECT_TRUE(hadServices);
}

// A flag counts when either source has it: the ones given to SetFlags or those in the player's
// profile. The profile is read at the time of the question, so a change there shows without
// another SetFlags.
TEST_F(GlobalComponentsTest, FlagsComeFromThePlayersProfileToo) {
  ABTesting::SetFlags({"own"});
  EXPECT_TRUE(ABTesting::IsFlagSet("own"));
  EXPECT_FALSE(ABTesting::IsFlagSet("theirs"));
  ServiceProvider::userServices->UserData()->flagsForABTesting = {"theirs"};
  EXPECT_TRUE(ABTesting::IsFlagSet("theirs"));
}

// The first duration is formatted in Russian, and its units stay after the switch to English. 3720
// seconds are one hour (3600) and 120 seconds, hence two minutes; 60 seconds give minutes alone,
// with no zero hours before them.
TEST_F(GlobalComponentsTest, DurationsKeepTheLanguageOfTheFirst) {
  framework::Locale::SwitchLocale("ru");
  EXPECT_EQ(SlotGameStringUtils::TimeToFormatString(3720), "1ч 2мин");
  framework::Locale::SwitchLocale("en");
  EXPECT_EQ(SlotGameStringUtils::TimeToFormatString(60), "1мин");
}

}  // namespace
}  // namespace app
