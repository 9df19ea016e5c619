/*
 * Plays log-ins and log-outs in a running game against a test backend, and checks who the player
 * is afterwards, what they own and whether the network counts them as in. Become sets the person
 * whom the SDK presents, while server.Switch and the SDK's silent and failing sets cause the
 * trouble. Server and SDK live longer than a single Run, so a test can quit one game and see what
 * the next makes of the state left behind.
 */
#include <gtest/gtest.h>
#include <httplib.h>

#include "LoginState.h"
#include "SlotsLogIn.h"
#include "SocialNetworkManager.h"
#include "app/player/UserServices.h"
#include "app/services/GlobalComponents.h"
#include "app/services/TestGame.h"
#include "framework/frame/CoroutineHelper.h"
#include "game_id/GameIdService.h"
#include "networks/TestSdk.h"
#include "networks/Within.h"

namespace social {
namespace {

using namespace engine;
using app::SocialNetworkNames;
using app::ServiceProvider::userServices;

// The running game, with a network in which the test says who logs in.
struct SlotsLogInTest : testing::Test {
  struct Run : app::TestRun {
    Run(const backend::Server& server, std::shared_ptr<TestSdk> sdk)
        : TestRun(app::TestGame::Folder(server), server) {
      world.scenes.builtIn = {"Lobby"};
      // Any scene asked for is built by a function that adds nothing.
      world.scenes.sources.push_back([](std::string_view) { return [](SceneObject&) {}; });
      ISocialSdk::SetCurrent(SocialNetworkNames::FB, sdk);
      // Connected before Initialize, so the lines of the start-up are checked too.
      lines = world.log.Written.Connect([sdk](const Log::Line& line) {
        EXPECT_FALSE(line.message.contains(sdk->player.text)) << "a secret in the log: " << line.message;
      });
      app::ServiceProvider::Initialize();
      EXPECT_TRUE(IsReadyWithin(60));
      // Taken before the extra second below, so that it measures the start-up alone.
      secondsToStart = world.Now().game;
      world.Pass(1);
    }
    // Quits while the tasks and the log connection still exist, as members are destroyed after
    // this body. Tests that quit the fixture's game themselves come through here a second time.
    ~Run() { world.Quit(); }
    double secondsToStart = 0;
    Connection lines;
    Tasks tasks;
  };

  // The backend issues the token for the same person whom the "me" answer names, so the game's
  // server and the network agree on who logs in.
  void Become(const std::string& person) {
    const auto reply = httplib::Client(server.Url())
                           .Post("/phone/login", R"({"network": "fb", "person": ")" + person + "\"}", "");
    sdk->player = {framework::JsonObject(reply->body).GetString("token"), person, ""};
    sdk->answers["me"] = R"({"id": ")" + person + R"(", "first_name": "Emma"})";
  }
  // Patience is in seconds of game time. A log-in that fails may take long: GiveUp makes up to 10
  // tries with 2 seconds between them, 18 seconds of pauses besides the requests. Gives -1 when no
  // reward came, as 0 is a valid result.
  int64_t LogIn(double patience = 400) {
    std::optional<int64_t> reward;
    framework::CoroutineHelper::Start(
        Deliver<app::LoginReward>(SlotsLogIn::Login(SocialNetworkNames::FB),
                                  [&](const app::LoginReward& login) { reward = login.coins; }));
    for (const double end = game.world.Now().game + patience; !reward && game.world.Now().game < end;)
      game.world.Step(0.1);
    // The friends are reported in a coroutine of their own that may run on after the reward is
    // delivered.
    game.world.Pass(5);
    EXPECT_TRUE(reward);
    return reward.value_or(-1);
  }
  static std::string Player() {
    const auto& player = userServices->CurrentProfile();
    return player.uid + " " + std::to_string(player.money);
  }

