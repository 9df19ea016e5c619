/*
 * Plays two devices against a running server, to check who owns a social account, when it pays and
 * which tokens are refused. The tests get their arguments from LogInTo, which logs in to the
 * network but not to the game, and pass them on to social.status or social.login. Both clients
 * have a user and a session of their own before a test begins.
 */
#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {

struct SocialTest : testing::Test {
  Server server;
  TestClient client{server.Url()}, other{server.Url(), "other device"};

  SocialTest() {
    for (TestClient* one : {&client, &other}) {
      one->CreateUser();
      one->StartSession();
    }
  }
  // When the network refuses the person, the token is null and the rest is filled in as usual, so
  // a test can look at the refusal or send it on.
  static Json LogInTo(TestClient& client, const std::string& person) {
    const Json asked = Json::Object{{"network", "vk"}, {"person", person}};
    const auto reply = client.http.Post("/phone/login", asked.Write(), "application/json");
    return Json::Object{{"social_net", "vk"},
                        {"social_id", person},
                        {"social_token", reply->status == 200 ? Json::Parse(reply->body)["token"] : Json()}};
  }
  static std::string StatusOf(TestClient& client, const std::string& person) {
    return client.Ask("social.status", LogInTo(client, person))["status"].Text();
  }
  static int64_t Money(TestClient& client) { return client.Ask("user.profile")["money"].Integer(); }
};

TEST_F(SocialTest, AnAccountBelongsToOnePlayerAndPaysOnce) {
  EXPECT_EQ(StatusOf(client, "11"), "new");
  const Json nina = LogInTo(client, "11");
  EXPECT_EQ(client.Ask("social.login", nina)["reward"], Json(5000));
  EXPECT_EQ(client.Ask("social.login", nina)["reward"], Json(0));
  // The 10,000 of a new player and 5,000 from the first login; the second added nothing.
  EXPECT_EQ(Money(client), 15'000);
  EXPECT_EQ(StatusOf(client, "11"), "exists");
  EXPECT_EQ(StatusOf(client, "12"), "has_other_social_account");

  const Json owner = other.Ask("social.status", nina);
  EXPECT_EQ(owner["status"].Text(), "bound_to_other_user");
  EXPECT_EQ(owner["info"]["uid"], client.user["uid"]);
  EXPECT_EQ(owner["info"]["token"], client.user["token"]);
  // The account moves to the other player all the same. It pays 0 because its "rewarded" mark
  // moves with it.
  EXPECT_EQ(other.Ask("social.login", nina)["reward"], Json(0));
  EXPECT_EQ(StatusOf(client, "11"), "bound_to_other_user");
  EXPECT_TRUE(client.Ask("user.profile")["socials"].Items().empty());

  // The first client was paid for vk/11, so it gets 0 for both. The other has had nothing yet: 12
  // brings it 5,000, and after that 16 brings it 0.
  for (const char* person : {"12", "16"}) {
    EXPECT_EQ(client.Ask("social.login", LogInTo(client, person))["reward"], Json(0))
        << "they have had theirs";
    const Json reward = other.Ask("social.login", LogInTo(other, person))["reward"];
    EXPECT_EQ(reward, Json(person == std::string("12") ? 5000 : 0));
  }
}

TEST_F(SocialTest, WhoOnlyAskedForANetworkStaysAGuest) {
  // The network's entry is there, but a null id must count as no account: the status stays "new",
  // and logging out adds nothing to the list.
  server.Switch("set social.vk.id null");  // as earlier versions left it
  EXPECT_EQ(StatusOf(client, "11"), "new");
  for (TestClient* one : {&client, &other}) {
    one->Ask("social.logout", Json::Object{{"social_net", "vk"}});
    EXPECT_TRUE(one->Ask("user.profile")["socials"].Items().empty());

    // What a guest has paid goes along to the account that plays on the device next.
    const Json order = Json::Object{
        {"productId", "coins_1"}, {"account", "1"}, {"developerPayload", one->user["uid"].Text() + ",1"}};
    const Json receipt = Json::Parse(one->http.Post("/phone/buy", order.Write(), "application/json")->body);
    // The receipt was made out with the uid of the user before, and is confirmed by this new one.
    one->CreateUser();
    one->StartSession();
    one->Ask("purchase.confirm",
             Json::Object{{"purchaseData", receipt["json"]}, {"signature", receipt["signature"]}});
    EXPECT_GT(Money(*one), 10'000);
  }
}

TEST_F(SocialTest, WhoPlayedElsewhereIsFoundAgain) {
  const Json vera = client.Ask("social.status", LogInTo(client, "13"))["info"];
  EXPECT_EQ(vera["level"], Json(12));
  EXPECT_FALSE(vera["lastActivityAt"].Text().empty());
  // Asking from another device must lead to the same player, not to one made up for each question.
  EXPECT_EQ(other.Ask("social.status", LogInTo(other, "13"))["info"]["uid"], vera["uid"]);
}

TEST_F(SocialTest, NobodyComesInByAnotherOnesName) {
  Json nina = LogInTo(client, "11");
  // No token, an empty one, and a real one that belongs to somebody else.
  for (const Json& token : {Json(), Json(""), LogInTo(client, "12")["social_token"]}) {
    nina["social_token"] = token;
    EXPECT_EQ(client.CodeOf("social.status", nina), 411);
    EXPECT_EQ(client.CodeOf("social.login", nina), 411);
  }
  // The network does not know this person, so there is no token to be had.
  EXPECT_TRUE(LogInTo(client, "99")["social_token"].IsNull());
}

}  // namespace backend
