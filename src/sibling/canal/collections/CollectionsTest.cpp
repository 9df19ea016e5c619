/*
 * Runs the collections against a test server, from sorting and pictures to collecting and the way
 * to a gold key. Give sets the finds on the server and lets the new state arrive, and the tests
 * then read packs through the same calls as the game. Time moves only through Pass, so an answer
 * needs it before anything can be checked.
 */
#include <gtest/gtest.h>

#include "CollectionsSorter.h"
#include "DwUserCollections.h"
#include "GoldKeyUtils.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"

namespace sibling::canal {
namespace {

struct CollectionsTest : testing::Test {
  backend::Server server{{.project = backend::Project::Duskwater}};
  app::TestGame game{server, "duskwater"};

  // By their numbers: finds in the first slot are 11 to 15 and 41, in the second one 21 to 25.
  void Give(const std::string& items) {
    // Replaces all finds, so each call starts from its own list and not from the one before.
    server.Switch("set park.finds " + items);
    DwUserCollections::Current().RequestConfig();
    game.world.Pass(1);
  }
  static std::vector<int> Sorted() {
    std::vector<int> ids;
    for (const CollectionPack& pack : SortCollectionPacks(CollectionPack::All(DwCollectionType::FirstLevel)))
      ids.push_back(pack.id);
    return ids;
  }
};

TEST_F(CollectionsTest, WhatCanBeCollectedComesFirstThenWhatSomebodyAsksFor) {
  game.world.Pass(1);
  EXPECT_EQ(Sorted(), (std::vector{1, 2, 3, 4})) << "somebody asks for a bow";
  Give(R"({"21":1,"22":1,"31":1,"32":1,"33":1})");
  // Drawer 1 is asked for and gets 1 even when empty. The others are above 1, and drawer 3 with
  // three finds goes before drawer 2 with two.
  EXPECT_EQ(Sorted(), (std::vector{1, 3, 2, 4}));
  Give(R"({"21":1,"41":1,"42":1,"43":1})");
  // Drawer 4 is full with 41 to 43 and so passes even the one that is asked for.
  EXPECT_EQ(Sorted(), (std::vector{4, 1, 2, 3}));
}

TEST_F(CollectionsTest, WhatHasNoPictureYetIsAQuestionMark) {
  EXPECT_EQ((DwCollectionItem{11, "bow", "", 1}.Picture()), "finds/bow");
  EXPECT_EQ((DwCollectionItem{99, "newer", "", 1}.Picture()), "tasks/unknown_item");
}

// It is newer than the drawer that will bring it.
TEST_F(CollectionsTest, ARelicThatNoDrawerBringsCantBeHadYet) {
  // The published state is const, so a copy loses the drawer with find 11 and is set in its place.
  // That drawer brought the first relic of the hearth, which now has no source.
  const auto relics = std::make_shared<DwCollectionList>(DwCollections::Current().Now());
  std::erase_if(relics->collections, [](const DwCollection& drawer) { return drawer.Has(11); });
  DwCollections::Current().SetState(std::shared_ptr<const DwCollectionList>(relics));
  const auto hearth = CollectionPack::All(DwCollectionType::SecondLevel).front().items;
  EXPECT_FALSE(hearth[0].isKnown);
  EXPECT_TRUE(hearth[1].isKnown);
}

// An answer that got lost books once, and is shown truly.
TEST_F(CollectionsTest, ACollectionBringsItsRelicOnce) {
  Give(R"({"11":1,"12":1,"13":1,"14":1,"15":1})");
  const auto pack = [] { return CollectionPack::All(DwCollectionType::FirstLevel).front(); };
  ASSERT_TRUE(pack().CanCollect());
  EXPECT_EQ(pack().reward.key, CollectionKeyType::Usual);
  EXPECT_EQ(pack().reward.item.code, "totem");
  server.Switch("lose y_slots.collection.collect");
  std::vector<bool> ends;
  DwUserCollections::Current().Collect(pack(), engine::Vector2(),
                                       [&](bool isCollected) { ends.push_back(isCollected); });
  game.world.Pass(60);
  // The callback hears of a failure, yet the checks below find the relic and the silver key booked
  // once.
  EXPECT_EQ(ends, std::vector{false});
  EXPECT_FALSE(game.world.TakeErrors().empty());
  EXPECT_FALSE(pack().CanCollect());
  EXPECT_EQ(pack().reward.key, CollectionKeyType::None) << "the next time it brings coins";
  EXPECT_EQ(DwUserCollections::Current().CountOf(51), 1);
  EXPECT_EQ(app::ServiceProvider::userServices->CurrentProfile().keysSilver, 1);
}

TEST_F(CollectionsTest, TheWayToAGoldKeyLeadsThroughOpenSlots) {
  Give(R"({"11":1,"52":1})");
  EXPECT_EQ(GoldKeyUtils::GetMostEasilyArtifactsCollection().id, 90);
  // Relic 52 is there and 51 is missing. The drawer that brings 51 has find 11, so 12 to 15 are
  // left.
  EXPECT_EQ(GoldKeyUtils::GetAllGoldKeyItems(), (std::vector{12, 13, 14, 15}));
  EXPECT_EQ(GoldKeyUtils::GetTargetItem({11, 14}, {13}), 13) << "the booster's first";
  // Find 11 is held already and so is no target; 0 stands for none.
  EXPECT_EQ(GoldKeyUtils::GetTargetItem({11}, {}), 0);
  EXPECT_FALSE(GoldKeyUtils::CanCollectGoldKey());
  Give(R"({"51":1,"52":1})");
  EXPECT_TRUE(GoldKeyUtils::CanCollectGoldKey());
  EXPECT_TRUE(GoldKeyUtils::GetAllGoldKeyItems().empty());
}

}  // namespace
}  // namespace sibling::canal
