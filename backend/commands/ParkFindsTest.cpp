/*
 * Tests how finds from the slots turn into relics, keys and coins, through the same commands that
 * a client sends. The fixture starts a server with a fixed seed and a new player, and sets finds
 * straight in the player's record, so no quest has to be played. Its helpers read counts and
 * balances back from the server's replies, and the tests compare them before and after a
 * collection is handed in.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "../Commands.h"
#include "../TestClient.h"

namespace backend {
namespace {

struct ParkFindsTest : testing::Test {
  Server server{{.seed = 1, .project = Project::Duskwater}};
  TestClient client{server.Url()};

  ParkFindsTest() {
    client.CreateUser();
    client.StartSession();
    client.Ask("y_slots.slots");
  }
  // Sets the count and doesn't add to it: Give({15}, 2) leaves two of item 15, however many there
  // were.
  void Give(std::initializer_list<int> items, int count = 1) {
    for (const int item : items)
      server.Switch("set park.finds." + std::to_string(item) + " " + std::to_string(count));
  }
  int64_t CodeOfCollect(int id, int level) {
    return client.CodeOf("y_slots.collection.collect", Json::Object{{"id", id}, {"lvl", level}});
  }
  int64_t Profile(const char* key) { return client.Ask("user.profile")[key].Integer(); }
  // Of a collection with this number, on either level.
  Json Find(const char* command, int id) {
    const Json reply = client.Ask(command);
    for (const char* level : {"collections", "collections2"})
      for (const Json& collection : reply[level].Items())
        if (collection["id"] == id) return collection;
    return {};
  }
  int64_t CountOf(int collection, int item) {
    for (const Json& one : Find("y_slots.collection.progress", collection)["items"].Items())
      if (one["id"] == item) return one["cnt"].Integer();
    // Tells an item that isn't listed in the collection from one that is listed with a count of
    // zero.
    return -1;
  }
};

// Whoever plays on always gets there: no relic is without a source, and what a slot's keys take can be found
// in the slots before it.
TEST_F(ParkFindsTest, EverythingCanBeCollected) {
  const Json all = client.Ask("y_slots.collection.all");
  std::vector<int64_t> sources, relics;
  int64_t silver = 0;
  for (const Json& slot : client.Ask("y_slots.slots")["slots"].Items()) {
    // A slot's price is taken off before its own collections are counted, so the keys must come
    // from the slots before it.
    silver -= slot["keysSilver"].Integer();
    EXPECT_GE(silver, 0) << slot.Write();
    int64_t found = 0;
    for (const Json& collection : all["collections"].Items()) {
      const auto isHere = [&](const Json& item) { return item["slotId"] == slot["id"]; };
      const auto& items = collection["items"].Items();
      found += std::ranges::count_if(items, isHere);
      // A collection that is spread over several slots adds no key in any of them, which keeps the
      // estimate on the low side.
      if (std::ranges::all_of(items, isHere)) ++silver;
    }
    EXPECT_GT(found, 0) << slot.Write();
  }
  for (const Json& collection : all["collections"].Items()) sources.push_back(collection["item2"].Integer());
  for (const Json& collection : all["collections2"].Items())
    for (const Json& item : collection["items"].Items()) relics.push_back(item["id"].Integer());
  // Compared as sorted lists and not as sets, so a relic that two collections bring fails as
  // surely as one that none brings.
  std::ranges::sort(sources);
  std::ranges::sort(relics);
  EXPECT_EQ(sources, relics);
}

TEST_F(ParkFindsTest, ACompleteCollectionBringsARelicAndOneSilverKey) {
  EXPECT_EQ(CodeOfCollect(1, 1), WrongRequest);
  EXPECT_EQ(CodeOfCollect(77, 1), WrongRequest);
  Give({11, 12, 13, 14}, 2);
  EXPECT_EQ(CodeOfCollect(1, 1), WrongRequest) << "one is missing";
  Give({15}, 2);
  const int64_t coins = Profile("money"),
                price = Find("y_slots.collection.all", 1)["rewardInCoins"].Integer();
  EXPECT_EQ(CodeOfCollect(1, 1), 0);
  EXPECT_EQ(Profile("keysSilver"), 1);
  EXPECT_EQ(Profile("money"), coins);
  // Two were given and one was handed in, so 2 - 1 = 1 is left for the second round below.
  EXPECT_EQ(CountOf(1, 11), 1);
  EXPECT_EQ(CountOf(90, 51), 1);
  EXPECT_TRUE(Find("y_slots.collection.progress", 1)["alreadyCollect"].Truth());
  EXPECT_EQ(CodeOfCollect(1, 1), 0) << "there were two of each";
  EXPECT_EQ(Profile("keysSilver"), 1);
  EXPECT_EQ(Profile("money"), coins + price);
  EXPECT_EQ(CodeOfCollect(1, 1), WrongRequest);
}

TEST_F(ParkFindsTest, RelicsBringGoldKeys) {
  const auto help = [&] { return client.Ask("y_slots.collection.goldTutor").Write(); };
  Give({11, 13, 14, 15, 51, 52});
  EXPECT_EQ(help(), R"({"items":[],"slot":0})");
  const int64_t coins = Profile("money");
  EXPECT_EQ(CodeOfCollect(90, 2), 0);
  EXPECT_EQ(Profile("keysGold"), 1);
  EXPECT_GT(Profile("money"), coins);
  EXPECT_EQ(help(), R"({"items":[],"slot":0})") << "the harbour's finds lie in a closed slot";
  // Relic 51 is now the missing one. Of its finds 11 to 15, only 12 wasn't given, so the help
  // names 12 and its slot.
  server.Switch("set park.finds.52 1");
  EXPECT_EQ(help(), R"({"items":[12],"slot":1})");
}

}  // namespace
}  // namespace backend
