/*
 * Runs the tutorial window with the content folder's own templates, asking for explanations one
 * after the other and closing each.
 */
#include <gtest/gtest.h>

#include "TutorialWindow.h"
#include "WindowManager.h"
#include "engine/TestWorld.h"
#include "engine/platform/Bundle.h"

namespace ui {
namespace {

TEST(TutorialWindowTest, ExplainsEachWindowOnce) {
  engine::TestWorld world;
  world.assets.Mount("", engine::OpenFolder("content"));
  AddWindows(world.scenes.Active());
  WindowManager::Current().AllowOpenWindows(true);
  // Gives the names of the active pages, then a dot if there was a window to close; "" means that
  // nothing opened.
  const auto pages = [&](WindowType explained) {
    TutorialWindow::TryShowOneTime(explained);
    world.Pass(0.5);
    std::string shown;
    if (const auto window = world.scenes.Active().Find<TutorialWindow>())
      for (const auto& page : window->config)
        if (page.container->IsActive()) shown += engine::NameOf(page.tutorialType);
    if (WindowManager::Current().TryCloseActiveWindow()) shown += ".";
    world.Pass(0.5);
    return shown;
  };
  EXPECT_EQ(pages(WindowType::MissionsWindow), "MissionsWindow.");
  EXPECT_EQ(pages(WindowType::CollectionsWindow), "CollectionsWindow.");
  EXPECT_EQ(pages(WindowType::MissionsWindow), "");
  // Without a page the window opens empty, and closing it still marks the type, so the next call
  // gives "".
  EXPECT_EQ(pages(WindowType::News), ".") << "it has no page";
  EXPECT_EQ(pages(WindowType::News), "");
}

}  // namespace
}  // namespace ui
