/*
 * Checks what the presenter of the daily challenge tells the game as one answer follows another,
 * and that its reward can be claimed. Take builds an answer and sets it as the presenter's state
 * without asking the server, and the listener gathers in told whatever is raised from it. News
 * comes from comparing two states, so a check needs one Take for before and one for after. The
 * last test goes through the test server instead.
 */
#include <gtest/gtest.h>

#include "SlotXDailyChallenge.h"
#include "app/services/SlotGlobalEvents.h"
#include "app/services/TestGame.h"

namespace sibling::quest_map {
namespace {

using framework::JsonObject;

struct DailyChallengeTest : testing::Test {
  backend::Server server{{.seed = 1, .project = backend::Project::Cobbleton}};
  app::TestGame game{server, "cobbleton"};
  std::vector<app::DailyChallengePopupData> told;
  // Members are built from the top down, so told exists before the listener that writes into it.
  engine::Connection listener = app::ServiceProvider::globalEvents->OnDaillyChallengeComplete.Connect(
      [this](const auto& data) { told.push_back(data); });

  // One letter for each task: done, not done, or of a kind that this game doesn't know.
  void Take(std::string_view tasks, bool isClaimed = false) {
    std::string text;
    for (const char task : tasks)
      text += std::string(text.empty() ? "" : ",") + R"({"id":1,"goal":1,"type":")" +
              (task == '?' ? "HANDLER_SLEEP" : "handler_spin") + R"(","finished":)" +
              (task == '+' ? "true}" : "false}");
    const JsonObject reply(R"({"reward":{"coins":7,"claimed":)" + std::string(isClaimed ? "true" : "false") +
                           R"(},"missions":[)" + text + "]}");
    app::PresenterOf<SlotXDailyChallengePresenter>().SetState(
        std::make_shared<const SlotXDailyMissionConfigResult>(
            reply.ToObject<SlotXDailyMissionConfigResult>()));
  }
};

TEST_F(DailyChallengeTest, EachNewlyFinishedTaskIsToldUpToTheFifth) {
  struct Case {
    const char *before, *after;
    int complete;  // as it is told; 0 when nothing is
    bool canCollect = false;
  };
  // An unknown task is dropped on reading: ?++--- becomes five tasks with two done, and the next
  // one done makes 3.
  for (const Case& expected : {Case{"------", "+-----", 1},
                               {"------", "-+--+-", 2},  // two at once are told once
                               {"++++--", "+++++-", 5, true},
                               {"+++++-", "++++++", 0},
                               {"?++---", "?+++--", 3},
                               {"++----", "------", 0}}) {
    Take(expected.before);
    // The first state may be told too, against the end of the case before: from -+--+- to ++++--
    // the first task is new.
    told.clear();
    Take(expected.after);
    // The bool counts as 1 or 0, so this asks for exactly one message or none.
    ASSERT_EQ(told.size(), expected.complete > 0) << expected.after;
    if (told.empty()) continue;
    EXPECT_EQ(told[0].tasksComplete, expected.complete) << expected.after;
    EXPECT_EQ(told[0].canCollect, expected.canCollect) << expected.after;
    EXPECT_EQ(told[0].coinsReward, 7);
  }
}

TEST_F(DailyChallengeTest, AnotherPlayerHearsNothingOfTheFirstOnesTasks) {
  Take("------");
  // Without this the six would be compared with the first player's state and told.
  app::PresenterOf<SlotXDailyChallengePresenter>().OnPlayerChanged();
  Take("++++++");
  EXPECT_TRUE(told.empty());
}

TEST_F(DailyChallengeTest, TheRewardComesAlsoWhereItsButtonIsGoneByThen) {
  for (const char* progress :
       {"1.progress 20", "2.progress 1000", "3.progress 2", "4.progress 1", "5.progress 2"})
    server.Switch(std::string("set dailyChallenge.tasks.") + progress);
  auto& challenge = app::PresenterOf<SlotXDailyChallengePresenter>();
  challenge.MarkAsOld();
  auto& button = game.world.scenes.Active().AddChild("Take");
  challenge.CollectFrom(button);
  // The button goes right after the tap, before the world moves on and the claim can be through.
  button.Destroy();
  game.world.Pass(3);
  EXPECT_TRUE(challenge.Now().reward.claimed);
}

}  // namespace
}  // namespace sibling::quest_map
