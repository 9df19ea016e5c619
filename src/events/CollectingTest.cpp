/*
 * Checks the commands for achievements, the mini slot of the missions and card collections.
 * CollectingTest runs them against a server started by the test, while a test client in the same
 * session plays, earns and asks for the raw answers to compare with. CollectingRepliesTest hands
 * the commands written replies instead, to reach odd and broken ones. Results come through
 * callbacks: Get and Keep hold what arrived, and OnError stores the text of a failure in error.
 */
#include <gtest/gtest.h>

#include "app/connection/CommandsTest.h"
#include "app/connection/ServerConnection.h"
#include "backend/Server.h"
#include "backend/TestClient.h"
#include "engine/TestWorld.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "events/achievements/AchievementsCommands.h"
#include "events/collections/CollectionCommands.h"
#include "events/mini_slot/MiniSlotGameCommands.h"
#include "framework/backend/BackendProviderEngine.h"
#include "framework/backend/NetworkService.h"
#include "framework/values/Errors.h"

namespace events {

using namespace app;
using namespace achievements;
using namespace collections;
using namespace mini_slot;

namespace {

// A player who collects rewards from the server.
struct CollectingTest : testing::Test {
  engine::TestWorld world;
  // Members are made from top to bottom, and the client needs the address of the server, so the
  // server has to stand before it.
  backend::Server server{{.seed = 1, .slots = "content/slots/Starter.json"}};
  backend::TestClient client{server.Url()};  // plays the large slots
  ServerConnection connection;
  std::string error;

