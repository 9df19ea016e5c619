/*
 * Checks what happens to a player's accounts as the game starts: a waiting reward is paid out, a
 * code is offered, and a social network is chosen. A fake service answers from fields that the
 * tests set, and it writes to the same log as the callbacks, so one string shows both what
 * happened and in which order. The helpers let game time pass and empty the log, so each
 * expectation sees only its own steps.
 */
#include <gtest/gtest.h>

#include "GameIdServiceInitializer.h"
#include "SNManager.h"
#include "app/connection/TestConnection.h"
#include "engine/TestWorld.h"
#include "engine/platform/Files.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleProviderResource.h"

namespace social {

using namespace app;

namespace {

using enum SocialNetworkNames;

struct ContentWorld : engine::TestWorld {
  // Mounts the real content folder, from which the fixture below reads its texts.
  ContentWorld() { assets.Mount("", engine::OpenFolder("content")); }
};

// The player that a start of the game brings back.
struct AccountsAtStartTest : testing::Test {
  // The order of these members matters: client reads its locale settings from the world's assets,
  // and users takes pointers to connection and client.
  ContentWorld world;
  std::string log;
  TestConnection connection;
  ClientInfo client{ClientInfo::Keys(), framework::Version{1, 2},
                    &world.assets.Find<framework::LocaleProviderResource>("Texts")->GetLocaleSettings()};
  UserServices users{&connection, &client, nullptr};
  engine::Tasks tasks;

  AccountsAtStartTest() {
    client.SetUser(std::make_shared<UserInfo>("u1", "token1"));
    auto profile = std::make_shared<SlotUserProfile>();
    profile->uid = "u1";
    profile->appsflyerId = "known";
    users.UpdateUserData(profile);
  }
};

struct GameIds : IGameIdService {
  explicit GameIds(std::string& log) : log(log) {}
  engine::Task<GameIdStatus> InitializeAsync() override {
    // Thrown inside a coroutine, so it reaches whoever awaits the task.
    if (isOffline) throw std::runtime_error("offline");
    co_return status;
  }
  engine::Task<GameIdResult> GetGameIdAsync() override {
    // The code takes half a second to come, which leaves room for a second event before the first
    // is answered.
    co_await engine::Seconds(0.5);
    co_return GameIdResult{.success = true, .gameId = "ABCDEFG9", .validUntil = {}, .message = {}};
  }
  engine::Task<GameIdClaimRewardResult> ClaimRewardAsync() override {
    log += "claim ";
    co_return GameIdClaimRewardResult{.success = true, .reward = claimed, .message = {}};
  }
  bool AllowedToGet() const override { return status.allowedToGet; }
  bool AllowedToUse() const override { return status.allowedToUse; }
  bool AllowedToEncouragement() const override { return status.allowedToEncouragement; }
  std::vector<std::string> EncourageAtEvents() const override { return status.encourageAtEvents; }
  bool CanShowPromo() const override { return !wasShown; }
  void ReportPromoShown() override { wasShown = true; }
  bool WasUsedLocally() const override { return wasUsed; }
  void ResetUsedLocally() override { wasUsed = false; }

  std::string& log;
  GameIdStatus status;
  int64_t claimed = 0;
  bool isOffline = false;
  bool wasShown = false;
  bool wasUsed = false;
};

struct GameIdAtStartTest : AccountsAtStartTest {
  std::shared_ptr<GameIds> gameIds = std::make_shared<GameIds>(log);
  std::shared_ptr<IGameIdService> service;  // once it has started

