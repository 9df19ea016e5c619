/*
 * Checks who is offered the community's news and reward, what opens first and where a click leads.
 * No server answers here: a test makes a controller send its command, then passes the reply as
 * text to connection.Answer. What the controllers say before and after that reply is compared with
 * what is expected.
 */
#include <gtest/gtest.h>

#include "CommunityNewsController.h"
#include "JoinCommunityController.h"
#include "app/connection/TestConnection.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "engine/platform/Device.h"
#include "ui/dialogs/NewsWindow.h"
#include "ui/menu/UIMenuNewsMarkerController.h"
#include "ui/windows/WindowManager.h"

namespace ui {
namespace {

// The order of the members matters: the commands refer to the connection and both controllers to
// the commands, so each is made after what it uses and destroyed before it.
struct CommunityTest : testing::Test {
  const backend::Server server;
  app::TestGame game{server};
  app::TestConnection connection;
  CommunityCommands commands{connection};
  CommunityNewsController news{commands};
  JoinCommunityController join{commands};

  static void SetLevel(int level) { app::ServiceProvider::userServices->UserData()->level = level; }
};

TEST_F(CommunityTest, OnlyPlayersOfALevelHearOfIt) {
  struct Case {
    std::string news, configuration;
    int level;
    bool hasNews, hasReward;
  };
  // The last brace closes the whole reply, which the cases open in front of their level.
  const std::string item = R"("news": {"image": "", "description": "Hi", "link": "https://example.org"}})";
  // Level 9 is below 10 for the news but enough for the reward's 9; level 10 is enough for the
  // news but below 11 for the reward. In the last case the level would do, but there is no item
  // and the reward is 0.
  for (const auto& [newsReply, configuration, level, hasNews, hasReward] : std::vector<Case>{
           {"{}", "{}", 50, false, false},
           {R"({"levelShowIcon": 10, )" + item, R"({"reward": 5, "levelShowIcon": 9})", 9, false, true},
           {R"({"levelShowIcon": 10, )" + item, R"({"reward": 5, "levelShowIcon": 11})", 10, true, false},
           {R"({"levelShowIcon": 10})", R"({"reward": 0})", 10, false, false}}) {
    SetLevel(level);
    news.GetSocialNews();
    connection.Answer(newsReply);
    join.RequestConfig();
    connection.Answer(configuration);
    EXPECT_EQ(news.HasNews(), hasNews) << newsReply;
    EXPECT_EQ(join.HasReward(), hasReward) << configuration;
  }
}

TEST_F(CommunityTest, TheRewardComesBeforeTheNews) {
  WindowManager& windows = WindowManager::Current();
  // Names the windows that are about to open, or gives "page" where there is neither a reward nor
  // news.
  const auto opens = [&] {
    const bool isNew = UIMenuNewsMarkerController::TryOpenFanPageStatic(&news, &join);
    std::string opened;
    for (const WindowType type : {WindowType::CommunityJoinWindow, WindowType::News})
      if (windows.WillOpenWindow(type)) opened += engine::NameOf(type);
    // Otherwise the invitation would still be waiting when the next call looks.
    windows.CancelWindow(WindowType::CommunityJoinWindow);
    return isNew ? opened : "page";
  };
  EXPECT_EQ(opens(), "page");
  news.GetSocialNews();
  connection.Answer(R"({"news": {"description": "Hi"}})");
  join.RequestConfig();
  connection.Answer(R"({"reward": 5000})");
  EXPECT_EQ(opens(), "CommunityJoinWindow");
  join.RequestConfig();
  // An empty configuration has a reward of 0, so the news get their turn.
  connection.Answer("{}");
  EXPECT_EQ(opens(), "News");
}

TEST_F(CommunityTest, WhoHasJoinedIsntOfferedTheRewardAgainThoughTheServerCantTell) {
  SetLevel(10);
  join.RequestConfig();
  connection.Answer(R"({"reward": 5000})");
  join.OnJoined();
  join.RequestConfig();
  EXPECT_FALSE(join.HasReward());
  // This can't be read as a reply, so the request fails and the reward stays taken.
  connection.Answer("no answer");
  EXPECT_FALSE(join.HasReward());
  game.world.TakeErrors();
  join.RequestConfig();
  // The 5000 were taken; a configuration that differs from it is offered again.
  connection.Answer(R"({"reward": 3000})");
  EXPECT_TRUE(join.HasReward()) << "another one";
}

TEST_F(CommunityTest, ReadingOnLeadsToWebPagesOnly) {
  game.world.assets.Mount("news", engine::OpenFolder("content/bundles/news"));
  const auto model = game.world.assets.Find<engine::SceneObject>("news:NewsWindow");
  const auto window = model->Clone(game.world.scenes.Active()).Get<NewsWindow>();
  WindowManager::Current().RegisterWindow(*window);
  WindowManager::Current().AllowOpenWindows(true);
  // Both addresses take the same way through the window and the commands, and differ only in what
  // the device opens at the end.
  for (const std::string address : {"https://example.org/news", "file:///etc/passwd"}) {
    news.GetSocialNews();
    connection.Answer(R"({"news": {"description": "Hi", "link": ")" + address + R"("}})");
    news.ShowCommunityNews();
    game.world.Pass(0.5);
    // The reply has no image, so ShowCommunityNews asks for the social network's icon instead.
    EXPECT_TRUE(window->socialNetIcon->IsActive()) << "there is no picture";
    window->GoToUpdate();
    game.world.Pass(0.5);
    // closeWindowOnButton closes the window at once, before the server has answered the tracking.
    EXPECT_FALSE(WindowManager::Current().IsAnyWindowOpened());
    EXPECT_EQ(connection.calls.back().command, "communityNews.track");
    connection.Answer("{}");
    // The answer to the tracking runs the step that opens the page and asks for the news again.
    EXPECT_EQ(connection.calls.back().command, "communityNews.get");
  }
  // Two rounds, but one opened address: the file never got to the device.
  EXPECT_EQ(engine::Device::OpenedAddresses(), std::vector<std::string>{"https://example.org/news"});
}

struct Reply : app::INotificationsContainer {
  framework::JsonArray Notifications() const override { return notifications; }
  framework::JsonArray notifications;
};

TEST_F(CommunityTest, ReachingALevelOpensTheInvitation) {
  Reply reply;
  // Two levels gained in one reply, so the parser must look beyond the first.
  reply.notifications = framework::JsonArray{framework::JsonObject{{"type", "levelUp"}, {"level", 4}},
                                             framework::JsonObject{{"type", "levelUp"}, {"level", 5}}};
  CommunityJoinNotificationParser parser(&join);
  const auto opens = [&](const std::string& configuration) {
    join.RequestConfig();
    connection.Answer(configuration);
    return parser.TryParse(reply, nullptr) != nullptr;
  };
  // Nothing is known of a reward until a configuration has come.
  EXPECT_FALSE(parser.TryParse(reply, nullptr));
  EXPECT_FALSE(opens(R"({"reward": 0, "forceShowLevel": 5})"));
  EXPECT_FALSE(opens(R"({"reward": 9, "forceShowLevel": 6})"));
  // Only here do both hold: there is a reward, and 5 is among the levels just reached. Before, the
  // reward was 0, then the level 6.
  EXPECT_TRUE(opens(R"({"reward": 9, "forceShowLevel": 5})"));
}

}  // namespace
}  // namespace ui