  CollectingTest() {
    engine::Http::UseGameTime(true);
    world.assets.Mount("", engine::OpenFolder("content"));
    framework::NetworkService::Init(framework::BackendProviderEngine(), server.Url(), 15000);
    world.SetUtc(1'777'629'600);  // as the client's clock
    client.Enter();
    // The commands take over the session that Enter has given the client. Both act for one player,
    // so Money shows what a command has earned.
    connection.SetupSessionIdentifier(client.session);
  }

  void Spin() {
    // A reply with choices is followed by a pick in each of the rows 0 to 2, so that no bonus game
    // is left open for the next spin.
    const bool hasBonusGame = !client.Spin()["choices"].Members().empty();
    for (int row = 0; hasBonusGame && row < 3; ++row) client.Pick(row);
  }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
  CommandReply::OnError OnError() {
    return [this](const std::string& text) { error = text; };
  }
  // What a command's success callback gets; none when it failed.
  template <class Record>
  Record Get(const std::function<void(std::function<void(Record)>)>& ask) {
    Record record{};
    ask([&](const Record& given) { record = given; });
    // The reply needs time to arrive. The callback writes to the local record, so it has to come
    // before this returns.
    world.Pass(0.5);
    return record;
  }
};

TEST_F(CollectingTest, AchievementsRaiseTheCoinsOfTheHour) {
  GetAchievementsConfigurationCommand get(connection);
  AchievementClaimCommand claim(connection);
  const auto achievements = [&] {
    return Get<std::shared_ptr<IAchievementsConfiguration>>(
        [&](auto onSuccess) { get.GetAchievementsConfiguration(onSuccess, OnError()); });
  };
  const auto take = [&](int id) {
    return Get<std::shared_ptr<IClaimAchievementResult>>(
        [&](auto onSuccess) { claim.ClaimAchievement(id, onSuccess, OnError()); });
  };
  ASSERT_EQ(achievements()->GetAllAchievementsCount(), 3);
  // Nothing has been spun yet, so the claim is refused: the success callback doesn't run, and the
  // server's reason lands in error.
  EXPECT_EQ(take(1), nullptr);
  EXPECT_TRUE(error.contains("Achievement has no reward")) << error;
  EXPECT_EQ(achievements()->GetAchievementById(1)->description, std::vector<std::string>{"Spin 50 times"});

  // Money enough for the many spins below, which go far beyond the 50 that the first achievement
  // asks for.
  server.Switch("set money 1000000");
  for (int i = 0; i < 260; ++i) Spin();
  // Read after the spins, so that what is gained from here on comes from the claims alone.
  const int64_t money = Money();
  // The configuration is fetched anew for each round, as the claims of the last one have changed
  // what is ready.
  while (achievements()->HasReadyAchievement())
    for (const auto& achievement : achievements()->GetAchievementsForSlot(""))
      if (achievement.IsReady()) EXPECT_TRUE(take(achievement.id));
  EXPECT_GT(Money(), money);
  const auto after = achievements();
  EXPECT_GE(after->GetAllAchievementsProgress(), 3);
  EXPECT_GT(after->hourlyBonus.currentHourlyBonus, 500);
  // The client asks the server directly, which shows that the command has read the same number of
  // coins.
  EXPECT_EQ(client.Ask("hourlyBonus.configuration")["coins"], after->hourlyBonus.currentHourlyBonus);
}

TEST_F(CollectingTest, TheMiniSlotPaysForTheMissionsOfTheDay) {
  const auto configuration = [&] { return client.Ask("mission.configuration"); };
  MiniSlotGameCommands miniSlot(connection, [] { return std::make_shared<SlotUserProfile>(); }, 3);
  const auto spin = [&] {
    return Get<std::shared_ptr<ISlotSpinResponse>>(
        [&](auto onSuccess) { miniSlot.SlotMakeSpin({}, onSuccess, OnError()); });
  };
  EXPECT_TRUE(configuration()["missions"].IsNull()) << "They come with the third level";
  server.Switch("set level 3");
  ASSERT_EQ(configuration()["missions"].Items().size(), 3u);
  // The missions exist now but aren't finished, so the server refuses the mini slot.
  EXPECT_EQ(spin(), nullptr);
  EXPECT_TRUE(error.contains("Missions are not finished")) << error;

  while (!configuration()["isFinished"].Truth()) Spin();
  // Taken when the last spin is over. Only the claimed rewards are added to it, so the sum must
  // match exactly.
  int64_t money = Money();
  for (const backend::Json& mission : configuration()["missions"].Items()) {
    client.Ask("mission.claim", backend::Json::Object{{"id", mission["id"]}});
    money += mission["rewardInCoins"].Integer();
  }
  EXPECT_EQ(configuration()["rewardInCoins"], 360);
  EXPECT_EQ(Money(), money);

  const auto reply = spin();
  ASSERT_TRUE(reply);
  const auto& result = dynamic_cast<const MiniSlotSpin&>(*reply->spins.at(0));
  std::map<ERewardTypes, int64_t> rewards;
  // The state of a reel is the kind of its reward and the value is the amount. Three reels show
  // just two kinds here, so one comes twice and its amounts have to be added up.
  for (int reel = 0; reel < 3; ++reel)
    rewards[ERewardTypes(result.GetReelWindowState(reel)[0])] += result.GetReelWindowValues(reel)[0];
  EXPECT_EQ(rewards, (std::map<ERewardTypes, int64_t>{{ERewardTypes::coins, 360}, {ERewardTypes::cards, 2}}));
  // The coins of the mini slot, 360 as the configuration promised, go to the player's money; the 2
  // cards don't change it.
  EXPECT_EQ(Money(), money + 360);
  // One spin a day: the second is refused, and the missions stay claimed.
  EXPECT_EQ(spin(), nullptr);
  EXPECT_TRUE(configuration()["isClaimed"].Truth());

  // The clocks of the client and the world both go on by a day, so that they still agree when the
  // new missions come.
  client.time = "2026-05-02T12:00:00.0000000+02:00";
  world.SetUtc(world.Now().utc + 24 * 3600);
  EXPECT_FALSE(configuration()["isClaimed"].Truth());
}

TEST_F(CollectingTest, CardsOfPacksCompleteCollections) {
  GetCollectionConfigurationCommand get(connection);
  const CollectionCodes codes{{"ships"}};
  const auto configuration = [&] {
    return Get<std::shared_ptr<const CollectionConfiguration>>(
        [&](auto onSuccess) { get.GetConfiguration(onSuccess, OnError(), codes); });
  };
  const auto claim = [&] {
    return Get<std::shared_ptr<const CollectionClaimResult>>(
        [&](auto onSuccess) { CollectionClaimCommand(connection).Claim(onSuccess, OnError(), "ships"); });
  };
  server.Switch("set collectionPacks 21");
  ASSERT_EQ(configuration()->packsToUnlock, 21);
  // The collection isn't complete yet, so there is nothing to claim.
  EXPECT_EQ(claim(), nullptr);

  const auto one = Get<std::shared_ptr<const CollectionUnpackResult>>(
      [&](auto onSuccess) { CollectionUnpackCommand(connection).Unpack(onSuccess, OnError(), codes); });
  EXPECT_EQ(one->entries.size(), 3u);
  EXPECT_EQ(configuration()->packsToUnlock, 20) << "the old reply is forgotten";
  const int64_t money = Money();
  const auto all = Get<std::shared_ptr<const CollectionUnpackResult>>(
      [&](auto onSuccess) { CollectionUnpackAllCommand(connection).UnpackAll(onSuccess, OnError(), codes); });
  // Over both calls six cards are new, each counted once; the others that the 21 packs bring are
  // duplicates.
  EXPECT_EQ(one->newEntries.size() + all->newEntries.size(), 6u);
  // A duplicate pays 5 coins, so ten of them would add 50. The money was read after the first
  // pack, so only the duplicates of the second call count.
  EXPECT_EQ(Money(), money + 5 * int64_t(all->duplicateEntries.size()));

  ASSERT_TRUE(configuration()->GetCollection("ships")->isCollected);
  EXPECT_EQ(claim()->coins, 10'000);
  EXPECT_TRUE(configuration()->GetCollection("ships")->isClaimed);
  // An unknown code gives no collection and leaves a line among the errors of the world, which the
  // next check takes.
  EXPECT_EQ(configuration()->GetCollection("gems"), nullptr);
  EXPECT_EQ(world.TakeErrors(), "Try get wrong collection code gems\n");
}

// What the server of this machine never says.
struct CollectingRepliesTest : CommandsTest {};

TEST_F(CollectingRepliesTest, AchievementsAreCountedBySlot) {
  std::shared_ptr<IAchievementsConfiguration> config;
  GetAchievementsConfigurationCommand(connection).GetAchievementsConfiguration(Keep(config), OnError());
  connection.Answer(R"({"unclaimed": 7, "hourlyBonus": {"stars": {}}, "achievements": [
      {"id": 1, "slot": "a", "description": "Win|big||now", "level": 2, "isFinished": true, "isClaimed": true},
      {"id": 2, "slot": "b", "description": "", "level": 1},
      {"id": 3, "slot": "a", "description": "", "level": 3, "isFinished": true},
      {"id": 4, "slot": "a", "description": "", "level": 1}]})");
  ASSERT_TRUE(config) << error;
  // Slots are listed once each, though three of the four achievements belong to a.
  EXPECT_EQ(config->GetSlotsWithAchievements(), (std::vector<std::string>{"a", "b"}));
  // The text is split at the bars and the empty part between two of them is dropped.
  EXPECT_EQ(config->GetAchievementById(1)->description, (std::vector<std::string>{"Win", "big", "now"}));
  // Achievement 2 is last although the reply ends with 4, so the list doesn't keep the order of
  // the reply.
  EXPECT_EQ(config->GetAchievementsForSlot("").back().id, 2);
  // These two counts measure different things: slot a has two finished achievements, 1 and 3, yet
  // 4 is expected for it, while the count over all slots is 2.
  EXPECT_EQ(config->GetReadyAchievementsCountForSlot("a"), 4);
  EXPECT_EQ(config->GetReadyAchievementsCount(), 2);
  EXPECT_EQ(config->GetAllAchievementsProgress(), 4);
  EXPECT_EQ(config->GetAchievementsCountToClaimInSlot("a"), 1);
  // This is the reply's own "unclaimed". The list has just one that is finished and not claimed,
  // number 3, which is what the count for slot a gives.
  EXPECT_EQ(config->GetAchievementsCountToClaim(), 7);
  EXPECT_FALSE(config->HasReadyAchievementInSlot("b"));
  // A slot without achievements is an error here, not a count of 0.
  EXPECT_THROW(config->GetReadyAchievementsCountForSlot("c"), framework::ArgumentError);
}

TEST_F(CollectingRepliesTest, ALaterCollectionOfTheSameCodeReplacesTheEarlier) {
  std::shared_ptr<const CollectionConfiguration> config;
  GetCollectionConfigurationCommand(connection).GetConfiguration(Keep(config), OnError(), {});
  // Without codes the argument is still sent, as null.
  EXPECT_EQ(connection.calls.back().args.ToString(), R"({"collections":null})");
  connection.Answer(R"({"collections": [{"code": "a", "cards": []}, {"code": "b", "cards": []},
      {"code": "a", "cards": [{"code": "x"}], "starts": "2026-05-01T12:00:00"}]})");
  ASSERT_TRUE(config) << error;
  // The later a takes the place of the earlier one, so it stays in front of b and brings its card
  // along.
  EXPECT_EQ(config->collections.front().GetCards().size(), 1u);
  // The b has no start in the reply, and its time has to come out earlier than a given one.
  EXPECT_GT(config->collections.front().starts.time, config->collections.back().starts.time);
}

