/*
 * Plays the slot through scripted spins and counts the icons on its reels by id. One test follows
 * the special icon through free spins and a reopening, the other checks reels filled by a single
 * reply.
 */
#include <gtest/gtest.h>

#include "BookOfRaBookSpinExtraParser.h"
#include "themes/SlotVisit.h"

namespace themes::bookofra {
namespace {

struct BookOfRaSlotTest : SlotTest {
  BookOfRaSlotTest() : SlotTest("BookOfRa") {}
  size_t CountIcons(const std::function<bool(int)>& isMeant) {
    return visit->machine->GetItems([&](const app::IReelItem& icon) { return isMeant(icon.ItemId()); })
        .size();
  }
  int Special() {
    const auto& gold = visit->game.world.Root().Find<BookOfRaBookSpinExtraParser>()->GetGoldIcons();
    return gold.empty() ? -1 : gold.front();
  }
};

TEST_F(BookOfRaSlotTest, FreeSpinsShowTheirIconInGoldAlsoAfterARestart) {
  Spin("free");
  while (visit->spins->free < 4) visit->Step();
  const int special = Special();
  ASSERT_TRUE(special >= 1 && special <= 8) << special;
  // Gold adds 10 to the id: a special icon 5 shows as 15, and no plain 5 may be left.
  EXPECT_EQ(CountIcons([&](int id) { return id == special; }), 0);

  visit->Open();
  while (!visit->machine->HasConfiguration()) visit->Step();
  visit->game.world.Pass(1.5);
  EXPECT_EQ(Special(), special);
  EXPECT_EQ(CountIcons([&](int id) { return id == special; }), 0);

  EXPECT_TRUE(visit->WaitUntilReady(300));
  visit->ExpectBalance();
  Spin("lose");
  EXPECT_TRUE(visit->WaitUntilReady());
  // The gold ids of icons 1 to 8 are 11 to 18; an ordinary spin afterwards shows none.
  EXPECT_EQ(CountIcons([](int id) { return id > 10 && id < 19; }), 0);
}

TEST_F(BookOfRaSlotTest, GoldFillsReels) {
  Spin(R"(lose {"extra":{"reels":[1,3,9],"icon":5}})");
  EXPECT_TRUE(visit->WaitUntilReady());
  // Reels 1 and 3 give 2 * 3 rows = 6; the 9 in the reply adds nothing.
  EXPECT_EQ(CountIcons([](int id) { return id == 15; }), 6);
  for (const int reel : {1, 3})
    for (int row = 0; row < 3; ++row) EXPECT_EQ(visit->machine->GetItem({reel, row})->ItemId(), 15);
}

}  // namespace
}  // namespace themes::bookofra
