/*
 * Checks how UserServices reacts when replies, changes in the game and account data cross each
 * other. The fixture writes each profile event with its coins into a text, so a single comparison
 * shows which events came and in what order. The test connection keeps the calls, and each test
 * answers them when it likes; the test world moves time on and collects errors. Two further tests
 * cover the stop watch and the choice of the next slot.
 */
#include <gtest/gtest.h>

#include "StopWatchMimic.h"
#include "UserServices.h"
#include "app/connection/TestConnection.h"
#include "engine/TestWorld.h"
#include "framework/analytics/AnalyticsServices.h"

namespace app {
namespace {

using framework::JsonObject;

// Only the id matters here; "0" stands for one that isn't known yet.
struct TestAppsFlyer : framework::IAppsFlyer {
  void SetIsDebug(bool) override {}
  void Init(const std::string&) override {}
  void Start() override {}
  void UpdateServerUninstallToken(const std::string&) override {}
  void SendEvent(const std::string&, const std::map<std::string, std::string>&) override {}
  std::string Id() override { return id; }
  std::string id = "0";
};

struct UserServicesTest : testing::Test {
  UserServicesTest() {
    // An event leaves its name, the coins and a space, as in "data900 ".
    const auto note = [this](const std::string& name) {
      return [=, this](const SlotUserProfile& profile) { log += name + std::to_string(profile.money) + " "; };
    };
    connections += services.OnUserInitialized.Connect(note("initialized"));
    connections += services.OnUserDataChanged.Connect(note("data"));
    connections += services.OnUserChanged.Connect(note("changed"));
    connections += services.OnUserProfile.Connect(note("profile"));
  }
  // Only id and coins differ between replies. The level is the same in all of them, so the slots
  // service, which is null in this fixture, isn't asked to clear its data.
  static JsonObject ReplyOf(int id, int money) {
    return {{"id", id},
            {"money", money},
            {"lastActivityAt", "2026-01-31T12:00:00.0000000Z"},
            {"xExp", framework::JsonArray()}};
  }
  static UserServices::Profile ProfileOf(int id, int money) {
    return std::make_shared<SlotUserProfile>(ReplyOf(id, money).ToObject<SlotUserProfile>());
  }
  // Reading empties the log, so each check sees only what came since the last one.
  std::string TakeLog() { return std::exchange(log, ""); }

