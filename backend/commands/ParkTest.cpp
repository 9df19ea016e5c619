/*
 * Plays the slots of the park as a client would, from opening them to ending their quests, and
 * compares the server's answers with one another. A quest is read with Slot, entered with Enter,
 * which keeps the token that later spins send, and spun to its end by Finish; NewsOf then picks
 * out what the last answer tells. Switches replace long play where a test needs keys, levels,
 * tasks or a loss of coins.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "../Commands.h"
#include "../TestClient.h"

namespace backend {
namespace {

// A player at the foot of the canal, with coins enough.
struct ParkTest : testing::Test {
  Server server{{.seed = 1, .project = Project::Duskwater}};
  TestClient client{server.Url()};

  ParkTest() {
    client.CreateUser();
    client.StartSession();
    server.Switch("set money 1000000");
  }
  // Slots count from 1 here. A number of 0 or one past the last makes at() throw, which fails the
  // test.
  Json Slot(size_t number) { return client.Ask("y_slots.slots")["slots"].Items().at(number - 1); }
  // The token is the one that the last Enter has stored, so a quest has to be entered before it is
  // spun.
  Json Ask(const std::string& command, const Json& quest, Json::Object more = {}) {
    more["slot"] = quest["slot"];
    more["quest_id"] = quest["id"];
    more["token"] = client.slotToken;
    return client.Ask(command, more);
  }
  Json Enter(const Json& quest) {
    const Json reply = Ask("y_slots.configuration", quest);
    client.slotToken = reply["token"].Text();
    return reply;
  }
  // The answer to the spin that ends it.
  Json Finish(const Json& quest) {
    Json reply;
    // The reply is null at first, so there is at least one spin. The limit keeps a quest that
    // never ends from hanging the test: the last reply comes back, and the caller misses the news
    // in it.
    for (int spins = 0; spins < 1000 && !reply["questProgress"]["finished"].Truth(); ++spins)
      reply = Ask("y_slots.spin", quest, {{"bet", quest["recommendedBet"]}});
    return reply;
  }
  // Gives the first notification of this type, or null if there is none.
  static Json NewsOf(const Json& reply, std::string_view type) {
    const auto& news = reply["notifications"].Items();
    const auto found = std::ranges::find(news, Json(type), [](const Json& one) { return one["type"]; });
    return found == news.end() ? Json() : *found;
  }
};

TEST_F(ParkTest, KeysAndLevelOpenASlotOnce) {
  EXPECT_TRUE(Slot(1)["isAvailable"].Truth());
  EXPECT_FALSE(Slot(1)["quest"].IsNull());
  EXPECT_FALSE(Slot(2)["isAvailable"].Truth());
  const auto open = [&](int id) { return client.CodeOf("y_slots.open", Json::Object{{"id", id}}); };
  const auto enter = [&] {
    return client.CodeOf("y_slots.configuration", Json::Object{{"slot", "Pirates"}});
  };
  EXPECT_EQ(open(1), WrongRequest) << "it is open";
  EXPECT_EQ(open(99), WrongRequest);
  server.Switch("set keysSilver 3");
  EXPECT_EQ(open(2), WrongRequest) << "too low a level";
  EXPECT_EQ(enter(), WrongRequest);
  server.Switch("set level 3");
  EXPECT_EQ(open(3), WrongRequest) << "no gold key";
  EXPECT_EQ(enter(), WrongRequest) << "a level alone opens no house";
  EXPECT_EQ(open(2), 0);
  EXPECT_EQ(enter(), 0);
  EXPECT_EQ(open(2), WrongRequest);
  // Of the 3 silver keys just one is gone, so the refused attempts cost nothing.
  EXPECT_EQ(client.Ask("user.profile")["keysSilver"].Integer(), 2);
}

TEST_F(ParkTest, TheEndOfAQuestTellsOfTheNextOne) {
  for (int count = 0; count < 12; ++count) {
    const Json quest = Slot(1)["quest"];
    EXPECT_EQ(Enter(quest)["quest"]["id"], quest["id"]);
    const Json reply = Finish(quest), news = NewsOf(reply, "questCompleted");
    ASSERT_FALSE(news.IsNull()) << quest.Write();
    EXPECT_EQ(news["rewardInCoins"], quest["rewardInCoins"]);
    // The "user" of the last spin doesn't have the reward yet, while the profile in the
    // notification does; the difference has to be the reward alone.
    EXPECT_EQ(news["userProfile"]["money"].Integer() - reply["user"]["money"].Integer(),
              quest["rewardInCoins"].Integer())
        << "a window hands it over";
    EXPECT_EQ(reply["questProgress"]["finished"], Json(true));
    EXPECT_NE(news["nextQuest"]["id"], quest["id"]);
    // The player may replay at once, or see the next one in the park.
    if (count % 2 == 0) EXPECT_EQ(Enter(news["nextQuest"])["quest"]["id"], news["nextQuest"]["id"]);
    // Holds in both cases: entering the next quest must not change what the park shows of it.
    EXPECT_EQ(Slot(1)["quest"], news["nextQuest"]);
  }
}

// Of several who ask for something, each gets it from the slot to which their task leads.
TEST_F(ParkTest, AQuestBringsWhatIsAskedForInItsSlot) {
  Json::Object tasks;
  for (const int id : {1, 2, 3, 4, 5, 6, 102, 103, 104, 105})
    tasks[std::to_string(id)] = Json::Object{{"isPaid", true}};
  server.Switch("set park.tasks " + Json(tasks).Write());
  // Slots 2 and 3 are open at once, without the keys and the level that they would need.
  server.Switch("set park.open [1,2,3]");
  for (size_t slot = 1; slot <= 3; ++slot) {
    const Json quest = Slot(slot)["quest"];
    Enter(quest);
    EXPECT_FALSE(NewsOf(Finish(quest), "taskCompleted").IsNull()) << quest.Write();
  }
}

// Each quest can be done by whoever plays on at their own bet, and after a great loss, too.
TEST_F(ParkTest, QuestsSuitThePlayersBetAndCoins) {
  // Asks the server anew at each call, since the recommended bet follows what the player does.
  const auto betOf = [&] { return Slot(1)["quest"]["recommendedBet"].Integer(); };
  const auto endThose = [&](int count) {
    for (int i = 0; i < count; ++i) {
      Enter(Slot(1)["quest"]);
      Finish(Slot(1)["quest"]);
    }
  };
  endThose(7);
  const Json rich = Slot(1)["quest"];
  // The checks below read the state of this type of quest, so another type ends the test here.
  ASSERT_EQ(rich["type"], Json("get_win_in_n_bets_m_times"));
  EXPECT_GT(betOf(), 10);
  EXPECT_EQ(Enter(rich)["configuration"]["lastBet"], rich["recommendedBet"]) << "nobody has chosen another";

  // The player is 3 steps into the quest when the coins fall from about a million to 1000.
  // Progress and reward have to outlast the loss.
  server.Switch("set park.quests.Indians.progress 3");
  server.Switch("set money 1000");
  const Json poor = Slot(1)["quest"];
  EXPECT_EQ(poor["state"]["betsCount"].Integer(), 10);
  EXPECT_EQ(poor["progress"].Integer(), 3);
  EXPECT_EQ(poor["rewardInCoins"], rich["rewardInCoins"]);

  server.Switch("set money 1000000");
  Enter(poor);
  // With "choose_bet" the bet of 2 counts as the player's own choice, and the quest that follows
  // this one has to recommend it.
  Ask("y_slots.spin", poor, {{"bet", 2}, {"choose_bet", true}});
  endThose(1);
  EXPECT_EQ(betOf(), 2);
}

}  // namespace
}  // namespace backend