TEST_F(CollectingRepliesTest, TheMiniSlotStopsOnRewards) {
  MiniSlotGameCommands miniSlot(connection, [] { return std::make_shared<SlotUserProfile>(); }, 3);
  std::shared_ptr<SlotConfigurationResult> rules;
  miniSlot.GetSlotConfiguration(
      "", nullptr, true, [&](bool, const auto& given) { rules = given; }, OnError());
  // No reply has been handed over, so the command makes these rules by itself.
  EXPECT_EQ(rules->state->visibleState, (std::vector<std::vector<int>>{{0}, {0}, {2}}));
  EXPECT_EQ(rules->configuration->AvailableBets(), std::vector{1});
  const auto strip = rules->configuration->reels->GetReel(2)->GetItems(0, 100);
  // The strip holds nothing but 0 and 2, which are coins and cards in the replies below; 1, the
  // exp, can come from a reply all the same.
  EXPECT_EQ(std::ranges::count(strip, 0) + std::ranges::count(strip, 2), 100);

  MiniSlotGameCommands(connection, nullptr, 3, {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11})
      .GetSlotConfiguration("", nullptr, true, [&](bool, const auto& given) { rules = given; }, OnError());
  // Both windows fit the kind at reel * count / 3: twelve kinds give 0, 4 and 8, while the two
  // kinds 0 and 2 give 0, 0 and 2 above. The next check shows that the first reel still has all
  // kinds up to 11.
  EXPECT_EQ(rules->state->visibleState, (std::vector<std::vector<int>>{{0}, {4}, {8}}));
  EXPECT_EQ(std::ranges::max(rules->configuration->reels->GetReel(0)->GetItems(0, 100)), 11);

  const auto spin = [&](std::string_view reply) {
    std::shared_ptr<ISlotSpinResponse> response;
    error.clear();
    miniSlot.SlotMakeSpin({}, Keep(response), OnError());
    connection.Answer(reply);
    // A failed spin gives no reels at all, which differs from the three empty reels of a reply
    // without rewards.
    return response ? response->spins.at(0)->visibleState : std::vector<std::vector<int>>();
  };
  // Each reward stops one reel, in the order of the reply, and the capital letter of "Coins"
  // doesn't matter.
  EXPECT_EQ(spin(R"({"rewards": [{"type": "Coins"}, {"type": "exp"}, {"type": "cards"}]})"),
            (std::vector<std::vector<int>>{{0}, {1}, {2}}));
  EXPECT_EQ(spin("{}"), std::vector<std::vector<int>>(3));
  EXPECT_EQ(error + world.TakeErrors(), "");
  // An unknown kind, one reward for three reels and a reply that isn't JSON must each fail. The
  // exp itself isn't the trouble, as it was accepted above.
  for (const auto reply :
       {R"({"rewards": [{"type": "cake"}]})", R"({"rewards": [{"type": "exp"}]})", "offline"}) {
    EXPECT_TRUE(spin(reply).empty());
    EXPECT_NE(error, "") << reply;
  }
  EXPECT_TRUE(world.TakeErrors().starts_with("Undefined type cake\n"));
}