  // The members go in reverse order: the connections end before the log and the services that
  // their callbacks use.
  engine::TestWorld world;
  TestConnection connection;
  ClientInfo client{ClientInfo::Keys(), framework::Version{1, 2}, nullptr};
  UserServices services{&connection, &client, nullptr};
  std::string log;
  engine::Connections connections;
};

TEST_F(UserServicesTest, EachProfileIsAnnouncedAsWhatItIs) {
  // Without a profile, coins are dropped and nobody is told.
  services.IncreaseMoney(5);
  EXPECT_EQ(TakeLog(), "");
  services.UpdateUserData(ProfileOf(1, 1000));
  EXPECT_EQ(TakeLog(), "initialized1000 profile1000 ");
  services.DecreaseMoney(100);
  EXPECT_EQ(TakeLog(), "data900 ");
  services.UpdateUserData(ProfileOf(1, 950));
  EXPECT_EQ(TakeLog(), "data950 profile950 ");
  services.UpdateUserData(ProfileOf(2, 7));
  EXPECT_EQ(TakeLog(), "changed7 profile7 ");

  services.RequestUserData([this] { log += "done"; });
  // The date can't be read, so neither the events nor "done" may come.
  connection.Answer(R"({"id":2,"money":8,"lastActivityAt":"nonsense","xExp":[]})");
  EXPECT_EQ(TakeLog(), "") << "a profile that can't be read changes nothing";
  EXPECT_FALSE(world.TakeErrors().empty());
}

TEST_F(UserServicesTest, ALateReplyTakesNothingBack) {
  services.UpdateUserData(ProfileOf(1, 1000));
  // Each of these raises the version after the question was sent, by way of a different method.
  const std::function<void()> news[] = {[this] { services.DecreaseMoney(100); },
                                        [this] { services.IncreaseMoney(100); },
                                        [this] { services.UpdateUserData(ProfileOf(1, 900)); }};
  for (const auto& happen : news) {
    services.RequestUserData([this] { log += "done"; });
    happen();
    TakeLog();
    // This answers the question from before the change: it is dropped, and the service asks again
    // without calling "done".
    connection.Answer(ReplyOf(1, 1000).ToString());
    EXPECT_EQ(TakeLog(), "");
    connection.Answer(ReplyOf(1, 920).ToString());
    EXPECT_EQ(TakeLog(), "data920 profile920 done");
  }

  services.RefreshUserData();
  // The second call starts no new loop but makes the answer to the first question too old.
  services.RefreshUserData();
  connection.Answer(ReplyOf(1, 920).ToString());
  world.Step(0.1);
  EXPECT_EQ(TakeLog(), "") << "it was sent before the second question";
  // A failed answer must not end the loop: it reports the error and asks again within the time
  // that passes next.
  connection.Answer("no network");
  world.Pass(2.2);
  EXPECT_NE(world.TakeErrors(), "");
  connection.Answer(ReplyOf(1, 930).ToString());
  world.Step(0.1);
  EXPECT_EQ(TakeLog(), "data930 profile930 ");
}

TEST_F(UserServicesTest, ALaterQuestionAnswersForTheEarlierOne) {
  services.UpdateUserData(ProfileOf(1, 1000));
  services.RequestUserData([this] { log += "done"; });
  // The call is copied, because the refresh adds another and the first is to be answered after it.
  const auto earlier = connection.calls.back();
  services.RefreshUserData();
  TakeLog();
  const size_t asked = connection.calls.size();
  engine::Fire(earlier.onRequest, ReplyOf(1, 1000));
  world.Step(0.1);
  EXPECT_EQ(TakeLog(), "");
  // The late reply waits for the running refresh and doesn't send a question of its own.
  EXPECT_EQ(connection.calls.size(), asked);
  connection.Answer(ReplyOf(1, 920).ToString());
  world.Step(0.1);
  // One answer serves both: the refresh takes over the profile, then the waiting request tells
  // that it is done.
  EXPECT_EQ(TakeLog(), "data920 profile920 done");
}

TEST_F(UserServicesTest, CoinsThatArriveAreShownOnce) {
  services.UpdateUserData(ProfileOf(1, 1000));
  // No profile comes between expecting and arriving, so 1000 and 300 make 1300.
  services.ExpectMoney(300)();
  EXPECT_EQ(services.Money(), 1300);

  const std::function<void()> arrive = services.ExpectMoney(300);
  // The server's 1600 include the 300 already; adding them on arrival would show 1900.
  services.UpdateUserData(ProfileOf(1, 1600));
  arrive();
  EXPECT_EQ(services.Money(), 1600);

  // The first profile lacks the 300 coins and the second has them. The game can't tell which, so
  // it shows what it was told until the server's 1900 arrive.
  for (const int told : {1600, 1900}) {  // by a profile that overtakes the answer
    connection.isChanging = true;
    services.UpdateUserData(ProfileOf(1, told));
    connection.isChanging = false;
    services.ExpectMoney(300)();
    EXPECT_EQ(services.Money(), told);
    connection.Answer(ReplyOf(1, 1900).ToString());
    world.Step(0.1);
    EXPECT_EQ(services.Money(), 1900);
  }
}

TEST_F(UserServicesTest, AWinIsntAddedToAProfileThatHasIt) {
  services.UpdateUserData(ProfileOf(1, 1000));
  // Noting the spin also marks the profile to which the win may be added.
  services.NoteSpin();
  services.ReceiveWin(300);
  EXPECT_EQ(services.Money(), 1300);
  services.UpdateUserData(ProfileOf(1, 1800));
  // The 1800 are 1300 and the win of 500. The marked profile has been replaced, so the server is
  // asked and nothing is added.
  services.ReceiveWin(500);
  EXPECT_EQ(services.Money(), 1800);
}

TEST_F(UserServicesTest, WhatReelsWillWinIsntToldBeforeTheyHaveStopped) {
  services.UpdateUserData(ProfileOf(1, 1000));
  const std::function<void()> questions[] = {[this] { services.RequestUserData(); },
                                             [this] { services.RefreshUserData(); }};
  for (const auto& ask : questions) {
    // The hold stands for reels that turn: the answer comes meanwhile but must stay unseen.
    std::shared_ptr<void> spin = services.HoldProfiles();
    TakeLog();
    ask();
    connection.Answer(ReplyOf(1, 1500).ToString());
    world.Step(0.1);
    EXPECT_EQ(TakeLog(), "");
    // Dropping the last holder lets the waiting profile through at the next step.
    spin = nullptr;
    world.Step(0.1);
    EXPECT_EQ(TakeLog(), "data1500 profile1500 ");
  }
}

TEST_F(UserServicesTest, WhereThePlayerCameFromIsToldOnce) {
  const auto appsFlyer = std::make_shared<TestAppsFlyer>();
  framework::AnalyticsServices::Current().appsFlyer = appsFlyer;
  services.UpdateUserData(ProfileOf(1, 0));
  world.Pass(1);
  // A profile is there, but the id is still "0", so nothing is sent.
  EXPECT_TRUE(connection.calls.empty());
  appsFlyer->id = "a1";
  world.Pass(1);
  // Exactly one call is expected once the id is known.
  ASSERT_EQ(connection.calls.size(), 1u);
  EXPECT_EQ(connection.calls[0].command, "user.setData");
  EXPECT_EQ(connection.calls[0].args, (JsonObject{{"appsflyer_id", "a1"}}));
}

TEST_F(UserServicesTest, StopWatchesRunOnInTheBackground) {
  StopWatchMimic watch = StopWatchMimic::StartNew();
  world.Skip(3600);
  EXPECT_EQ(watch.ElapsedMilliseconds(), 3'600'000);
  watch.Stop();
  // After stopping, the elapsed time reads zero while the ticks below count on: 3601 seconds of
  // ten million ticks each.
  EXPECT_EQ(watch.Elapsed(), 0);
  world.Skip(1);
  EXPECT_EQ(watch.ElapsedTicks(), 36'010'000'000);
}

TEST(UserSlotsTest, TheNextSlotIsTheLowestAboveTheLevel) {
  AvailableSlotsData data;
  // The levels are out of order on purpose, and two slots share level 2.
  for (const auto& [name, level] : {std::pair("a", 1), {"b", 4}, {"c", 2}, {"d", 2}}) {
    data.slots.emplace_back().name = name;
    data.slots.back().level = level;
  }
  const UserSlots slots(data);
  // Above level 1 the lowest is 2, and of the two slots there the first in the list wins.
  EXPECT_EQ(slots.GetFirstUpperLevelSlot(1)->name, "c");
  EXPECT_EQ(slots.GetFirstUpperLevelSlot(4), nullptr);
  // For a name that isn't in the list, the given number comes back.
  EXPECT_EQ(slots.GetSlotPosition("unknown", 7), 7);
}

}  // namespace
}  // namespace app
