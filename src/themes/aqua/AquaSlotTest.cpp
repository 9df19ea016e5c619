/*
 * Plays the slot against the test backend with scripted spins: the search in the cabin, icons held
 * over a respin or until the next spin, and free spins that survive a restart. Held and Animal
 * read what covers the cells at that moment, so the tests differ mainly in when they ask.
 */
#include <gtest/gtest.h>

#include "AquaBonusGame.h"
#include "AquaFreeSpinBigIconSelectExtraParser.h"
#include "slot_machine/reel_actions/FreezeIconsInSight.h"
#include "themes/SlotVisit.h"

namespace themes::aqua {
namespace {

struct AquaSlotTest : SlotTest {
  AquaSlotTest() : SlotTest("Aqua") {}
  // Goes reel by reel from the left, so front() is the held cell on the leftmost reel.
  std::vector<std::string> Held() {
    std::vector<std::string> cells;
    for (int reel = 0; reel < 5; ++reel)
      for (int row = 0; row < 3; ++row)
        if (Find<slot_machine::FreezeIconsInSight>().GetItem({reel, row}))
          cells.push_back(app::ItemLocation(reel, row).ToString());
    return cells;
  }
  // Cell (2, 0) stands for all that the animal covers; 0 means that there is none.
  int Animal() {
    const auto icon = Find<AquaFreeSpinBigIconSelectExtraParser>().GetItem({2, 0});
    return icon ? icon->ItemId() : 0;
  }
};

TEST_F(AquaSlotTest, WhateverIsTouchedInTheCabinHidesTheNextFind) {
  const int64_t money = visit->BackendsMoney();
  auto& game = Find<AquaBonusGame>();
  int touched = 0;
  visit->play = [&] {
    if (!game.Owner().IsActive() || touched > 5) return;
    // Touches 9, 9, 8, 8, 7, 7. The second touch of a thing must not use up a find, so the three
    // steps go to 9, 8 and 7.
    game.Find(9 - touched / 2);  // each twice
    ++touched;
  };
  Spin(R"(lose {"extra":{"aqua.bonusGame":{"steps":[5,0,12],"reward":175}}})");
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(touched, 6);
  // The steps 5, 0 and 12 add up to 17, and the light has to fall on thing 7, the last one
  // touched.
  EXPECT_EQ(game.pointsController->points->Text(), "17");
  EXPECT_EQ(game.collectItem->transform.Position().x, game.things[7]->transform.Position().x);
  // The spin costs 10, and the reward of 175 comes on top once.
  EXPECT_EQ(visit->BackendsMoney(), money - 10 + 175);
  visit->ExpectBalance();
}

TEST_F(AquaSlotTest, APearlIsHeldWhileTheReelsSpinOnceMore) {
  Spin("respin");
  while (visit->spins->respins == 0) visit->Step();
  const auto held = Held();
  ASSERT_FALSE(held.empty());
  EXPECT_TRUE(held.front().starts_with("(2, ")) << held.front();
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(Held(), std::vector<std::string>());
  visit->ExpectBalance();
}

TEST_F(AquaSlotTest, WhatAPlainSpinHoldsGoesWithTheNextOne) {
  SpinToEnd(R"(lose {"extra":{"transformation.freeze":[[0,1]]}})");
  EXPECT_EQ(Held(), std::vector<std::string>{"(0, 1)"});
  Spin(R"(lose {"extra":{"transformation.freeze":[[4,2]]}})");
  // The old cell is free as soon as the next spin has begun; the new one is held only after the
  // reels have landed.
  EXPECT_EQ(Held(), std::vector<std::string>());
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(Held(), std::vector<std::string>{"(4, 2)"});
}

TEST_F(AquaSlotTest, FreeSpinsKeepTheirAnimalAndPearlsOverARestart) {
  Spin("free");
  while (visit->spins->free < 8) visit->Step();
  const int animal = Animal();
  const auto held = Held();
  EXPECT_TRUE(animal >= 11 && animal <= 13) << animal;
  EXPECT_FALSE(held.empty());

  // Opens the slot anew in the middle of the free spins. Animal and pearls then have to come back
  // from the saved state, before any further spin.
  visit->Open();
  while (!visit->machine->HasConfiguration()) visit->Step();
  visit->game.world.Step(0.1);
  EXPECT_EQ(Animal(), animal);
  for (const auto& cell : held) EXPECT_EQ(std::ranges::count(Held(), cell), 1) << cell;
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(Held(), std::vector<std::string>());

  Spin("lose");
  EXPECT_TRUE(visit->WaitUntilReady());
  // The animal outlasts the free spins and goes only with the plain spin after them.
  EXPECT_EQ(Animal(), 0);
  visit->ExpectBalance();
}

}  // namespace
}  // namespace themes::aqua
