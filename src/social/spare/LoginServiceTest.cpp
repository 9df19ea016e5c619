/*
 * Tests the log-in process, the account record and Sign in with Apple without real services. The
 * log-in test runs the real process, platform and VK network on top of TestSdk, and replaces only
 * the account calls and the player's choices. The Apple test plays the server itself: it looks at
 * the last call on the connection and answers it by hand.
 */
#include <gtest/gtest.h>

#include "LoginProcess.h"
#include "SignInWithAppleService.h"
#include "app/connection/TestConnection.h"
#include "engine/TestWorld.h"
#include "social/networks/TestSdk.h"
#include "social/networks/VKNetwork.h"

namespace social {

using namespace app;

namespace {

// Without a network it is unavailable, which also keeps GetPlatform from being called, as
// SocialPlatform throws on null.
struct Provider : ISocialPlatformProvider {
  bool IsAvailable() const override { return network != nullptr; }
  std::shared_ptr<ISocialPlatform<LoginResult>> GetPlatform() const override {
    return std::make_shared<SocialPlatform>(network);
  }
  std::shared_ptr<ISocialNetwork> network;
};

// Replaces the two calls that throw in LoginService, and notes the chosen account and the token
// for the test to compare.
struct Accounts : LoginService {
  using LoginService::LoginService;
  engine::Task<std::vector<ProgressInfo>> QueryProgress(LoginResult) override { co_return accounts; }
  engine::Task<> ApplyProgress(ProgressInfo account, LoginResult login) override {
    chosen = account.userId + " " + login.token;
    co_return;
  }
  std::vector<ProgressInfo> accounts;
  std::string chosen;
};

// Takes the last one, or none.
template <class Option>
struct Choice : ILoginChooseUi<Option> {
  engine::Task<std::optional<Option>> Choose(std::vector<Option> options) override {
    if (isCancelled) co_return std::nullopt;
    co_return options.back();
  }
  bool isCancelled = false;
};

TEST(LoginProcessTest, AsksOnlyWhereThereIsAChoice) {
  using enum LoginProcessResult;
  engine::TestWorld world;
  TestConnection connection;
  const auto sdk = std::make_shared<TestSdk>();
  // Has to come before the VKNetwork is made, since its constructor fetches the current SDK and
  // keeps it.
  ISocialSdk::SetCurrent(SocialNetworkNames::VK, sdk);
  const auto open = std::make_shared<Provider>();
  open->network = std::make_shared<VKNetwork>();
  // The first provider has no network, so one platform is left and the platform selector isn't
  // asked.
  Accounts service({std::make_shared<Provider>(), open}, &connection);
  Choice<std::shared_ptr<ISocialPlatform<LoginResult>>> platforms;
  Choice<ProgressInfo> progresses;
  LoginProcess process(service, platforms, progresses);
  engine::Tasks tasks;
  const auto run = [&] {
    // With a token left from the previous run the process would end at once with AlreadyLoggedIn.
    sdk->token.reset();
    LoginProcessResult result = None;
    tasks.Run(Deliver<LoginProcessResult>(process.StartProcessAsync(), [&](auto end) { result = end; }));
    // The receiver writes to a local variable, so the process has to end within this time. If it
    // didn't, None would be returned.
    world.Pass(1);
    return result;
  };
  EXPECT_EQ(run(), NoProgresses);
  // A single account is taken without a question.
  service.accounts = {{.userId = "u1"}};
  EXPECT_EQ(run(), Succeed);
  EXPECT_EQ(service.chosen, "u1 secret");
  // Now there are two, so the selector is asked and takes the last one, u2.
  service.accounts.push_back({.userId = "u2"});
  EXPECT_EQ(run(), Succeed);
  EXPECT_EQ(service.chosen, "u2 secret");
  progresses.isCancelled = true;
  EXPECT_EQ(run(), Cancelled);
  // The failed log-in leaves no token, which the platform reports as cancelled. The process stops
  // there and never gets to the accounts.
  sdk->failing = {"login"};
  EXPECT_EQ(run(), Cancelled);
}

TEST(ProgressInfoTest, TellsAccountsApart) {
  // The money is more than 32 bits can hold, so a narrower field would show up in the text below.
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
  // The smallest step in the last visit alone must make two accounts differ.
  other.lastVisit.time += framework::TimeSpan(1);
  EXPECT_NE(other, account);
  EXPECT_EQ(ToSocialNetwork({}), SocialNetwork::None);
  // A number outside the known networks has to throw, while an empty value above means None.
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
  // Without an Apple behaviour the service still reports ready and sends nothing, and a null
  // callback must do no harm.
  SignInWithAppleService without(&connection, nullptr);
  without.Init(onReady);
  without.Login(nullptr);
  EXPECT_FALSE(without.CanLogin());
  EXPECT_TRUE(connection.calls.empty());

  const auto apple = std::make_shared<Apple>();
  SignInWithAppleService service(&connection, apple);
  service.Init(onReady);
  // Nobody is signed in yet, so the call goes out without an Apple id.
  EXPECT_EQ(connection.calls.back().args.Count(), 0);
  connection.Answer("offline");
  apple->isSignedIn = true;
  service.Init(onReady);
  EXPECT_EQ(connection.calls.back().args.ToString(), R"({"apple_uid":"apple1"})");
  connection.Answer("{}");
  // One "ready" from the service without Apple and one from each Init of the other, even the one
  // answered with "offline".
  EXPECT_EQ(log, "ready ready ready ");

  const auto login = [&](std::string_view reply) {
    // Stays -1 unless the callback runs, which tells no callback apart from a reward of 0.
    int64_t reward = -1;
    service.Login([&](int64_t coins) { reward = coins; });
    connection.Answer(reply);
    return reward;
  };
  const size_t calls = connection.calls.size();
  // The token is still empty, so nothing may be sent.
  service.Login([&](int64_t) { log += "refused"; });
  EXPECT_EQ(connection.calls.size(), calls);
  apple->token = "identity";
  // Only a new link brings the reward: 500 here, 0 when the info is missing, and 0 for an existing
  // account even though the reply names 500.
  EXPECT_EQ(login(R"({"status":"new","info":{"reward":500}})"), 500);
  EXPECT_EQ(login(R"({"status":"new"})"), 0);
  EXPECT_EQ(login(R"({"status":"exists","info":{"reward":500}})"), 0);
  EXPECT_EQ(login("offline"), -1);
  world.TakeErrors();
}

}  // namespace
}  // namespace social
