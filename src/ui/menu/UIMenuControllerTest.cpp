/*
 * Tests the menu's own decisions without opening the settings. A fake id service leads to each of
 * the windows for the game id, and the addresses that the device was asked to open tell where the
 * pages lead. Windows are checked while they wait to open and are then cancelled.
 */
#include <gtest/gtest.h>

#include "UIMenuController.h"
#include "app/accounts/IGameIdService.h"
#include "app/services/ServiceInitializer.h"
#include "app/services/SettingsPrefab.h"
#include "app/services/TestGame.h"
#include "engine/platform/Device.h"
#include "ui/windows/WindowManager.h"

namespace ui {
namespace {

using namespace engine;
using app::ServiceProvider::gameId;

struct GameIds : app::IGameIdService {
  Task<app::GameIdResult> GetGameIdAsync() override {
    // This is a coroutine, so the error reaches the caller through co_await, where the menu
    // catches it.
    if (isOffline) throw std::runtime_error("offline");
    app::GameIdResult result;
    result.success = true;
    co_return result;
  }
  bool AllowedToGet() const override { return allowedToGet; }
  bool AllowedToUse() const override { return allowedToUse; }

  bool allowedToGet = false, allowedToUse = false, isOffline = false;
};
// Built at program start, so the fake is registered before a fixture creates its game.
const app::ServiceInitializer gameIdInitializer(gameId, app::Needs(),
                                                [] { return std::make_shared<GameIds>(); });

struct UIMenuControllerTest : testing::Test {
  // The order matters: the game is built from the server, and the menu in the game's scene.
  const backend::Server server;
  app::TestGame game{server};
  UIMenuController& menu = game.world.scenes.Active().AddChild("Menu").Add<UIMenuController>();
};

TEST_F(UIMenuControllerTest, TheGameIdIsEnteredShownOrExplained) {
  struct Case {
    bool allowedToGet, allowedToUse, isOffline;
    WindowType opens;
  };
  // A service other than the fake makes this cast throw, which fails the test.
  auto& gameIds = dynamic_cast<GameIds&>(*gameId);
  WindowManager& windows = WindowManager::Current();
  for (const auto& [allowedToGet, allowedToUse, isOffline, opens] :
       std::vector<Case>{{true, true, false, WindowType::GameIdInputWindow},
                         {true, false, false, WindowType::GameIdPopup},
                         {true, false, true, WindowType::MessageBox}}) {
    gameIds.allowedToGet = allowedToGet;
    gameIds.allowedToUse = allowedToUse;
    gameIds.isOffline = isOffline;
    EXPECT_TRUE(menu.CanShowGameId());
    menu.ShowGameIdWindow();
    EXPECT_TRUE(windows.WillOpenWindow(opens)) << NameOf(opens);
    windows.CancelWindow(opens);
    // Nothing else may be waiting, so each case has asked for one window and the next starts with
    // none.
    EXPECT_FALSE(windows.WillOpenAnyWindow());
  }
}

TEST_F(UIMenuControllerTest, PagesOpenOutsideOfTheGame) {
  app::ServiceProvider::settings->gameUrls->SetServerUrl(server.Url());
  menu.Support();
  menu.FunPage();
  menu.ShowPrivacyPolicy();
  menu.RateUs();
  std::string pages;
  // What stands before /pages depends on the test server, so it is cut off.
  for (const std::string& address : Device::OpenedAddresses())
    pages += address.substr(address.find("/pages")) + " ";
  // The menu has no news controller here, so FunPage falls back to the community page.
  EXPECT_EQ(pages, "/pages/support /pages/community-fb /pages/privacy /pages/rate-android ");
  EXPECT_FALSE(menu.OpenEmailWindow() || menu.OpenPromocodeWindow());
}

}  // namespace
}  // namespace ui
