/*
 * Checks which islands the map derives from a server reply, and when it asks for a new one. The
 * first test parses a handwritten reply against two mounted slots and compares the islands level
 * by level. The second plays against a test server whose level changes without the game knowing,
 * so quests of the old level show that no new answer was fetched.
 */
#include <gtest/gtest.h>

#include "SlotXMap.h"
#include "app/services/TestGame.h"
#include "engine/content/TestContent.h"

namespace sibling::quest_map {
namespace {

using app::SlotXQuestTypes;
using framework::JsonObject;

TEST(SlotXMapTest, SmallIslandsBelongToTheSlotBeforeThem) {
  engine::TestWorld world;
  world.assets.Mount(
      "", std::make_unique<engine::TestContent>(engine::TestContent::Files{
              {"settings/slotgameslotsinfo.json", R"({"slotsInfo": [{"slotId": "A"}, {"slotId": "B"}]})"}}));
  // The entries are out of order, and some name no slot or one that the settings lack. Only A at 1
  // and B at 4 may count, so 9 still belongs to B, and its unknown kind "fly" stays Undefined.
  auto map = JsonObject(
                 R"({"quests":[],"map":[{"slot":"B","level":4},{"slot":"0","level":5},{"slot":"A","level":1},
      {"slot":"Unknown","level":9},{"level":20},{"level":2000000000}],
      "typesIslands":{"hard":[5],"bonus":[3],"new":[{"level":6,"type":"make_n_bets"},{"level":9,"type":"fly"}]}})")
                 .ToObject<SlotXMapInfo>();
  struct Island {
    int level;
    const char *slot, *bigSlot;
    int bigIslandLevel;
    bool isHard = false, isBonus = false;
    SlotXQuestTypes news = SlotXQuestTypes::Undefined;
  };
  for (const Island& expected : {Island{1, "A", "A", 1},
                                 {2, "", "A", 1},
                                 {3, "", "A", 1, false, true},
                                 {4, "B", "B", 4},
                                 {5, "", "B", 4, true},
                                 {6, "", "B", 4, false, false, SlotXQuestTypes::make_n_bets},
                                 {9, "", "B", 4}}) {
    const IslandData island = map.IslandAt(expected.level);
    EXPECT_EQ(island.slot, expected.slot) << expected.level;
    EXPECT_EQ(island.bigSlot, expected.bigSlot) << expected.level;
    EXPECT_EQ(island.bigIslandLevel, expected.bigIslandLevel) << expected.level;
    EXPECT_EQ(island.isHard, expected.isHard) << expected.level;
    EXPECT_EQ(island.isBonus, expected.isBonus) << expected.level;
    EXPECT_EQ(island.newQuestType, expected.news) << expected.level;
  }
  EXPECT_EQ(map.IslandCount(30), 10'000) << "so many can be drawn";
  // With the last level at 20, a player at 1 gets 20 islands, but one at 30 gets 40, ten beyond
  // their own.
  map.lastLevel = 20;
  EXPECT_EQ(map.IslandCount(1), 20);
  EXPECT_EQ(map.IslandCount(30), 40) << "it goes on behind the last island";
}

// Only what is played changes the map, or another player.
TEST(SlotXMapTest, TheServerIsAskedAnewOnceThePlayerHasPlayed) {
  backend::Server server{{.seed = 1, .project = backend::Project::Cobbleton}};
  app::TestGame game(server, "cobbleton");
  SlotXMap& map = SlotXMap::Current();
  // Steps at least two seconds, 20 times 0.1, and longer while a request runs. The first quest's
  // id divided by ten is the level it was made for.
  const auto levelAfter = [&](auto change) {
    change();
    map.Update();
    for (int i = 0; i < 20 || map.IsUpdating(); ++i) game.world.Step(0.1);
    return map.Now().quests.at(0)->Id() / 10;
  };
  EXPECT_EQ(levelAfter([] {}), 1);
  // Nothing was played in the game, so Update must leave the quests of level 1.
  EXPECT_EQ(levelAfter([&] { server.Switch("set level 5"); }), 1);
  EXPECT_EQ(levelAfter([] { app::ServiceProvider::serverConnection->Cache().OnCommand("x_slots.spin"); }),
            5);
  server.Switch("set level 6");
  EXPECT_EQ(levelAfter([&] { map.OnPlayerChanged(); }), 6);
}

}  // namespace
}  // namespace sibling::quest_map
