/*
 * Tests the daily tasks of Cobbleton from the client's side: what earns the reward, what becomes
 * of it when the day changes, and how actions are counted. Progress is mostly set through the
 * server's switches, and the client's time moves the day.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

struct DailyChallengeTest : testing::Test {
  Server server{{.seed = 1, .project = Project::Cobbleton}};
  TestClient client{server.Url()};

  DailyChallengeTest() {
    client.CreateUser();
    client.StartSession();
  }
  Json Describe() { return client.Ask("x_slots.dailyMission.configuration"); }
  Json Claim() { return client.Ask("x_slots.dailyMission.claim"); }
  // The number is the task's id, counted from 1. The day must have begun by an earlier request, or
  // the next one would replace the tasks and lose this progress.
  void Finish(int task) {
    server.Switch("set dailyChallenge.tasks." + std::to_string(task) + ".progress 1000000");
  }
};

TEST_F(DailyChallengeTest, FiveTasksBringTheRewardOnceADay) {
  EXPECT_EQ(Describe()["missions"].Items().size(), 6u);
  for (int task = 1; task <= 4; ++task) Finish(task);
  EXPECT_TRUE(Claim().IsNull()) << "four aren't enough";
  // Leaves task 5 undone, to show that any five will do.
  Finish(6);
  const int64_t before = client.Ask("user.profile")["money"].Integer();
  const Json reward = Claim()["reward"];
  EXPECT_TRUE(reward["claimed"].Truth());
  EXPECT_TRUE(Claim().IsNull());
  EXPECT_EQ(client.Ask("user.profile")["money"].Integer(), before + reward["coins"].Integer());
  EXPECT_EQ(client.Ask("x_slots.fortuneWheel.configuration")["upgradesLeft"], reward["fortuneWheelUpgrades"]);

  client.time = "2030-01-01T12:00:00.0000000+00:00";
  // The first request of the new day fixes the coins, at five usual bets of level 30. Level 31
  // then comes too late to change them.
  server.Switch("set level 30");
  EXPECT_FALSE(Describe()["reward"]["claimed"].Truth());
  EXPECT_TRUE(Claim().IsNull()) << "a new day has new tasks";
  server.Switch("set level 31");
  EXPECT_EQ(Describe()["reward"]["coins"], 7'500) << "by the level with which the day began";
}

// Who saw it before midnight may take it then; to all others it comes as a gift.
TEST_F(DailyChallengeTest, WhatWasEarnedIsNotLostAtMidnight) {
  const auto money = [&] { return client.Ask("user.profile")["money"].Integer(); };
  for (const bool comesInTime : {true, false}) {
    const int64_t coins = Describe()["reward"]["coins"].Integer();
    for (int task = 1; task <= 5; ++task) Finish(task);
    const int64_t before = money();
    client.time = comesInTime ? "2026-05-02T00:00:30Z" : "2026-05-03T00:00:30Z";
    // The claim pays for the day before, but its answer already describes the new day, whose
    // reward isn't claimed yet.
    if (comesInTime) EXPECT_FALSE(Claim()["reward"]["claimed"].Truth());
    EXPECT_EQ(money() - before, comesInTime ? coins : 0);
    // This request turns a reward left from the day before into a gift. In the first round it was
    // claimed, so nothing is left to give.
    const Json gift = client.Ask("adminBonus.configuration")["adminBonus"];
    EXPECT_EQ(gift["money"].Integer(), comesInTime ? 0 : coins);
    EXPECT_EQ(gift["fwUpgrades"].Integer(), comesInTime ? 0 : 1);
    EXPECT_TRUE(Claim().IsNull());
  }
}

TEST_F(DailyChallengeTest, ATurnOfTheWheelAndSpinsAreCounted) {
  Describe();
  const auto progressOf = [&](size_t task) {
    return Describe()["missions"].Items().at(task - 1)["progress"].Integer();
  };
  client.Ask("x_slots.fortuneWheel.spin", Json::Object{{"type", "free"}});
  EXPECT_EQ(progressOf(4), 1);

  // One short of the goal of 20, so the first spin finishes the task. Both spins lose, which keeps
  // the tasks for wins out of the news.
  server.Switch("set dailyChallenge.tasks.1.progress 19");
  server.Switch("next Starter lose lose");
  client.slotToken = client.Ask("x_slots.configuration", Json::Object{{"slot", "Starter"}})["token"].Text();
  const auto spin = [&] { return client.Ask("x_slots.spin", client.SpinOf(1))["notifications"]; };
  const auto told = [&] {
    for (const Json& news : spin().Items())
      if (news["type"] == "xDailyMissionCompleted") return news["quests"].Integers();
    return std::vector<int>();
  };
  EXPECT_EQ(told(), std::vector{1});
  // A finished task is passed over when counting, so it isn't told again.
  EXPECT_EQ(told(), std::vector<int>()) << "once";
}

}  // namespace
}  // namespace backend
