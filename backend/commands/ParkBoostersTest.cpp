/*
 * Checks the park's boosters from the client's side: buying them, laying one on a quest, and using
 * it up with the quest's last spin. Each test starts a server of its own with a fixed seed and a
 * new player, so none depends on what another left behind.
 */
#include <gtest/gtest.h>

#include "../Commands.h"
#include "../TestClient.h"

namespace backend {
namespace {

TEST(ParkBoostersTest, EachLiesOnOneQuestAndLetsItsEndBringMore) {
  Server server{{.seed = 1, .project = Project::Duskwater}};
  TestClient client(server.Url());
  client.CreateUser();
  client.StartSession();
  const Json quest = client.Ask("y_slots.slots")["slots"].Items().at(0)["quest"];
  const auto attach = [&](const Json& id) {
    return client.CodeOf("booster.attach", Json::Object{{"questId", id}});
  };
  const auto info = [&] { return client.Ask("booster.info"); };

  client.Buy("coins_3");
  EXPECT_EQ(info()["availableBusters"].Integer(), 3);
  EXPECT_EQ(attach(quest["id"]), WrongRequest) << "too low a level";
  server.Switch("set level 2");
  EXPECT_EQ(attach(77), WrongRequest) << "no such quest";
  EXPECT_EQ(attach(quest["id"]), 0);
  EXPECT_EQ(attach(quest["id"]), WrongRequest) << "it has one";
  // Of the four attempts above one succeeded, so 3 - 1 = 2 are left: refusals must not cost a
  // booster.
  EXPECT_EQ(info()["availableBusters"].Integer(), 2);
  EXPECT_EQ(info()["activeInQuests"], Json(Json::Array{quest["id"]}));

  // The first quest asks for 5 spins, so with 4 done the single spin below finishes it.
  server.Switch("set park.quests.Indians.progress 4");
  Json::Object spin{{"slot", "Indians"}, {"quest_id", quest["id"]}, {"bet", 1}};
  spin["token"] = client.Ask("y_slots.configuration", spin)["token"];
  const Json reply = client.Ask("y_slots.spin", spin);
  // A booster adds one find, listed apart from the two that a quest brings anyway.
  for (const Json& news : reply["notifications"].Items())
    if (news["type"] == "collectionItems") EXPECT_EQ(news["itemsGivenByBooster"].Items().size(), 1u);
  EXPECT_TRUE(reply["questProgress"]["finished"].Truth());
  EXPECT_TRUE(info()["activeInQuests"].Items().empty()) << "it is used up";
  EXPECT_EQ(attach(quest["id"]), WrongRequest) << "the quest is done, and the booster would be lost";
}

TEST(ParkBoostersTest, PacksOfASaleBringAsManyAsTheUsualOnes) {
  Server server{{.seed = 1, .project = Project::Duskwater}};
  TestClient client(server.Url());
  client.CreateUser();
  client.StartSession();
  int64_t before = 0;
  // Gives what this purchase added, not the total. Two packs of one booster each move the total
  // from 0 to 1 to 2, and both calls return 1, whichever is bought first.
  const auto buy = [&](const std::string& pack) {
    client.Buy(pack);
    const int64_t now = client.Ask("booster.info")["availableBusters"].Integer();
    return now - std::exchange(before, now);
  };
  for (const char* size : {"1", "2", "3", "4", "5", "6"})
    EXPECT_EQ(buy(std::string("harvest_") + size), buy(std::string("coins_") + size)) << size;
}

// Nothing at the canal asks for them later.
TEST(ParkBoostersTest, BoostersOfExperienceStartAtOnce) {
  Server server{{.seed = 1, .project = Project::Duskwater}};
  TestClient client(server.Url());
  client.CreateUser();
  client.StartSession();
  // The purchase below is what makes the server take the waiting booster and start it.
  server.Switch(R"(set waitingBoosters {"x2":1800})");
  client.Buy("coins_1");
  EXPECT_EQ(client.Ask("user.profile")["xExp"].Items().size(), 1u);
}

}  // namespace
}  // namespace backend
