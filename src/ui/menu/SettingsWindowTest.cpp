/*
 * Opens the real settings window in a test world and reads its buttons by the names of their scene
 * objects. A fake menu logs what most buttons ask for, and its fields decide which optional
 * buttons appear and which requests succeed. World time is passed after a press before the outcome
 * is checked.
 */
#include <gtest/gtest.h>

#include "NetworksForTrial.h"
#include "SettingsWindow.h"
#include "app/services/TestGame.h"
#include "engine/platform/Device.h"
#include "engine/touch/TouchItem.h"
#include "framework/frame/CoroutineHelper.h"
#include "ui/windows/WindowClasses.h"
#include "ui/windows/WindowManager.h"

namespace ui {
namespace {

using namespace engine;

// hasFeatures decides whether the game id and e-mail buttons show and whether the e-mail and
// promocode windows open. The promocode button always shows, so a test can press it and be
// refused.
struct Menu : Object, IMenuOperations {
  std::string log;
  int news = 0;
  bool hasFeatures = false;

  void RateUs() override { log += "store "; }
  void Support() override { log += "support "; }
  int FunPageNewsCount() const override { return news; }
  void FunPage() override { log += "fans "; }
  void ToVkGames() override {}
  void ShowPrivacyPolicy() override { log += "privacy "; }
  void ShowPayTable() override { log += "pay table "; }
  // Disconnects from the trial networks for real, so that their state change reaches the open
  // window and renews its panel.
  void LogOutFromSocialNetwork(app::SocialNetworkNames network) override {
    framework::CoroutineHelper::Start(NetworksForTrial::Current().Disconnect(network));
    log += "log out ";
  }
  void ShowDeleteUserWindow() override { log += "delete "; }
  bool CanShowGameId() const override { return hasFeatures; }
  bool CanShowEmail() const override { return hasFeatures; }
  bool CanShowPromocode() const override { return true; }
  void ShowGameIdWindow() override { log += "game id "; }
  bool OpenEmailWindow() override { return hasFeatures; }
  bool OpenPromocodeWindow() override { return hasFeatures; }
};

// The real window, with its content.
class SettingsWindowTest : public testing::Test {
 protected:
  SettingsWindowTest() {
    AddWindows(game.world.scenes.Active());
    WindowManager::Current().AllowOpenWindows(true);
  }
  // The platform is set through a static call and outlives the fixture, so one left at IPhone
  // would change the buttons in a later test.
  ~SettingsWindowTest() { Device::RunAs(Platform::Android); }
  // The player stands in exactly one place here: whatever is not the lobby is a slot.
  void Open(bool isLobby) {
    SettingsWindow::Show({&menu, isLobby, !isLobby, &NetworksForTrial::Current()});
    game.world.Pass(0.5);
  }
  bool IsOpen() const { return WindowManager::Current().IsWindowOpened(WindowType::SettingsWindow); }
  std::vector<Ref<TouchItem>> Items(WindowType window) const {
    return WindowManager::Current().GetWindow(window)->Owner().FindAll<TouchItem>();
  }
  // Names keep the order in which the items are found, so the expected strings check order as well
  // as presence. Each name is followed by a space, the last one too.
  std::string Buttons() const {
    std::string names;
    for (const auto& button : Items(WindowType::SettingsWindow)) names += button->Owner().name + " ";
    return names;
  }
  // Clicks the first item of that name. A missing one fails the test but does not stop it.
  void Press(const std::string& button, WindowType window = WindowType::SettingsWindow) {
    for (const auto& item : Items(window))
      if (item->Owner().name == button) return item->Click();
    ADD_FAILURE() << "There is no button " << button;
  }

  // The server comes first because the game is built from it, and is destroyed before it.
  const backend::Server server;
  app::TestGame game{server};
  Menu menu;
};

TEST_F(SettingsWindowTest, ShowsWhatThePlayerCanUse) {
  Open(false);
  EXPECT_EQ(Buttons(), "Close Switch Community Rate Support Privacy Promocode Open Copy ");
  WindowManager::Current().TryCloseActiveWindow();
  game.world.Pass(0.5);

  menu.hasFeatures = true;
  Device::RunAs(Platform::IPhone);
  Open(true);
  const std::string common = "Close Switch Community Rate Support Privacy GameId Email Promocode Delete ";
  // VK is connected from the start, so its log-out button stands beside LogIn, which covers the
  // other networks.
  EXPECT_EQ(Buttons(), common + "LogIn VK Copy ");

  // The panel follows the networks.
  for (const std::string network : {"FB", "OK", "Apple"}) {
    Press("LogIn");
    game.world.Pass(0.5);
    Press(network, WindowType::ConnectSocNetworkWindow);
    game.world.Pass(1);
    EXPECT_FALSE(WindowManager::Current().IsWindowOpened(WindowType::ConnectSocNetworkWindow));
  }
  // With no network left to connect, LogIn is gone.
  EXPECT_EQ(Buttons(), common + "FB VK OK Copy ") << "nobody leaves Apple";
  Press("VK");
  game.world.Pass(1);
  // VK can be connected again after the log-out, which brings LogIn back.
  EXPECT_EQ(Buttons(), common + "LogIn FB OK Copy ");
}

TEST_F(SettingsWindowTest, MakesRoomForWindowsOfTheGameAndStaysUnderPagesOutside) {
  struct Case {
    std::string button;
    bool hasFeatures, staysOpen;
    int news = 0;
  };
  // Community closes the window only with news, here 1. Open leads to the pay table and always
  // closes it. Promocode and Email close it only if the menu says that their window opened, which
  // hasFeatures decides.
  for (const auto& [button, hasFeatures, staysOpen, news] : std::vector<Case>{{"Community", false, true},
                                                                              {"Community", false, false, 1},
                                                                              {"Support", true, true},
                                                                              {"Open", false, false},
                                                                              {"Promocode", false, true},
                                                                              {"Promocode", true, false},
                                                                              {"Email", true, false}}) {
    SCOPED_TRACE(button);
    menu.hasFeatures = hasFeatures;
    menu.news = news;
    Open(false);
    Press(button);
    game.world.Pass(0.5);
    EXPECT_EQ(IsOpen(), staysOpen);
    // Closes a window that stayed open, so that the next case starts without one.
    WindowManager::Current().TryCloseActiveWindow();
    game.world.Pass(0.5);
  }
  // Seven presses leave four entries, because the e-mail and promocode requests only return an
  // answer and log nothing.
  EXPECT_EQ(menu.log, "fans fans support pay table ");
}

}  // namespace
}  // namespace ui
