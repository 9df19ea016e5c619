/*
 * Opens the gift window with a very long message and checks that the text stays large and overlaps
 * nothing.
 */
#include "AdminBonusWindow.h"
#include "app/services/TestGame.h"
#include "ui/windows/WindowManager.h"

namespace ui {
namespace {

// The window grows with them.
TEST(AdminBonusWindowTest, AllWordsOfTheOperatorsCanBeRead) {
  const backend::Server server;
  app::TestGame game(server);
  AddWindows(game.world.scenes.Active());
  WindowManager::Current().AllowOpenWindows(true);
  std::string words;
  // Makes 120 characters, far more than a usual short thanks.
  for (int i = 0; i < 20; ++i) words += "sorry ";
  AdminBonusWindow::Show({words, {{app::ResourceType::Coins, 500}}, {}});
  game.world.Pass(1);
  const auto window = game.world.scenes.Active().Find<AdminBonusWindow>();
  ASSERT_TRUE(window);
  EXPECT_GT(window->messageLabel->size, 0.42f);
  const auto lowestOf = [](const engine::SceneObject& object) {
    return engine::Drawable::BoundsOf(object).min.y;
  };
  // The lower edge of the words must lie above the upper edge of the rewards.
  EXPECT_GT(lowestOf(window->messageLabel->Owner()), engine::Drawable::BoundsOf(window->grid->Owner()).max.y);
  // The button must end above the lower edge of the stacked parts, so it is still within them
  // after they have grown.
  EXPECT_GT(lowestOf(*window->claimBtnTransf), lowestOf(window->parts->Owner()));
}

}  // namespace
}  // namespace ui
