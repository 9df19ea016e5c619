/*
 * Tests the VK and Facebook networks against a TestSdk, which gives prepared answers and logs the
 * requests it gets. The fixture puts that SDK in place, logs a player in and builds the network; a
 * test then sets answers, runs a task, lets the world's time pass and compares results and log.
 * Nothing moves on without world.Pass, so a check made before it would see the old state.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "FBBehavior.h"
#include "TestSdk.h"
#include "VKNetwork.h"
#include "engine/TestWorld.h"

namespace social {
namespace {

using namespace engine;

template <class Network, app::SocialNetworkNames name>
struct NetworkTest : testing::Test {
  // The order counts: the network looks its SDK up while it is built, so SetCurrent has to come
  // before emplace.
  NetworkTest() {
    ISocialSdk::SetCurrent(name, sdk);
    sdk->isInitialized = true;
    sdk->token = sdk->player;
    network.emplace();
  }
  template <class T>
  std::optional<T> Wait(Task<T> task) {
    // Stays empty if the task hasn't ended within the time given. For a task that itself gives an
    // optional, the outer one tells whether it ended and the inner one what it brought.
    std::optional<T> result;
    tasks.Run(Deliver<T>(std::move(task), [&](T value) { result = value; }));
    world.Pass(3);
    return result;
  }
  // Empties the log as well, so each check sees just what was asked since the last one.
  std::string Log() { return std::exchange(sdk->log, ""); }

  TestWorld world;
  std::shared_ptr<TestSdk> sdk = std::make_shared<TestSdk>();
  std::optional<Network> network;
  // Declared last and so destroyed first, while the network and the world that its tasks use still
  // exist.
  Tasks tasks;
};
using VKNetworkTest = NetworkTest<VKNetwork, app::SocialNetworkNames::VK>;
using FBBehaviorTest = NetworkTest<FBBehavior, app::SocialNetworkNames::FB>;

TEST_F(VKNetworkTest, DoesOneThingAtATimeAndEndsWhatItWasAskedFor) {
  // This request gets no answer, which keeps the first command under way and the queue blocked.
  sdk->silent = {"users.get"};
  bool isDone = false;
  // The pointers are parameters because a coroutine copies those into its own frame; captures
  // would die with the lambda at the end of this statement.
  tasks.Run([](VKNetwork * network, bool* isDone) static->Task<> {
    EXPECT_FALSE(co_await network->LoadUserData());
    *isDone = true;
  }(&*network, &isDone));
  // Queued behind the silent request, so it must not show up in the log.
  network->SendReminder({{"12"}, "Come back!"});
  world.Pass(5);
  EXPECT_FALSE(isDone);
  EXPECT_TRUE(network->IsLoadingInProgress());
  EXPECT_EQ(Log(), "users.get fields=bdate,sex,photo_100\n");
  // Has to do both: end the waiting LoadUserData with nothing, and drop the reminder that hasn't
  // begun.
  network->Reset();
  world.Pass(1);
  EXPECT_TRUE(isDone);
  EXPECT_FALSE(network->IsLoadingInProgress());
  EXPECT_EQ(Log(), "") << "the reminder was dropped, too";
}

TEST_F(VKNetworkTest, KnowsThePlayer) {
  // There is no email in this answer, yet one is expected below: it has to come from somewhere
  // other than users.get.
  sdk->answers["users.get"] =
      R"([{"id": 11, "first_name": "Nina", "last_name": "New", "sex": 2, "bdate": "1.2.1990", "photo_100": "p"}])";
  const SNUserData user = Wait(network->LoadUserData()).value().value();
  EXPECT_EQ(user.id + user.firstName + user.lastName + user.email + user.photoURL + user.birthday,
            "11NinaNewn@example.orgp1.2.1990");
  EXPECT_TRUE(user.male);

  // An empty list is a good reply without a user, and it must also end the session.
  sdk->answers["users.get"] = "[]";
  EXPECT_FALSE(Wait(network->LoadUserData()).value());
  EXPECT_FALSE(network->IsSessionValid()) << "the network has forgotten them";
}

TEST_F(VKNetworkTest, LoadsFriendsOnceThePlayerAllowsIt) {
  sdk->answers["account.getAppPermissions"] = "2";
  // The same answer serves both requests for friends. Its repeated "16" is kept once among those
  // to invite, with the data of the first entry, but counts twice among the installed.
  sdk->answers["apps.getFriendsList"] =
      R"({"items": [{"id": "16", "first_name": "Ann", "last_name": "A", "photo_100": "p"}, {"id": "16"}]})";
  tasks.Run(network->FriendsController()->LoadAllFriends(20));
  world.Pass(3);
  // Checks the order too: permissions and log-in come before either list, and the limit of 20
  // arrives as the count of the second one.
  EXPECT_EQ(Log(),
            "account.getAppPermissions user_id=11\n"
            "login FRIENDS\n"
            "apps.getFriendsList count=101 type=request\n"
            "apps.getFriendsList count=20 extended=1 fields=photo_100 type=invite\n");
  EXPECT_EQ(network->FriendsController()->AllInviteFriends(),
            (std::vector<SNInviteFriend>{{.inviteToken = "16", .name = "Ann A", .photoUrl = "p"}}));
  EXPECT_EQ(network->FriendsController()->AllInstalledFriends().size(), 2u);

  sdk->answers["account.getAppPermissions"] = "1";
  // After a failure the friends from the first loading must be gone, not kept. Without a limit,
  // the request asks for 500.
  sdk->failing = {"apps.getFriendsList"};
  tasks.Run(network->FriendsController()->LoadAllFriends());
  world.Pass(3);
  EXPECT_THAT(Log(), testing::HasSubstr("count=500"));
  EXPECT_TRUE(network->FriendsController()->AllInviteFriends().empty());
}

TEST_F(VKNetworkTest, TellsWhoWasReallyInvited) {
  std::vector<std::string> invited;
  SNBaseFriendsController& friends = *network->FriendsController();
  const Connection listening = friends.OnFriendsInvited.Connect([&](const auto& ids) { invited = ids; });
  // With this answer nobody counts as invited, so the event isn't raised, though both friends were
  // asked, each by a request of their own.
  sdk->answers["apps.sendRequest"] = "0";
  tasks.Run(friends.InviteFriends({"16", "17"}, "", "Play!"));
  world.Pass(3);
  EXPECT_TRUE(invited.empty());
  EXPECT_EQ(Log(),
            "apps.sendRequest key=invite_from_11 name=invite text=Play! type=invite user_id=16\n"
            "apps.sendRequest key=invite_from_11 name=invite text=Play! type=invite user_id=17\n");
  sdk->answers["apps.sendRequest"] = "1";
  tasks.Run(friends.InviteFriends({"16", "17"}, "", "Play!"));
  // Raises no event, so the ids of the call before are still there to compare.
  tasks.Run(friends.InviteFriends({}, "", "Play!"));
  world.Pass(3);
  EXPECT_EQ(invited, (std::vector<std::string>{"16", "17"}));
  EXPECT_FALSE(network->IsLoadingInProgress()) << "nobody to invite is no reason to wait";
}

TEST_F(VKNetworkTest, KnowsThePlayersGroups) {
  EXPECT_EQ(Wait(network->JoinGroup("7")), true);
  sdk->answers["groups.isMember"] = "0";
  EXPECT_EQ(Wait(network->IsGroupMember("7")), false);
  EXPECT_EQ(Log(), "groups.join group_id=7\ngroups.isMember group_id=7 user_id=11\n");
}

TEST_F(FBBehaviorTest, ReadsFriendsPageByPage) {
  // The first page names a next one and leads on to "x". The last page has a cursor "y" but no
  // "next", so reading must stop there.
  sdk->answers["me/friends"] = R"({"data": [{"id": "1", "first_name": "A", "last_name": "B"}],
                                   "paging": {"next": "https://...", "cursors": {"after": "x"}}})";
  sdk->lastPage = R"({"data": [{"id": "2"}], "paging": {"cursors": {"after": "y"}}})";
  EXPECT_EQ(Wait(network->GetFriendsData()),
            (std::vector<SNFriendData>{{"1", "A", "B", "picture of 1"}, {"2", "", "", "picture of 2"}}));
}

TEST_F(FBBehaviorTest, KnowsThePlayersMoney) {
  // An answer without a currency leaves the defaults.
  sdk->answers["me"] = "{}";
  EXPECT_EQ(Wait(network->GetUserCurrency())->userCurrency, "USD");
  // The inverse rate is missing here on purpose: it has to stay at 1.
  sdk->answers["me"] =
      R"({"currency": {"user_currency": "EUR", "currency_offset": 100, "usd_exchange": 1.1}})";
  const FBUserCurrency currency = Wait(network->GetUserCurrency()).value();
  EXPECT_EQ(currency.userCurrency, "EUR");
  EXPECT_EQ(currency.usdExchange, 1.1);
  EXPECT_EQ(currency.usdExchangeInverse, 1);
}

TEST_F(FBBehaviorTest, DropsALogInThatTheNetworkHasForgotten) {
  // The known player comes first, because "me" keeps failing once it has been set to fail. Init
  // succeeds in both rounds; only the session differs.
  for (const bool isKnown : {true, false}) {
    sdk->isInitialized = false;
    sdk->token = sdk->player;
    if (!isKnown) sdk->failing = {"me"};
    EXPECT_EQ(Wait(network->Init()), true);
    EXPECT_EQ(network->IsSessionValid(), isKnown);
  }
  EXPECT_EQ(world.TakeErrors(), "[fb] me: 15 failed\n");
}

TEST_F(FBBehaviorTest, DeletesOnlyTheRequestsOfThisGame) {
  // In the first case one request belongs to another game and one names no application, so no
  // delete may follow. In the second, both ids go into a single delete.
  for (const auto& [requests, deleted] : std::map<std::string, std::string>{
           {R"([{"id": "1", "application": {"id": "other"}}, {"id": "2"}])", ""},
           {R"([{"id": "1", "application": {"id": "slots"}}, {"id": "2", "application": {"id": "slots"}}])",
            "delete ids=1,2\n"}}) {
    sdk->answers["me/apprequests"] = "{\"data\": " + requests + "}";
    network->DeleteSocialRequests();
    world.Pass(1);
    EXPECT_EQ(Log(), "me/apprequests\n" + deleted);
  }
}

TEST_F(FBBehaviorTest, CountsFriendsWhoPlayAndLeavesInvitingToTheNetwork) {
  sdk->answers["me/permissions"] = R"({"data": [{"permission": "email", "status": "granted"}]})";
  // Two friends, but "24" lacks the installed mark and is left out.
  sdk->answers["me/friends"] =
      R"({"summary": {"total_count": 2}, "data": [{"id": "23", "installed": true}, {"id": "24"}]})";
  SNBaseFriendsController& friends = *network->FriendsController();
  tasks.Run(friends.LoadAllFriends());
  world.Pass(3);
  EXPECT_EQ(friends.AllInstalledFriends(), std::vector<std::string>{"23"});
  EXPECT_TRUE(friends.AllInviteFriends().empty());
  std::vector<std::string> invited;
  const Connection listening = friends.OnFriendsInvited.Connect([&](const auto& ids) { invited = ids; });
  // No friends are handed over, so the id that arrives is the one chosen in the SDK's dialog.
  tasks.Run(friends.ShowInviteDialog({}, "", "Play!"));
  world.Pass(1);
  EXPECT_EQ(invited, std::vector<std::string>{"26"});
}

}  // namespace
}  // namespace social
