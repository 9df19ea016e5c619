/*
 * Drives a clone of the news window through a test game and checks paging, reopening and the
 * forced update. Show and PageAfterDragTo each let half a second pass, longer than the quarter of
 * a second that a slide takes, so the dots and buttons have caught up when they are read.
 */
#include <gtest/gtest.h>

#include "NewsWindow.h"
#include "app/services/TestGame.h"
#include "engine/platform/Bundle.h"
#include "ui/windows/WindowManager.h"

namespace ui {
namespace {

using namespace engine;
using app::NewsItemType;

// The real window, without its download.
class NewsWindowTest : public testing::Test {
 protected:
  NewsWindowTest() {
    game.world.assets.Mount("news", OpenFolder("content/bundles/news"));
    const auto model = game.world.assets.Find<SceneObject>("news:NewsWindow");
    window = model->Clone(game.world.scenes.Active()).Get<NewsWindow>();
    windows.RegisterWindow(*window);
    windows.AllowOpenWindows(true);
  }
  static app::NewsInfo News(const std::vector<NewsItemType>& types) {
    app::NewsInfo info;
    // Among the types, only plain news gets a button that closes the window.
    for (const auto type : types)
      info.items.push_back(
          std::make_shared<app::NewsItem>(app::NewsItem{.pictureURL = "",
                                                        .text = "Hi",
                                                        .type = type,
                                                        .buttonText = "go",
                                                        .showButton = true,
                                                        .closeWindowOnButton = type == NewsItemType::News}));
    return info;
  }
  void Show(const NewsWindowInfo& info) {
    NewsWindow::Show(info);
    game.world.Pass(0.5);
  }
  // The finger leaves the pages there.
  int PageAfterDragTo(float value) {
    window->scrollableArea->SetValue(value);
    window->scrollableArea->Released.Fire();
    game.world.Pass(0.5);
    return window->dots->Selected();
  }

  // Members are built in this order: the game takes the server, and the window manager is asked
  // for only once the game stands.
  const backend::Server server;
  app::TestGame game{server};
  WindowManager& windows = WindowManager::Current();
  Ref<NewsWindow> window;
};

TEST_F(NewsWindowTest, PagesSnapAfterADragAndBeginAnewEachTime) {
  const NewsWindowModel three(News({NewsItemType::News, NewsItemType::News, NewsItemType::News}));
  Show(three.GetNewsWindowInfo());
  // From page 0, 0.08 gives 0.24 + 0.2 = 0.44 and stays, while 0.4 gives 1.2 + 0.2 = 1.4 and goes
  // to page 1.
  EXPECT_EQ(PageAfterDragTo(0.08f), 0);
  EXPECT_EQ(PageAfterDragTo(0.4f), 1);
  EXPECT_EQ(PageAfterDragTo(0.95f), 2) << "there is no fourth one";
  EXPECT_FALSE(window->arrowRight->IsActive());
  // Back from 2/3, the pull is negative: 1.65 - 0.2 = 1.45, which is page 1. Without the pull it
  // would round to 2.
  EXPECT_EQ(PageAfterDragTo(0.55f), 1);
  window->ScrollRight();
  game.world.Pass(0.5);
  window->GoToUpdate();
  game.world.Pass(0.5);
  EXPECT_FALSE(windows.IsAnyWindowOpened());

  // The same window opens again, so the pages and dots of the first three must be gone, and the
  // single page needs neither dots nor arrows.
  const NewsWindowModel one(News({NewsItemType::News}));
  Show(one.GetNewsWindowInfo());
  EXPECT_EQ(window->scrollableArea->contentLength, 0);
  EXPECT_FALSE(window->dots->Owner().IsActive() || window->arrowLeft->IsActive() ||
               window->arrowRight->IsActive());
  EXPECT_EQ(window->grid->Items().size(), 1);
}

TEST_F(NewsWindowTest, WhoHasToUpdateCantCloseIt) {
  NewsWindowModel model(News({NewsItemType::ForceUpdate, NewsItemType::News}));
  int updates = 0;
  const Connection pressed = model.OnUpdateButtonPressed.Connect([&] { ++updates; });
  Show(model.GetNewsWindowInfo());
  EXPECT_FALSE(window->closeButton->IsActive());
  EXPECT_FALSE(windows.TryCloseActiveWindow());
  // The first item forces the update, so its button raises the event and leaves the window open.
  window->GoToUpdate();
  game.world.Pass(0.5);
  EXPECT_EQ(updates, 1);
  EXPECT_TRUE(windows.IsWindowOpened(WindowType::News));
}

}  // namespace
}  // namespace ui
