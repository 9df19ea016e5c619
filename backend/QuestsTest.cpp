/*
 * Plays quests the way the game does, through a client that asks a running server, and checks how
 * they count, pay, fail, ease and begin anew. The server's switches put the player's record, the
 * clock of events and the next spins where a test needs them, and the replies are then compared
 * with the quest as it was read before. A slot has to be opened before it is spun, because opening
 * brings the token that later commands carry. Tests of the islands build on the same fixture with
 * another project and a player without experience. One test calls the easing of a quest directly,
 * without a server.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "Quests.h"
#include "TestClient.h"

namespace backend {
namespace {

// A player on the road of a journey, who has coins enough for all of it.
struct QuestsTest : testing::Test {
  // The server has to stand before the client: members are built in this order, and the client
  // needs the server's address at once.
  Server server;
  TestClient client{server.Url()};

  // So many coins keep the price of spins from ever deciding a test, unless it sets the money
  // itself. The tests of the islands pass the other project.
  explicit QuestsTest(Project project = Project::Velmora) : server({.seed = 1, .project = project}) {
    client.Enter();
    server.Switch("set money 100000000");
    server.Switch("set exp 1000000");
  }
  // Picks the road, then lets the event run. Tests that write below running.journey ask for the
  // road or the current quest first.
  void Begin(int journey) {
    server.Switch("set journeys " + std::to_string(journey));
    server.Switch("set events.journey 3600");
  }
  Json Road() { return client.Ask("eventQuest.configuration")["configuration"]; }
  Json Current() {
    // Levels count from 1 and the list from 0, so level 1 reads item 0. A level beyond the road
    // throws here instead of reading past the end.
    const Json road = Road();
    return road["quests"].Items().at(size_t(road["level"].Integer()) - 1);
  }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }

  // The commands of a slot, with the number of the quest.
  Json Ask(const std::string& command, const Json& quest, Json::Object more = {}) {
    // These three replace whatever the caller has put under the same names. The token is that of
    // the last opening, so Open must come before any other command of the slot.
    more["slot"] = quest["slot"];
    more["quest_id"] = quest["id"];
    more["token"] = client.slotToken;
    return client.Ask(command, more);
  }
  // A visit is the player coming to the slot, which begins a failed quest anew. Without it the
  // game only asks again, and the failed quest keeps its progress. Either way the token is
  // renewed.
  Json Open(const Json& quest, bool isVisit = true) {
    const Json reply = Ask("slot.configuration", quest, {{"initialRequest", isVisit}});
    client.slotToken = reply["token"].Text();
    return reply;
  }
  // Bets what the given copy of the quest recommends, even if the server has eased its own since.
  Json Spin(const Json& quest) { return Ask("slot.spin", quest, {{"bet", quest["recommendedBet"]}}); }

  static bool HasFailed(const Json& reply) {
    return std::ranges::any_of(reply["notifications"].Items(), [](const Json& news) {
      return news["type"].Text().starts_with("questFailed");
    });
  }

  // Spins, and plays the bonus games, until the quest is done. Whoever runs out of spins begins anew.
  void Finish(const Json& quest, int patience = 5000) {
    // Brings the token for the first spin.
    Open(quest);
    for (int spins = 0; spins < patience; ++spins) {
      Json reply = Spin(quest);
      // The progress is a list with one entry for each spin of the reply, so that the game can
      // show it spin by spin. A failed assertion leaves only this helper, and the calling test
      // goes on.
      ASSERT_EQ(reply["questProgress"]["progress"].Items().size(), reply["spins"].Items().size());
      bool isFinished = reply["questProgress"]["finished"].Truth();
      bool isInGame = !reply["choices"]["bonusGame"].IsNull();
      // A failed quest begins anew only with a visit; without this the spins would go on with none
      // left.
      if (HasFailed(reply)) Open(quest);
      // A bonus game may take several choices, and the quest may end in the middle of it. The slot
      // is opened again after each choice to learn from its state whether the game still waits for
      // one.
      while (!isFinished && isInGame) {
        reply = Ask("slot.choose", quest, {{"key", "bonusGame"}, {"value", 0}});
        isFinished = reply["questProgress"]["finished"].Truth();
        isInGame = !Open(quest)["state"]["choices"]["bonusGame"].IsNull();
      }
      if (isFinished) return;
    }
    // Reached only when all the patience is used up; the message shows which quest it was.
    FAIL() << quest.Write();
  }
};

TEST_F(QuestsTest, EachKindCanBeFinishedAndEachRoadEndsWithAChest) {
  // Four roads of five quests are twenty in all, so 19 kinds at the end mean that just one kind
  // comes twice.
  std::set<std::string> kinds;
  for (int journey = 0; journey < 4; ++journey) {
    Begin(journey);
    for (int level = 1; level <= 5; ++level) {
      const Json quest = Current();
      kinds.insert(quest["type"].Text());
      EXPECT_FALSE(quest["finished"].Truth());
      // The chest must stay shut before each quest, the fifth included, and open only after that
      // one is finished.
      EXPECT_FALSE(Road()["canClaim"].Truth());
      Finish(quest);
      EXPECT_TRUE(Open(quest)["quest"]["finished"].Truth()) << "it can still be looked at";
    }
    EXPECT_TRUE(Road()["canClaim"].Truth());
    const int64_t before = Money(), chest = Road()["reward"]["money"].Integer();
    // The first claim loses its answer, and the game claims again. The second has to succeed, yet
    // the money may grow by one chest only.
    server.Switch("lose eventQuest.claimReward");
    client.Send("eventQuest.claimReward");
    server.Switch("ok");
    EXPECT_EQ(client.CodeOf("eventQuest.claimReward"), 0);
    EXPECT_EQ(Money(), before + chest) << "once";
    EXPECT_TRUE(Road().IsNull());
  }
  EXPECT_EQ(kinds.size(), 19u);
}

TEST_F(QuestsTest, TheRewardComesWithTheSpinThatEndsTheQuest) {
  Begin(0);
  const Json quest = Current();
  Open(quest);
  // Leaves the quest so close to its goal that the next spin ends it. Both spins lose, so the
  // money changes by nothing but price and reward.
  server.Switch("set running.journey.quests.1.progress 11");
  server.Switch("next Starter lose lose");
  // A spin costs ten times the bet. With a bet of 5, a reward of 2000 and 10000 coins before, the
  // first spin leaves 11950 and the second 11900.
  const int64_t cost = quest["recommendedBet"].Integer() * 10, before = Money();
  const int64_t reward = quest["reward"]["money"].Integer();
  EXPECT_EQ(Spin(quest)["user"]["money"].Integer(), before - cost + reward);
  EXPECT_EQ(Spin(quest)["user"]["money"].Integer(), before - 2 * cost + reward) << "once";
}

// The second quest has to be done in so many spins.
TEST_F(QuestsTest, WhoeverRunsOutOfSpinsIsOfferedMoreOrBeginsAnew) {
  Begin(0);
  Road();
  server.Switch("set running.journey.level 2");
  // Two spins are left, some progress is there to be lost, and the goal is too high to be reached,
  // so the quest can end only by running out.
  server.Switch("set running.journey.quests.2.state.spinsLeft 2");
  server.Switch("set running.journey.quests.2.progress 5");
  server.Switch("set running.journey.quests.2.goal 1000000000");
  const Json quest = Current();
  Open(quest);
  // The first spin takes the limit from 2 to 1. The second takes it to 0 but wins free spins,
  // which puts off the failure.
  server.Switch("next Aqua lose free");
  EXPECT_FALSE(HasFailed(Spin(quest)));
  Json reply = Spin(quest);
  EXPECT_EQ(reply["questProgress"]["state"]["spinsLeft"].Integer(), 0);
  EXPECT_FALSE(HasFailed(reply)) << "free spins are still to come";
  // Free spins are played although the limit is at 0, and the failure comes with the last of them.
  // The bound only keeps a broken server from holding the test forever.
  for (int spins = 0; !HasFailed(reply) && spins < 100; ++spins) {
    ASSERT_GT(reply["freeSpinsLeft"].Integer(), 0);
    EXPECT_GT(Open(quest)["quest"]["progress"].Integer(), 0) << "a restart in the middle changes nothing";
    reply = Spin(quest);
  }
  EXPECT_TRUE(HasFailed(reply));
  // This has to be asked before the visit below, which sets the progress back to 0.
  EXPECT_GT(Open(quest, false)["quest"]["progress"].Integer(), 0) << "the game asks after a lost answer, too";
  const Json begun = Open(quest)["quest"];
  EXPECT_EQ(begun["progress"].Integer(), 0);
  EXPECT_EQ(begun["state"]["spinsLeft"], begun["state"]["spinsLimit"]);
}

TEST_F(QuestsTest, SpinsThatWereBoughtAndNotPlayedComeBackInCoins) {
  Begin(0);
  Road();
  server.Switch("set running.journey.level 2");
  // With none of its own left, the spin below can only use a bought one.
  server.Switch("set running.journey.quests.2.state.spinsLeft 0");
  client.Buy("journey_spins");
  const Json quest = Current();
  Open(quest);
  Spin(quest);
  // The event ends with bought spins unused, and the road is asked for once more before the coins
  // are looked for.
  server.Switch("set events.journey 0");
  Road();
  const int64_t level = client.Ask("user.profile")["level"].Integer();
  // Nine spins are left after the one played, each worth 50 coins times the level: at level 3 that
  // makes 1350.
  EXPECT_EQ(client.Ask("adminBonus.configuration")["adminBonus"]["money"].Integer(), 9 * 50 * level);
}

TEST_F(QuestsTest, TheSlotOpensAtTheBetThatThePlayerHasChosen) {
  // The number 0 stands for the slot played without a quest. The recommended bet is there because
  // Spin reads it.
  const Json itself = Json::Object{{"slot", "Starter"}, {"id", 0}, {"recommendedBet", 1}};
  Open(itself);
  Spin(itself);
  Begin(3);
  const Json quest = Current();
  Open(quest);
  // If the quest recommended 1 as well, the last bet would be 1 in any case and the test would
  // show nothing.
  ASSERT_GT(quest["recommendedBet"].Integer(), 1);
  server.Switch("next Starter lose lose");
  Spin(quest);
  // A spin at the quest's bet isn't a choice of the player. Only choose_bet, as in the next
  // command, changes what the slot itself opens at.
  EXPECT_EQ(Open(itself)["configuration"]["lastBet"].Integer(), 1);
  Ask("slot.spin", quest, {{"bet", 5}, {"choose_bet", true}});
  EXPECT_EQ(Open(itself)["configuration"]["lastBet"].Integer(), 5);
}

TEST_F(QuestsTest, WhereNoBetWasChosenTheQuestsOwnHoldsForWhoCanPayIt) {
  Begin(3);
  const Json quest = Current();
  const auto bet = [&] { return Open(quest)["configuration"]["lastBet"].Integer(); };
  ASSERT_GT(quest["recommendedBet"].Integer(), 1);
  EXPECT_EQ(bet(), quest["recommendedBet"].Integer());
  Spin(quest);
  const Json itself = Json::Object{{"slot", quest["slot"]}, {"id", 0}};
  EXPECT_EQ(Open(itself)["configuration"]["lastBet"].Integer(), 1) << "outside it the player has never bet";
}

TEST_F(QuestsTest, WhoCannotPayTheQuestsBetBeginsAtTheLowest) {
  Begin(3);
  const Json quest = Current();
  // The money goes after the quest was read, so the quest was planned for a rich player and its
  // bet is now out of reach.
  server.Switch("set money 100");
  EXPECT_EQ(Open(quest)["configuration"]["lastBet"].Integer(), 1);
}

TEST_F(QuestsTest, ChainsBreakAndPortalsAreHitWhereLinesWin) {
  Begin(0);
  Road();
  server.Switch("set running.journey.level 3");
  const Json quest = Current();
  Open(quest);
  int64_t broken = 0;
  for (int spins = 0; spins < 20 && broken < 6; ++spins) {
    const Json reply = Spin(quest);
    // Adds up what all chains still hold. Six have to be broken, so after two of them four must be
    // left.
    int64_t left = 0;
    for (const Json& chain : reply["questProgress"]["state"]["chains"].Items())
      left += chain["count"].Integer();
    const int64_t now = reply["questProgress"]["progress"].Items().back().Integer();
    EXPECT_EQ(left, 6 - now);
    // Progress may only grow in a spin whose first entry has winning lines.
    if (now > broken) EXPECT_FALSE(reply["spins"].Items()[0]["sequences"].Items().empty());
    broken = now;
  }
  // Without a single broken chain the checks above would have passed on nothing.
  EXPECT_GT(broken, 0);
}

// The game lowers the bet by itself once the player can't pay for it.
TEST_F(QuestsTest, WinsGoOnToCountAtTheBetThatIsLeftToThePlayer) {
  Begin(1);
  Road();
  server.Switch("set running.journey.level 3");
  const Json quest = Current();
  ASSERT_EQ(quest["type"], "get_win_in_n_bets_m_times");
  Open(quest);
  // Forces a win and returns the progress after the last spin of the reply. The progress carries
  // over from call to call, so the order of the three checks matters.
  const auto winAt = [&](const Json& bet) {
    server.Switch("next Sherlock win");
    return Ask("slot.spin", quest, {{"bet", bet}})["questProgress"]["progress"].Items().back().Integer();
  };
  EXPECT_EQ(winAt(quest["recommendedBet"]), 1);
  EXPECT_EQ(winAt(1), 1) << "with all their coins they may choose a higher one";
  server.Switch("set money 100");
  // The same bet that didn't count before counts now, since 100 coins allow no higher one: the
  // progress goes from 1 to 2.
  EXPECT_EQ(winAt(1), 2);
}

// Ember and Frost has two halves, and who plays both pays for both.
TEST_F(QuestsTest, AWinCountsAtAllThatTheSpinHasCost) {
  Begin(1);
  Road();
  server.Switch("set running.journey.level 3");
  server.Switch("set level 100");
  server.Switch("set running.journey.quests.3.slot FireAndIce");
  server.Switch("set running.journey.quests.3.recommendedBet 10");
  // A win counts only in a spin that has cost 200 coins. At ten times the bet, one half costs 100,
  // so just both halves together reach it.
  server.Switch(R"(set running.journey.quests.3.state {"betsCount":200})");
  const Json quest = Current();
  Open(quest);
  server.Switch("next FireAndIce win");
  EXPECT_EQ(Spin(quest)["questProgress"]["progress"], Json(Json::Array{1}));
}

// A float would lose one of so many.
TEST(EasierQuestTest, WhatIsDoneStaysDone) {
  const auto questAt = [](int bet) {
    return Json(Json::Object{
        {"type", "get_icon_n_times"}, {"slot", "Starter"}, {"goal", 49}, {"recommendedBet", bet}});
  };
  Json quest = questAt(10);
  // One of 49 is done. In floating point 1 / 49 * 49 comes out a little below 1, and cutting off
  // the fraction would leave 0.
  quest["progress"] = 1;
  Ease(quest, questAt(1));
  EXPECT_EQ(quest["recommendedBet"], 1);
  EXPECT_EQ(quest["progress"], 1);
}

// --- The islands of Cobbleton

struct QuestMapTest : QuestsTest {
  // The base has given a million of experience by now, so it is taken back here for the player to
  // start at level 1.
  QuestMapTest() : QuestsTest(Project::Cobbleton) { server.Switch("set exp 0"); }
  Json Map() { return client.Ask("x_slots.map"); }
  int64_t Level() { return client.Ask("user.profile")["level"].Integer(); }
  Json OpenSlot() { return client.Ask("eventOpenSlot.configuration")["config"]; }
  // One spin will end it. The player's record has it in this list.
  void Shorten(const std::string& list, const Json& quest) {
    // The number of the quest is its key in the list, as in map.quests.50.
    const std::string path = "set " + list + "." + quest["id"].Write();
    server.Switch(path + ".type make_n_spins");
    server.Switch(path + ".goal 1");
  }
};

// At the bet that each quest recommends, from a new player's first coins on.
TEST_F(QuestMapTest, EachIslandIsReachedByOneQuestAndAllKindsAndSlotsComeInTime) {
  constexpr int patience = 100;  // spins; some five minutes
  // Replaces the base's fortune; from here on the player lives on what spins and quests bring.
  server.Switch("set money 1000");
  std::set<std::string> kinds, slotsOfChoice;
  for (int level = 1; level <= 48; ++level) {
    ASSERT_EQ(Level(), level);
    const Json map = Map(), quests = map["quests"];
    std::set<std::string> slots;
    for (const Json& quest : quests.Items()) slots.insert(quest["slot"].Text());
    EXPECT_EQ(slots.size(), quests.Items().size()) << "each in another slot";
    // Every third level from the first has one quest, and the others grow up to three: levels 1 to
    // 4 have one, 5 and 6 two, 7 one again, 8 and 9 three.
    EXPECT_EQ(slots.size(), level % 3 == 1 ? 1u : size_t(std::min(3, (level + 2) / 3))) << level;
    // Takes a kind that wasn't played yet where there is one, and else the first quest, so that
    // the kinds are gathered as early as possible.
    const auto isNew = [&](const Json& quest) { return !kinds.contains(quest["type"].Text()); };
    const auto quest = std::ranges::find_if(quests.Items(), isNew);
    const Json chosen = quest == quests.Items().end() ? quests.Items()[0] : *quest;
    kinds.insert(chosen["type"].Text());
    // Merging moves the names out of the island's own set, so its size has to be checked before.
    // Islands without a choice don't count here.
    if (slots.size() > 1) slotsOfChoice.merge(slots);
    Finish(chosen, patience);
  }
  EXPECT_EQ(kinds.size(), 18u) << "spins at the highest bet are for the rich";
  EXPECT_GE(slotsOfChoice.size(), 12u);
}

TEST_F(QuestMapTest, OnlyAQuestBringsALevelAndItsRewardOnce) {
  const Json quest = Map()["quests"].Items().at(0);
  Open(quest);
  server.Switch("next Starter lose lose lose lose");
  const int64_t before = Money();
  Spin(quest);
  const Json user = Spin(quest)["user"];
  // Two spins are done and one is missing. The third ends the quest and brings level 2.
  EXPECT_EQ(user["nextLevelExp"].Integer() - user["exp"].Integer(), 1) << "the level's bar follows the quest";
  Spin(quest);
  EXPECT_EQ(Money(), before + quest["reward"]["money"].Integer()) << "these spins cost nothing";
  EXPECT_EQ(Level(), 2);
  // The finished quest can still be played, but brings neither a second reward nor a level; nor do
  // the many spins without a quest below.
  EXPECT_EQ(Spin(quest)["questProgress"]["finished"].Truth(), true);
  EXPECT_EQ(Level(), 2);
  for (int i = 0; i < 400; ++i) Spin(Json::Object{{"slot", "Starter"}, {"id", 0}, {"recommendedBet", 1}});
  EXPECT_EQ(Level(), 2);
}

TEST_F(QuestMapTest, WhoeverHasLostTheirCoinsGetsEasierQuests) {
  server.Switch("set level 5");
  server.Switch("set money 1000000");
  const auto goalOf = [&] { return Map()["quests"].Items().at(0)["goal"].Integer(); };
  const int64_t goal = goalOf();
  // The first quest of an island has ten times the level as its number: 50 at level 5, 10 at level
  // 1.
  server.Switch("set map.quests.50.progress " + std::to_string(goal / 2));
  server.Switch("set money 900000");
  // Losing a tenth of the coins isn't enough to change the quest.
  EXPECT_EQ(goalOf(), goal);
  server.Switch("set money 1000");
  EXPECT_LT(goalOf(), goal / 10);
  // The share that was done is kept. Half of a goal of 1000 becomes half of the new one: 40 if
  // that is 80.
  EXPECT_EQ(Map()["quests"].Items().at(0)["progress"].Integer(), goalOf() / 2);
}

TEST_F(QuestMapTest, AQuestSuitsTheBetThatThePlayerHasChosenThere) {
  // The bet is set before the level, so that it is known when the map of level 2 is first asked
  // for.
  server.Switch("set slots.Starter.chosenBet 2");
  server.Switch("set level 2");
  EXPECT_EQ(Map()["quests"].Items().at(0)["recommendedBet"], 2);
}

TEST_F(QuestMapTest, ASlotOpensAtTheBetWithoutWhichNothingCounts) {
  const Json quest = Map()["quests"].Items().at(0);
  const auto lastBet = [&] { return Open(quest)["configuration"]["lastBet"].Integer(); };
  const int64_t recommended = lastBet();
  Ask("slot.spin", quest, {{"bet", 1}, {"choose_bet", true}});
  EXPECT_EQ(lastBet(), 1);
  // For this kind a lower bet would count nothing, so the slot opens at the recommended bet
  // although the player has chosen 1.
  server.Switch("set map.quests.10.type make_n_spins_on_max_bet");
  EXPECT_EQ(lastBet(), recommended);
}

// Its button is grey for all others.
TEST_F(QuestMapTest, AHigherBetIsToldOnceAndOnlyToWhoCanRaiseTheirs) {
  server.Switch("set level 2");
  const Json quest = Map()["quests"].Items().at(0);
  server.Switch("set map.quests.20.type win_n_coins");
  // The goal is out of reach, so that one quest lasts through all the spins below.
  server.Switch("set map.quests.20.goal 1000000000");
  Open(quest);
  // The cases differ by one thing each from the third, the only one that is told: too few coins, a
  // bet of 10 instead of 5, and news that was already given.
  const struct {
    int coins, bet, known;
    bool isTold;
  } spins[] = {{900, 1, 1, false}, {100'000, 10, 1, false}, {100'000, 5, 1, true}, {100'000, 5, 2, false}};
  for (const auto& [coins, bet, known, isTold] : spins) {
    server.Switch("next Starter lose");
    server.Switch("set money " + std::to_string(coins));
    // Set before each spin, so that no case depends on whether the one before has told something.
    server.Switch("set betsToldAt " + std::to_string(known));
    const Json reply = Ask("slot.spin", quest, {{"bet", bet}});
    const auto isNews = [](const Json& news) { return news["type"] == "betUp"; };
    EXPECT_EQ(std::ranges::any_of(reply["notifications"].Items(), isNews), isTold) << coins << " " << bet;
  }
}

// The game itself tells of the level; these wait elsewhere.
TEST_F(QuestMapTest, ALevelBringsAPackOfCardsAndSometimesAnOffer) {
  server.Switch("set level 7");
  const auto packs = [&] { return client.Ask("collection.configuration")["collectionPacks"].Integer(); };
  const int64_t before = packs();
  Finish(Map()["quests"].Items().at(0));
  EXPECT_EQ(packs(), before + 1);
  const Json next = Map()["quests"].Items().at(0);
  // Looking takes the offer away: each call opens the slot and counts the windows that come with
  // it, so the second call finds none.
  const auto offers = [&] { return Open(next)["state"]["extra"]["windows"].Items().size(); };
  EXPECT_EQ(offers(), 1u);
  EXPECT_EQ(offers(), 0u) << "once";
}

TEST_F(QuestMapTest, ASlotThatIsOpenToAllIsPlayedByItsOwnQuestsAndBringsNoLevel) {
  server.Switch("set events.openSlot 3600");
  Shorten("openQuests", OpenSlot()["quest"]);
  // Asked again, because the first answer was given before the quest was shortened.
  const Json first = OpenSlot()["quest"];
  server.Switch("next " + first["slot"].Text() + " lose");
  const int64_t before = Money();
  Finish(first);
  // The quest takes one losing spin at ten times the bet, so the reward less that price is all
  // that changes.
  EXPECT_EQ(Money(), before + first["reward"]["money"].Integer() - 10 * first["recommendedBet"].Integer());
  EXPECT_EQ(Level(), 1);
  const Json second = OpenSlot()["quest"];
  EXPECT_EQ(second["slot"], first["slot"]);
  EXPECT_NE(second["id"], first["id"]);
  // Asking once more must not move on to yet another quest.
  EXPECT_EQ(OpenSlot()["quest"], second);

  // Whoever has begun may go on after the end.
  server.Switch("set events.openSlot 0");
  EXPECT_TRUE(OpenSlot().IsNull());
  Finish(second);
  EXPECT_TRUE(Open(second).IsNull()) << "its slot is closed again";
}

// The others are as short and follow each other all day. What is left of one run isn't offered in the next.
TEST_F(QuestMapTest, OnlyTheFirstQuestOfASlotThatIsOpenToAllPaysWell) {
  server.Switch("set level 20");
  // The second run begins after the first has left an unfinished, poorly paid quest behind. The
  // high reward must be offered again all the same.
  for (const char* const seconds : {"3600", "7200"}) {
    server.Switch(std::string("set events.openSlot ") + seconds);
    OpenSlot();
    server.Switch("set running.openSlot.slotId Classic");
    const Json first = OpenSlot();
    EXPECT_EQ(first["rewardCoins"], 5 * UsualBetAt(20));
    Shorten("openQuests", first["quest"]);
    Finish(first["quest"]);
    EXPECT_EQ(OpenSlot()["rewardCoins"], UsualBetAt(20));
    EXPECT_EQ(OpenSlot()["rewardUpgrades"], first["rewardUpgrades"]);
  }
}

// Any kind in any slot, but only for them.
TEST_F(QuestMapTest, TestersChooseTheirQuest) {
  EXPECT_EQ(client.CodeOf("x_slots.debug.quests", Json::Object{{"slot", "Aqua"}}), 411);
  // The fixture's own server has no testers, so a second one is needed, with a player of its own.
  Server forTesters{{.seed = 1, .project = Project::Cobbleton, .hasTesters = true}};
  TestClient tester(forTesters.Url());
  tester.Enter();
  const Json trials = tester.Ask("x_slots.debug.quests", Json::Object{{"slot", "Aqua"}})["quests"];
  ASSERT_EQ(trials.Items().size(), 19u);
  const Json quest = trials.Items().back()["quest"];
  tester.Ask("x_slots.debug.set", Json::Object{{"quest_id", quest["id"]}, {"replace", true}});
  // The level changes after the choice, and the chosen quest must still be found by its number and
  // be unchanged.
  forTesters.Switch("set level 4");
  EXPECT_EQ(
      tester.Ask("x_slots.configuration", Json::Object{{"slot", "Aqua"}, {"quest_id", quest["id"]}})["quest"],
      quest);
}

TEST_F(QuestMapTest, OneQuestOfAnIslandPays) {
  server.Switch("set level 5");
  const Json quests = Map()["quests"];
  ASSERT_GT(quests.Items().size(), 1u);
  for (const Json& quest : quests.Items()) {
    // Every quest of the island can now be ended by one spin, and as that spin loses, only a
    // reward can raise the money.
    Shorten("map.quests", quest);
    server.Switch("next " + quest["slot"].Text() + " lose");
    Open(quest);
    const int64_t before = Money();
    Spin(quest);
    EXPECT_EQ(Money() > before, quest == quests.Items().front());
    // The first quest brings level 6. The second is played after it, from the list read before,
    // and must not bring another level.
    EXPECT_EQ(Level(), 6);
  }
}

TEST_F(QuestMapTest, AHardQuestCanBeDoneAtTheBetThatIsLeftToThePlayer) {
  server.Switch("set level 9");
  const Json quest = Map()["quests"].Items().at(0);
  ASSERT_EQ(quest["type"], "win_n_coins_for_m_spins");
  Open(quest);
  server.Switch("set money 1000");
  const Json reply = Ask("slot.spin", quest, {{"bet", 1}});
  // The goal has to shrink at least as much as the bet: one of 5000 at a bet of 10 may be 500 at
  // most at a bet of 1.
  EXPECT_LE(reply["questProgress"]["goal"].Integer() * quest["recommendedBet"].Integer(),
            quest["goal"].Integer());
}

TEST_F(QuestMapTest, AHardQuestBeginsAnewWithoutSpins) {
  server.Switch("set level 9");
  const Json quest = Map()["quests"].Items().at(0);
  const std::string path = "set map.quests." + quest["id"].Write();
  // One spin is left and the goal can't be reached, so the losing spin below must end in failure.
  server.Switch(path + ".state.spinsLeft 1");
  server.Switch(path + ".goal 1000000000");
  server.Switch("next " + quest["slot"].Text() + " lose");
  Open(quest);
  const Json reply = Spin(quest);
  EXPECT_EQ(reply["questProgress"]["state"]["spinsLeft"].Integer(), 0);
  ASSERT_TRUE(HasFailed(reply));
  // The reply's own progress still shows the failed quest with 0 spins. The last notification
  // already carries the one that has begun anew, without another visit.
  const Json begun = reply["notifications"].Items().back()["questProgress"];
  EXPECT_EQ(begun["state"]["spinsLeft"], begun["state"]["spinsLimit"]);
  EXPECT_EQ(Map()["quests"].Items().at(0)["progress"].Integer(), 0);
}

}  // namespace
}  // namespace backend