  static engine::Task<> ShowThanks(std::string* log, int64_t coins) {
    // Lasts a second, so that "ready" can follow the thanks in the log only if the start waits for
    // them.
    co_await engine::Seconds(1);
    *log += "thanks" + std::to_string(coins) + " ";
  }
  engine::Task<> Start() {
    service = co_await GameIdServiceInitializer::InitializeAsync(
        gameIds, &users,
        {.showThanks = [this](int64_t coins) { return ShowThanks(&log, coins); },
         .queuePromo = [this](const GameIdResult& gameId) { log += gameId.gameId + " "; }});
    log += "ready ";
  }
  std::string LogOfStart() {
    tasks.Run(Start());
    // Longer than the second that the thanks take, so a start is over when the log is read.
    world.Pass(2);
    return std::exchange(log, "");
  }
  std::string LogOfPromos(std::initializer_list<const char*> eventIds) {
    for (const char* eventId : eventIds)
      users.OnGetPromosFinished.Fire({.eventId = eventId, .extraData = {}});
    world.Pass(1);
    return std::exchange(log, "");
  }
};

TEST_F(GameIdAtStartTest, AWaitingRewardIsPaidBeforeTheGameGoesOn) {
  EXPECT_EQ(LogOfStart(), "ready ");
  gameIds->status.availableReward = 1;
  // A reward is waiting, but the claim yields 0 coins: it is claimed without thanks.
  EXPECT_EQ(LogOfStart(), "claim ready ");
  gameIds->claimed = 500;
  EXPECT_EQ(LogOfStart(), "claim thanks500 ready ");
  // A service that can't start claims nothing and holds nobody up; its error is only reported.
  gameIds->isOffline = true;
  EXPECT_EQ(LogOfStart(), "ready ");
  EXPECT_EQ(world.TakeErrors(), "offline\n");
}

TEST_F(GameIdAtStartTest, TheCodeIsOfferedOnceAndOnlyWhereTheServerWants) {
  gameIds->status.encourageAtEvents = {"login", "no_coins"};
  LogOfStart();
  // The event is on the list, but encouragement isn't allowed yet.
  EXPECT_EQ(LogOfPromos({"login"}), "");
  gameIds->status.allowedToEncouragement = true;
  EXPECT_EQ(LogOfPromos({"no_coins", "level_up"}), "");
  // Both events fire before the code has come, and still it is offered only once.
  EXPECT_EQ(LogOfPromos({"login", "login"}), "ABCDEFG9 ");
  EXPECT_EQ(LogOfPromos({"login"}), "");

  // Lets the promo be shown again, so that the silence below can come only from the service being
  // given up.
  gameIds->wasShown = false;
  service = nullptr;
  EXPECT_EQ(LogOfPromos({"login"}), "") << "the service is gone";
}

TEST_F(AccountsAtStartTest, ThePlayerIsOfferedTheNetworksOfTheirPartOfTheWorld) {
  SNManager settings;
  settings.autoSelect = false;
  // Without a recommendation, or with FB, the networks OK and VK are banned; with VK or OK it is
  // FB. The one in the settings is the default unless it is banned: in the last case VK is, so FB
  // takes its place.
  const struct {
    std::optional<SocialNetworkNames> recommended;
    SocialNetworkNames inSettings, defaultNetwork;
    std::set<SocialNetworkNames> banned;
  } cases[] = {{{}, FB, FB, {OK, VK}},
               {FB, FB, FB, {OK, VK}},
               {VK, VK, VK, {FB}},
               {OK, FB, VK, {FB}},  // the one in the settings can't be had
               {{}, VK, FB, {OK, VK}}};
  for (const auto& [recommended, inSettings, defaultNetwork, banned] : cases) {
    settings.socialNetwork = inSettings;
    const auto choice = settings.ChooseFor({.isLoggedIn = {}, .recommendedNetwork = recommended});
    EXPECT_EQ(choice.defaultNetwork, defaultNetwork);
    EXPECT_EQ(choice.bannedNetworks, banned);
  }
  // The texts are initialized before the locale is switched. The network is then detected by
  // SNManager::Current, not by the settings made above.
  world.assets.Find<framework::LocaleProviderResource>("Texts")->Initialize();
  framework::Locale::SwitchLocale("ru");
  EXPECT_EQ(SNManager::Current().DetectCurrentNetwork(), VK);
}

}  // namespace
}  // namespace social
