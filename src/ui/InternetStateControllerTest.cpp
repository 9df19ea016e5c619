/*
 * Takes the server away from a running game and checks that the reset window opens, and that it
 * closes once the network's errors are cleared.
 */
#include <gtest/gtest.h>

#include "InternetStateController.h"
#include "app/services/TestGame.h"
#include "ui/windows/WindowClasses.h"
#include "ui/windows/WindowManager.h"

namespace ui {
namespace {

TEST(InternetStateControllerTest, AWindowTellsOfALostConnectionAndGoesWithIt) {
  auto server = std::make_unique<backend::Server>();
  app::TestGame game{*server};
  AddWindows(game.world.scenes.Active());
  game.world.Pass(1);
  const auto isTold = [] { return WindowManager::Current().IsWindowOpened(WindowType::ResetGameWindow); };
  EXPECT_FALSE(isTold());

  app::NetworkStateProvider& network = *app::ServiceProvider::networkStateProvider;
  server.reset();
  // The listener is told of the failed request by hand, so the test needs no slot that really
  // spins.
  network.requestStateListener.OnBeginRequest("spin", "");
  network.requestStateListener.OnEndRequest("spin", "Cannot connect to destination host");
  game.world.Pass(5);
  EXPECT_TRUE(isTold());
  bool hasGone = false;
  // Listening begins before the errors are cleared, or a window that closes at once would be
  // missed.
  const auto closed = WindowManager::Current().OnWindowClosed.Connect([&] { hasGone = true; });
  network.CleanErrors();
  game.world.Pass(1);
  EXPECT_TRUE(hasGone);
  game.world.TakeErrors();
}

}  // namespace
}  // namespace ui