  // The order counts: the game is built from the server and the SDK, and has to be destroyed
  // before them.
  backend::Server server;
  std::shared_ptr<TestSdk> sdk = std::make_shared<TestSdk>();
  Run game{server, sdk};
};

TEST_F(SlotsLogInTest, ANewcomerKeepsTheirPlayerAndWhoHasPlayedElsewhereGetsTheirs) {
  Become("21");
  EXPECT_EQ(LogIn(), 5000);
  // Login returns an empty reward at once when the network is already logged in.
  EXPECT_EQ(LogIn(), 0) << "is in already";
  // The player began with 10000, so the 5000 just granted aren't in this balance.
  EXPECT_EQ(Player(), "u1 10000");
}

TEST_F(SlotsLogInTest, AnAccountThatComesByACodeIsntTakenForThatOfTheNetwork) {
  Become("21");
  LogIn();
  game.tasks.Run(GameIdService::Find()->UseGameIdAsync("DEMA111P"));
  game.world.Pass(3);
  EXPECT_EQ(Player(), "u2 1000000");
  // The code has moved the game from u1 to u2, and the log-in of person 21 doesn't carry over.
  EXPECT_FALSE(SocialNetworkManager::Find()->IsLoggedInTo(SocialNetworkNames::FB));
  EXPECT_TRUE(GameIdWasUsedLocally::WasUsedLocally());
  Become("22");
  LogIn();
  EXPECT_FALSE(GameIdWasUsedLocally::WasUsedLocally()) << "this network is theirs";
}

TEST_F(SlotsLogInTest, ALogOutMayMeetAnAccountOrAGameThatIsOnItsWay) {
  const auto logOut = [&] {
    framework::CoroutineHelper::Start(SlotsLogIn::LogOut(SocialNetworkNames::FB));
    game.world.Pass(10);
    game.world.TakeErrors();
    EXPECT_TRUE(userServices->UserData());
  };
  // The profile comes three seconds late, so one second after the code is used there is no user
  // data, and the first log-out falls into that gap.
  server.Switch("delay user.profile 3");
  game.tasks.Run(GameIdService::Find()->UseGameIdAsync("DEMA111P"));
  game.world.Pass(1);
  EXPECT_FALSE(userServices->UserData());
  logOut();

  app::GlobalComponents::ResetGame();
  while (SocialNetworkManager::Find()) game.world.Step(0.1);
  // Without a SocialNetworkManager, Networks() throws inside LogOut. What counts is that the
  // player's data is there ten seconds later.
  logOut();
}

TEST_F(SlotsLogInTest, ALogInThatTheEndOfTheGameHasCutShortCountsForNothing) {
  game.world.Quit();
  {
    Run next(server, sdk);
    Become("21");
    // Stops the log-in between its two halves: the network has given its token, but the server
    // hasn't said what the account means. Leaving the block quits the game there, with the started
    // mark still set.
    server.Switch("hang social.status");
    next.tasks.Run(Deliver<app::LoginReward>(SlotsLogIn::Login(SocialNetworkNames::FB), nullptr));
    next.world.Pass(2);
    EXPECT_TRUE(sdk->token);
  }
  server.Switch("ok");
  Run next(server, sdk);
  next.world.Pass(5);
  // The new run has found the mark, logged out of the network and removed the mark.
  EXPECT_FALSE(sdk->token);
  EXPECT_FALSE(LoginState::IsStarted(SocialNetworkNames::FB));
}

TEST_F(SlotsLogInTest, ALogInThatAResetCutsShortIsNoError) {
  Become("21");
  // The first two commands hang before the log-in counts as done, the third only after it. So the
  // player is in after the reset for "friends.update" alone.
  for (const std::string command : {"social.status", "social.login", "friends.update"}) {
    SCOPED_TRACE(command);
    server.Switch("hang " + command);
    framework::CoroutineHelper::Start(
        Deliver<app::LoginReward>(SlotsLogIn::Login(SocialNetworkNames::FB), [](const auto&) {}));
    game.world.Pass(1);
    app::GlobalComponents::ResetGame();
    server.Switch("ok");
    game.world.Pass(10);
    EXPECT_EQ(game.world.TakeErrors(), "");
    EXPECT_EQ(SocialNetworkManager::Find()->IsLoggedInTo(SocialNetworkNames::FB), command == "friends.update");
  }
}

// Who has declined, or has left while the server was away, isn't led back in at each start.
TEST_F(SlotsLogInTest, OnlyWhoWantsToBeInIsLedBackIn) {
  game.world.Quit();
  const auto isAskedToLogIn = [&](std::function<Task<>()> then) {
    // The SDK is shared by all runs, so an old "login" entry would count for this start.
    sdk->log.clear();
    Run next(server, sdk);
    next.world.Pass(5);
    // Read before the given step runs, so that a log-in started by the test isn't taken for one
    // the game asked for.
    const bool isAsked = sdk->log.contains("login");
    if (then) next.tasks.Run(then());
    next.world.Pass(5);
    next.world.TakeErrors();
    return isAsked;
  };
  const auto logIn = [] {
    return Deliver<app::LoginReward>(SlotsLogIn::Login(SocialNetworkNames::FB), nullptr);
  };
  const auto logOut = [] { return SlotsLogIn::LogOut(SocialNetworkNames::FB); };

  Become("21");
  EXPECT_FALSE(isAskedToLogIn(logIn));
  sdk->token.reset();  // the network has forgotten them
  EXPECT_TRUE(isAskedToLogIn(nullptr));
  EXPECT_TRUE(sdk->token);
  sdk->token.reset();
  // The game may ask once more, and this time the log-in fails. The start after that must not ask
  // again.
  sdk->failing = {"login"};
  EXPECT_TRUE(isAskedToLogIn(nullptr));
  EXPECT_FALSE(isAskedToLogIn(nullptr));

  sdk->failing.clear();
  EXPECT_FALSE(isAskedToLogIn(logIn));
  // The server refuses the log-out, yet neither this start nor the two after it may lead the
  // player back in.
  server.Switch("fail social.logout 500");
  EXPECT_FALSE(isAskedToLogIn(logOut));
  server.Switch("ok");
  EXPECT_FALSE(isAskedToLogIn(nullptr));
  EXPECT_FALSE(isAskedToLogIn(nullptr));
}

TEST_F(SlotsLogInTest, NoNetworkHoldsTheStartUp) {
  for (const std::string trouble : {"", "init", "me"})
    for (const bool isSilent : {true, false}) {
      const auto network = std::make_shared<TestSdk>();
      // The network starts with a token, as if the player had logged in during an earlier run.
      network->token = sdk->player;
      (isSilent ? network->silent : network->failing) = {trouble};
      Run next(server, network);
      // The fixture's own game, started with an untroubled SDK, sets the measure.
      EXPECT_LT(next.secondsToStart, game.secondsToStart + 0.01) << trouble;
      next.world.Pass(60);
      next.world.TakeErrors();
    }
}

// Whatever fails, the player goes on with what they had, and can try again.
TEST_F(SlotsLogInTest, WhateverFailsNothingIsLost) {
  struct Case {
    std::string trouble, person;
    bool isIn = false;  // it works all the same
    int64_t money = 15'000;
  };
  // The rows share one game and one server, so their order matters. The balance is 10000 until
  // "lose social.login" books the 5000 coins, and 15000 in each row after it.
  const std::vector<Case> cases{
      {"fail social.status 500", "21", false, 10'000},
      {"drop social.status", "21", false, 10'000},
      {"break social.status", "21", false, 10'000},
      {"fail social.login 500", "21", false, 10'000},
      {"drop social.login", "21", false, 10'000},
      {"lose social.login", "21"},  // the coins are booked, and only the answer is missing
      {"fail social.logout 500", "21", true},
      {"fail friends.update 500", "21", true},
      {"no login", "21"},
      {"silent login", "21"},
      {"no me", "21"},
      {"silent me", "21"},
      {"silent me/friends", "21", true},
      {"fail session.start 500", "23"},  // whose account is another one
      {"drop session.start", "23"},
      {"fail user.create 500", "22"},  // who makes the player begin anew
      {"drop user.create", "22"},
      {"fail session.start 500", "22"},
      {"fail social.login 500", "22"},
      {"drop social.login", "22"},
  };
  for (const auto& [trouble, person, isIn, money] : cases) {
    SCOPED_TRACE(trouble + " " + person);
    Become(person);
    // Takes what follows the first space: "silent me/friends" gives "me/friends". Trouble for the
    // server is passed on whole instead.
    const std::string subject = trouble.substr(trouble.find(' ') + 1);
    if (trouble.starts_with("silent"))
      sdk->silent = {subject};
    else if (trouble.starts_with("no"))
      sdk->failing = {subject};
    else
      server.Switch(trouble);
    // Also 0 where the log-in works, since the one reward was already booked in the row whose
    // answer got lost.
    EXPECT_EQ(LogIn(), 0);
    server.Switch("ok");
    sdk->silent.clear();
    sdk->failing.clear();
    game.world.Pass(5);
    EXPECT_EQ(SocialNetworkManager::Find()->IsLoggedInTo(SocialNetworkNames::FB), isIn);
    // With person 22 the game may already have gone on as a new player when the trouble comes, and
    // GiveUp then has to lead back to u1.
    EXPECT_EQ(Player(), "u1 " + std::to_string(money));
    EXPECT_FALSE(LoginState::IsStarted(SocialNetworkNames::FB));
    // Otherwise the next row's Login would return at once, as the player would still be in.
    if (isIn) framework::CoroutineHelper::Start(SlotsLogIn::LogOut(SocialNetworkNames::FB));
    game.world.Pass(5);
    const std::string errors = game.world.TakeErrors();
    // "Login error" is TryTo's label for a failed log-in; a failed friends report has a text of
    // its own and is allowed here.
    EXPECT_FALSE(isIn && errors.contains("Login error")) << errors;
  }
}

}  // namespace
}  // namespace social
