#include <gtest/gtest.h>

#include "InternetStateController.h"
#include "app/services/TestGame.h"
#include "engine/platform/Device.h"
#include "ui/windows/WindowClasses.h"
#include "ui/windows/WindowManager.h"

namespace ui {
namespace {

TEST(InternetStateControllerTest, AWindowTellsOfALostConnectionAndGoesWithIt) {
  const backend::Server server;
  app::TestGame game{server};
  AddWindows(game.world.scenes.Active());
  WindowManager::Current().AllowOpenWindows(true);
  game.world.Pass(1);
  const auto isTold = [] { return WindowManager::Current().IsWindowOpened(WindowType::ResetGameWindow); };
  EXPECT_FALSE(isTold());
  for (int i = 0; i < 2; ++i) {
    engine::Device::Facts().reachability = engine::Reachability::NotReachable;
    app::ServiceProvider::networkStateProvider->requestStateListener.OnWaitForInternet();
    game.world.Pass(60);
    EXPECT_TRUE(isTold());
    engine::Device::Facts().reachability = engine::Reachability::ReachableViaLocalAreaNetwork;
    app::ServiceProvider::networkStateProvider->requestStateListener.OnWaitForInternetStop();
    game.world.Pass(10);
    EXPECT_FALSE(isTold());
    game.world.TakeErrors();
  }
}

}  // namespace
}  // namespace ui
