/*
 * Checks the thinner on short strips written by hand, and the features of the slot by playing it
 * against a test server. The slot tests share one pattern: Spin or a server switch sets the scene,
 * visit->play holds what to do or look at while the visit runs, and WaitUntilReady drives it until
 * the slot is free again.
 */
#include <gtest/gtest.h>

#include "JungleBonusGame.h"
#include "JungleReelThinner.h"
#include "engine/TestWorld.h"
#include "slot_machine/reels/Reel.h"
#include "themes/SlotVisit.h"

namespace themes::jungle {
namespace {
using slot_machine::Reel;

// Thins the strip as reel 0. A refusal, which is a null reel, comes back as an empty strip.
std::vector<int> Thin(JungleReelThinner& thinner, std::vector<int> strip) {
  const Reel reel(std::make_shared<std::vector<int>>(std::move(strip)));
  const auto thinned = thinner.GetThinnedReel(reel, 0);
  return thinned ? thinned->GetItems(0, thinned->Count()) : std::vector<int>();
}

TEST(JungleReelThinnerTest, LeavesOutWhatComesTooOften) {
  engine::TestWorld world;
  auto& thinner = world.Root().AddChild("Thinner").Add<JungleReelThinner>();
  using Strip = std::vector<int>;
  // The fourth 1 would weigh 2.5 and goes. While 2 and 3 pass, the weight sinks to 1.5, so the
  // last 1 arrives at exactly 2 and stays.
  EXPECT_EQ(Thin(thinner, {1, 1, 1, 1, 2, 3, 1}), (Strip{1, 1, 1, 2, 3, 1}));
  // Taking turns, neither icon ever weighs more than 1.
  EXPECT_EQ(Thin(thinner, {1, 2, 1, 2, 1, 2}), (Strip{1, 2, 1, 2, 1, 2}));
  // The first of the two entries must count: with an increase of 9 no 1 would be left. Icon 2 has
  // no entry and follows the defaults.
  thinner.items = {{.id = 1, .relax = 0.5f, .increase = 0}, {.id = 1, .relax = 0.5f, .increase = 9}};
  EXPECT_EQ(Thin(thinner, {1, 1, 1, 1, 2, 2, 2, 2}), (Strip{1, 1, 1, 1, 2, 2, 2}));

  thinner.items.clear();
  thinner.SetupNotThinnableRegion(1, 0, 2);  // of another reel
  thinner.SetupNotThinnableRegion(0, 2, 3);
  // Weighing alone gives 1, 1, 1, 2, 3. The three resting icons from index 2 are then written over
  // the end of it.
  EXPECT_EQ(Thin(thinner, {1, 1, 1, 1, 1, 2, 3}), (Strip{1, 1, 1, 1, 1})) << "what is seen stays";
  thinner.increase = 9;
  EXPECT_EQ(Thin(thinner, {1, 2, 3, 4}), Strip()) << "nothing would be left";
}

struct JungleSlotTest : SlotTest {
  JungleSlotTest() : SlotTest("Jungle") {}
  JungleBonusGame& Game() { return Find<JungleBonusGame>(); }
  // Gives the room at most 300 steps to open, so a game that never starts fails the test instead
  // of hanging it.
  bool WaitForGame() {
    for (int i = 0; i < 300 && !Game().Owner().IsActive(); ++i) visit->Step();
    return Game().Owner().IsActive();
  }
  std::set<int> IconsSeenUntilReady() {
    std::set<int> ids;
    visit->play = [&] {
      for (const auto& icon : visit->game.world.Root().FindAll<slot_machine::SimpleSlotIcon>())
        ids.insert(icon->ItemId());
    };
    EXPECT_TRUE(visit->WaitUntilReady());
    return ids;
  }
};

TEST_F(JungleSlotTest, ALargeAnimalCoversThreeReelsForAWhile) {
  Spin(R"(lose {"extra":{"jungle.square":{"reels":[0,1,2],"icon":3}}})");
  // The server's icon 3 is shown as item 14, because the big icons begin at 11.
  EXPECT_TRUE(IconsSeenUntilReady().contains(14));
  Spin(R"(lose {"extra":{"jungle.square":{"reels":[0,1,2],"icon":-1}}})");  // none
  EXPECT_EQ(IconsSeenUntilReady().count(14), 0u);
  visit->ExpectBalance();
}

TEST_F(JungleSlotTest, TheLemurTurnsIconsIntoWilds) {
  Spin("free");
  server.Switch("set slots.Jungle.freeSpinsLeft 60");
  std::vector<app::ItemLocation> cells;
  size_t wilds = 0;
  visit->play = [&] {
    const auto last = visit->machine->LastSpinParameters();
    // Looks just once, at the first respin whose data have arrived; once cells are filled, later
    // calls leave them alone.
    if (!last || !last->DataAreArrived() || !last->IsReSpin() || !cells.empty()) return;
    cells = app::ExtraSpinActionsParserExtension::GetLocations(last->Spin()->extra.GetArray("jungle.mowgli"));
    for (const auto& cell : cells) wilds += visit->machine->GetItem(cell)->ItemId() == 9;
    // Many free spins gave the change time to turn up; now that it has been seen, one is enough to
    // end the wait.
    server.Switch("set slots.Jungle.freeSpinsLeft 1");
  };
  ASSERT_TRUE(visit->WaitUntilReady(300));
  EXPECT_GE(cells.size(), 2u);
  EXPECT_EQ(wilds, cells.size()) << "the change comes before the respin shows its wins";
  visit->ExpectBalance();
}

TEST_F(JungleSlotTest, ThreeThrowsAreAllThatThereIs) {
  Spin("choice");
  ASSERT_TRUE(WaitForGame());
  const int64_t money = visit->display->Money();
  int throws = 0;
  // Goes round the four palms on every call, so many choices meet a locked palm, an empty basket
  // or an answer still on its way.
  visit->play = [&] { Game().ChoosePalm(throws++ % 4); };  // faster than coconuts fall
  ASSERT_TRUE(visit->WaitUntilReady());
  EXPECT_GT(throws, 10);
  EXPECT_GT(visit->display->Money(), money);
  visit->ExpectBalance();
}

TEST_F(JungleSlotTest, AThrowThatFailedIsGivenBackAndAGameGoesOnAfterARestart) {
  for (const std::string trouble : {"fail slot.choose 500", "lose slot.choose", "break slot.choose", "ok"}) {
    SCOPED_TRACE(trouble);
    // The last round left a play that throws at palm 2; it must not touch the new game before the
    // trouble is set.
    visit->play = [] {};
    ASSERT_TRUE(visit->WaitUntilReady());
    Spin("choice");
    ASSERT_TRUE(WaitForGame());
    const int64_t money = visit->BackendsMoney();
    Game().ChoosePalm(0);
    visit->game.world.Pass(5);
    server.Switch(trouble);
    Game().ChoosePalm(0);
    visit->game.world.Pass(5);
    server.Switch("ok");
    // The last round has no trouble on the server; the slot is opened anew in the middle of the
    // game instead.
    if (trouble == "ok") visit->Open();
    ASSERT_TRUE(WaitForGame());
    visit->play = [&] { Game().ChoosePalm(2); };
    ASSERT_TRUE(visit->WaitUntilReady());
    visit->game.world.TakeErrors();
    EXPECT_GT(visit->BackendsMoney(), money);
    visit->ExpectBalance();
  }
}

TEST_F(JungleSlotTest, AGameWithoutThrowsIsOver) {
  const int64_t money = visit->display->Money();
  server.Switch(R"(set slots.Jungle.bonusGame {"picksLeft":0,"coins":50})");
  visit->play = [] {};
  visit->Open();
  ASSERT_TRUE(WaitForGame());
  // Nobody throws here: StartGame finds no steps left and finishes with the saved coins.
  EXPECT_TRUE(visit->WaitUntilReady(10));
  EXPECT_FALSE(Game().Owner().IsActive());
  EXPECT_EQ(visit->display->Money(), money + 50);
}

}  // namespace
}  // namespace themes::jungle
