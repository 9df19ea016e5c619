/*
 * Runs achievements against a test server and a simulated world: how many rewards are offered for
 * claiming, and how notifications turn into popups. server.Switch changes the player's state on
 * the server, Refresh asks for it anew, and the tests then check what UserAchievements and the
 * popup event give.
 */
#include <gtest/gtest.h>

#include "UserAchievements.h"
#include "app/player/UserServices.h"
#include "app/services/SlotGlobalEvents.h"
#include "app/services/TestGame.h"
#include "app/slot/SlotSpinServices.h"

namespace events::achievements {
namespace {

using framework::JsonObject;

struct AchievementsTest : testing::Test {
  backend::Server server;
  app::TestGame game{server};
  UserAchievements& achievements = UserAchievements::Current();

  void Refresh() {
    app::ServiceProvider::userServices->RequestUserData();
    achievements.RequestConfig();
    game.world.Pass(1);
  }
};

// The reward is ready from the start; only the count depends on the player's level, so it goes
// from 0 to 1 after level 6 is set.
TEST_F(AchievementsTest, RewardsWaitOnceTheLobbyShowsThem) {
  server.Switch(R"(set achievements.Starter [{"level":1,"progress":50,"isClaimed":false}])");
  Refresh();
  EXPECT_TRUE(achievements.Now().HasReadyAchievement());
  EXPECT_EQ(achievements.CountToClaim(), 0) << "nobody is led to the lobby in vain";
  server.Switch("set level 6");
  Refresh();
  EXPECT_EQ(achievements.CountToClaim(), 1);
}

struct News : app::INotificationsContainer {
  framework::JsonArray Notifications() const override { return news; }
  framework::JsonArray news = JsonObject(R"({"all": [
      {"type": "achievement", "id": 2}, {"type": "achievement"}, {"type": "achievement", "id": 7777},
      {"type": "levelUp", "id": 1}, {"type": "achievement", "id": 1}]})")
                                  .GetArray("all");
};

// Of the five entries only ids 2 and 1 lead to a popup: one has no id, 7777 matches nothing, and
// one is of another type. The order is that of the list, not of the ids.
TEST_F(AchievementsTest, TheDisplayHearsOfEachInTheirOrder) {
  std::string told;
  const auto connection = app::ServiceProvider::globalEvents->OnAchievementGet.Connect(
      [&](const app::AchievementPopupData& data) { told += data.icon + " " + data.title + ";"; });
  AchievementNotificationParser parser;
  const auto action = parser.TryParse(News(), nullptr);
  ASSERT_TRUE(action);
  EXPECT_EQ(told, "") << "the reels still turn";
  for (action->Play(); action->InProgress();) game.world.Step(0.1);
  EXPECT_EQ(told, "cups/wins Winner;cups/spins Spinner;");
}

}  // namespace
}  // namespace events::achievements
