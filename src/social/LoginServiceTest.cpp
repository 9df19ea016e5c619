/*
 * Tests the log-in through available platforms, the text and comparison of ProgressInfo, and the
 * linking of an Apple account. The fakes either keep the callback for the test to call or call it
 * at once, so no real network takes part. TestConnection records the requests, and the test
 * answers them one by one.
 */
#include <gtest/gtest.h>

#include "LoginService.h"
#include "SignInWithAppleService.h"
#include "app/connection/TestConnection.h"
#include "engine/TestWorld.h"

namespace social {

using namespace app;

namespace {

struct Network {
  bool IsSessionValid() const { return false; }
  // Only keeps the callback: the log-in stays open until the test calls onLogin.
  void Login(std::function<void(const std::string&)> onToken) { onLogin = std::move(onToken); }
  std::function<void(const std::string&)> onLogin;
};

struct Provider : ISocialPlatformProvider {
  // The test's first provider has no network and counts as unavailable, so one platform is left of
  // two.
  bool IsAvailable() const override { return network != nullptr; }
  std::shared_ptr<ISocialPlatform<LoginResult>> GetPlatform() const override {
    return std::make_shared<SocialPlatform<Network>>(network);
  }
  std::shared_ptr<Network> network;
};

TEST(LoginServiceTest, LogsInWhereThePlayerCan) {
  engine::TestWorld world;
  TestConnection connection;
  const auto open = std::make_shared<Provider>();
  open->network = std::make_shared<Network>();
  const LoginService service({std::make_shared<Provider>(), open}, &connection);
  const auto platforms = service.GetAvailablePlatforms();
  ASSERT_EQ(platforms.size(), 1u);

  engine::Tasks tasks;
  const auto login = [&](const std::string& token) {
    // This start value equals neither expected result, so a log-in that never ends can't pass for
    // one without a token.
    std::optional<LoginResult> result = LoginResult{"none yet"};
    // Platform and result are parameters, not captures, because a coroutine keeps its parameters
    // in its own frame, while captures would die with the lambda.
    const auto logIn = [](std::shared_ptr<ISocialPlatform<LoginResult>> platform,
                          std::optional<LoginResult> * result) static->engine::Task<> {
      *result = co_await platform->Login();
    };
    tasks.Run(logIn(platforms[0], &result));
    // Has to follow Run: onLogin is empty until the coroutine has reached Network::Login.
    open->network->onLogin(token);
    world.Pass(0.1);
    return result;
  };
  EXPECT_EQ(login("secret"), LoginResult{"secret"});
  EXPECT_EQ(login(""), std::nullopt);
}

TEST(ProgressInfoTest, TellsAccountsApart) {
  ProgressInfo account{.socialNetwork = ToSocialNetwork(SocialNetworkNames::VK),
                       .userId = "u1",
                       .money = 5'000'000'000,
                       .level = 7,
                       .lastVisit = {},
                       .exp = 12};
  EXPECT_EQ(account.ToString(),
            "ProgressInfo { socialNetwork = VKontakte, userId = u1, money = 5000000000, level = 7, "
            "lastVisit = 1970-01-01T00:00:00, exp = 12 }");
  ProgressInfo other = account;
  EXPECT_EQ(other, account);
  // Changes the last visit alone, so the comparison has to take it in.
  other.lastVisit.time += framework::TimeSpan(1);
  EXPECT_NE(other, account);
  EXPECT_EQ(ToSocialNetwork({}), SocialNetwork::None);
  // A missing network becomes None, but a number that names no network is an error.
  EXPECT_THROW(ToSocialNetwork(SocialNetworkNames(9)), framework::ArgumentError);
}

struct Apple : IAppleBehaviour {
  bool IsSessionValid() const override { return isSignedIn; }
  std::string AppleUserId() const override { return "apple1"; }
  void Init(std::function<void(bool)> initCompleted) override { initCompleted(isSignedIn); }
  void Login(std::function<void(const std::string&)> loginCompleted) override { loginCompleted(token); }

  bool isSignedIn = false;
  std::string token;
};

TEST(SignInWithAppleTest, LinksAccounts) {
  engine::TestWorld world;
  TestConnection connection;
  std::string log;
  const auto onReady = [&] { log += "ready "; };
  SignInWithAppleService without(&connection, nullptr);
  // Without an Apple behaviour, Init still reports ready and sends nothing, and Login takes even a
  // null callback.
  without.Init(onReady);
  without.Login(nullptr);
  EXPECT_FALSE(without.CanLogin());
  EXPECT_TRUE(connection.calls.empty());

  const auto apple = std::make_shared<Apple>();
  SignInWithAppleService service(&connection, apple);
  service.Init(onReady);
  // Nobody is signed in yet, so the request carries no Apple id. The failed answer below still
  // leads to the second "ready".
  EXPECT_EQ(connection.calls.back().args.Count(), 0);
  connection.Answer("offline");
  apple->isSignedIn = true;
  service.Init(onReady);
  EXPECT_EQ(connection.calls.back().args.ToString(), R"({"apple_uid":"apple1"})");
  connection.Answer("{}");
  EXPECT_EQ(log, "ready ready ready ");

  const auto login = [&](std::string_view reply) {
    // Stays -1 when the callback isn't called, which tells a failed request from a reward of 0.
    int64_t reward = -1;
    service.Login([&](int64_t coins) { reward = coins; });
    connection.Answer(reply);
    return reward;
  };
  const size_t calls = connection.calls.size();
  // The token is still empty here, so no request may go out.
  service.Login([&](int64_t) { log += "refused"; });
  EXPECT_EQ(connection.calls.size(), calls);
  apple->token = "identity";
  EXPECT_EQ(login(R"({"status":"new","info":{"reward":500}})"), 500);
  EXPECT_EQ(login(R"({"status":"new"})"), 0);
  // An account that exists already gets 0, though the reply speaks of 500.
  EXPECT_EQ(login(R"({"status":"exists","info":{"reward":500}})"), 0);
  EXPECT_EQ(login("offline"), -1);
  world.TakeErrors();
}

}  // namespace
}  // namespace social