TEST_F(CollectingRepliesTest, WhatCantBeReadFails) {
  const auto ignore = [](const auto&) {};
  // Each reply is well formed but lacks one field that its command needs, and the error has to
  // name that field.
  const struct {
    std::function<void()> ask;
    const char* reply;
    const char* missing;
  } cases[] = {
      {[&] {
         GetAchievementsConfigurationCommand(connection).GetAchievementsConfiguration(ignore, OnError());
       },
       R"({"achievements": [{"slot": "a"}], "hourlyBonus": {"stars": {}}})", "description"},
      {[&] { AchievementClaimCommand(connection).ClaimAchievement(1, ignore, OnError()); },
       R"({"hourlyBonus": {}})", "stars"},
      {[&] { GetCollectionConfigurationCommand(connection).GetConfiguration(ignore, OnError(), {}); },
       R"({"collections": [{"code": "a"}]})", "cards"},
      {[&] { CollectionUnpackCommand(connection).Unpack(ignore, OnError(), {}); }, "{}", "entries"},
      {[&] { CollectionClaimCommand(connection).Claim(ignore, OnError(), ""); }, "{}", "reward"}};
  for (const auto& [ask, reply, missing] : cases) {
    ask();
    connection.Answer(reply);
    // The error isn't cleared between the cases, but each misses another field, so a text left
    // from the last case can't pass.
    EXPECT_EQ(error, std::string("Field not found: ") + missing);
    // The failure is also written to the errors of the world, once and with the same text; taking
    // them leaves none for the next case.
    EXPECT_EQ(world.TakeErrors(), error + "\n");
  }
}

}  // namespace
}  // namespace events
