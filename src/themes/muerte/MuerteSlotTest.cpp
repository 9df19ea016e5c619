/*
 * Plays whole spins with scripted answers and checks what the bonus features show and pay. Each
 * test finds its components in the scene, sets a callback in visit->play that watches or pushes
 * things while a spin runs, then plays to the end and compares. The callback captures locals by
 * reference, so what it has seen can be checked afterwards.
 */
#include <gtest/gtest.h>

#include <set>

#include "MuerteBigIcon.h"
#include "MuerteBonusWheelExtraParser.h"
#include "themes/SlotVisit.h"

namespace themes::muerte {
namespace {

struct MuerteSlotTest : SlotTest {
  MuerteSlotTest() : SlotTest("Muerte") {}
};

TEST_F(MuerteSlotTest, UnpaintedSkullsBecomeTheIconThatTheLastSpinHasNamed) {
  auto& next = Find<MuerteNextIconExtraParser>();
  auto& strips = Find<MuerteIconSubstitute>();
  const auto reel = visit->machine->Configuration()->reels->GetReel(0);
  const auto turned = [&] {
    const auto changed = strips.GetThinnedReel(*reel, 0);
    return changed ? changed->GetItems(0, changed->Count()) : reel->GetItems(0, reel->Count());
  };
  // A target is set even before the first spin here: the strip has three skulls of id 10, as the
  // end of this test shows, and none of them is left.
  const auto before = turned();
  EXPECT_EQ(std::ranges::count(before, 10), 0);

  PlayToEnd(R"(lose {"extra":{"deadDay.nextIcon":5}})");
  EXPECT_EQ(next.TargetIconId(), 5);
  EXPECT_EQ(next.picture->sprite.Get(), next.icons[4].Get());
  EXPECT_EQ(Find<MuerteIconChanger>().TryFindSubstituteForItem(10), 5);
  EXPECT_EQ(Find<MuerteIconChanger>().TryFindSubstituteForItem(4), 4);
  // The three skulls join the fives that the strip has anyway.
  EXPECT_EQ(std::ranges::count(turned(), 5), std::ranges::count(reel->GetItems(0, reel->Count()), 5) + 3);

  // Without a target the strip comes back unchanged, with its three skulls, and the picture is
  // hidden.
  next.SetTargetIconId(-1);
  EXPECT_EQ(std::ranges::count(turned(), 10), 3);
  EXPECT_FALSE(next.picture->Owner().IsActive());
}

TEST_F(MuerteSlotTest, ALargeSkullLiesOverItsReelsUntilTheSpinIsOver) {
  auto& square = Find<MuerteBigIconExtraParser>();
  const struct {
    std::string icon;
    // Id of the large item, ten above the icon that the server names: 1 gives 11 and 4 gives 14.
    // With -1 none may be seen, so 0 remains.
    int shown;
  } cases[] = {{"1", 11}, {"4", 14}, {"-1", 0}};
  for (const auto& [icon, shown] : cases) {
    SCOPED_TRACE(icon);
    int seen = 0;
    visit->play = [&] {
      // Has to be looked up during the spin, since the large item is gone once the spin is over.
      if (const auto large = square.GetItem({1, 2})) seen = large->ItemId();
      EXPECT_FALSE(square.GetItem({3, 0}));
    };
    PlayToEnd(R"(lose {"extra":{"deadDay.squareIcon":)" + icon + "}}");
    EXPECT_EQ(seen, shown);
    EXPECT_FALSE(square.GetItem({1, 2}));
  }
}

TEST_F(MuerteSlotTest, TheWheelBringsFreeSpinsWithOneIcon) {
  auto& wheel = Find<MuerteWheel>();
  auto& next = Find<MuerteNextIconExtraParser>();
  std::set<int> icons;
  int shown = 0;
  bool wasOpen = false;
  // The choice fails until the wheel has opened a second time.
  server.Switch("fail slot.choose 500");
  visit->play = [&] {
    const bool isOpen = wheel.Owner().IsActive();
    // Counts only changes from closed to open, not each call while the wheel stays open. The
    // second opening lets the server answer properly, so that the spin can end.
    if (isOpen && !std::exchange(wasOpen, isOpen) && ++shown == 2) server.Switch("ok");
    wasOpen = isOpen;
    // Only sets a flag, so it may be called at any time. Show clears that flag when it starts,
    // therefore a push must come after it; repeating the call sees to that.
    wheel.SpinToTargetSector();
    if (visit->machine->IsFreeSpin() && visit->machine->FreeSpinsLeft() > 0)
      icons.insert(next.TargetIconId());
  };
  PlayToEnd(R"(choice {"with":"freeSpins"})");
  EXPECT_EQ(shown, 2) << "the answer that failed gives the wheel back";
  EXPECT_GE(visit->spins->free, 7);
  // The target must stay the same through all the free spins, so the set ends with a single id.
  EXPECT_EQ(icons.size(), 1u);
  visit->play = [] {};
  visit->ExpectBalance();
}

TEST_F(MuerteSlotTest, TheBalanceHasTheWinOnceWhileTheWheelIsShown) {
  auto& wheel = Find<MuerteWheel>();
  int64_t win = 0;
  visit->play = [&] {
    // Checks once, at the first moment when the wheel is open and a win is displayed.
    if (win == 0 && wheel.Owner().IsActive()) {
      win = visit->display->Win();
      EXPECT_EQ(visit->display->Money(), visit->BackendsMoney());
    }
    wheel.SpinToTargetSector();
  };
  // A spin may bring the wheel without a win, so up to 20 are tried until one has both.
  for (int i = 0; i < 20 && win == 0; ++i) PlayToEnd(R"(choice {"with":"freeSpins"})");
  EXPECT_GT(win, 0);
}

TEST_F(MuerteSlotTest, ThePlayerBreaksAnimalsUntilOneIsEmpty) {
  auto& wheel = Find<MuerteWheel>();
  auto& game = Find<MuerteBonusGame>();
  int64_t found = 0;
  int hits = 0;
  visit->play = [&] {
    wheel.SpinToTargetSector();
    if (!game.Owner().IsActive() || game.StepsLeft() == 0) return;
    const size_t left = game.StepsLeft();
    game.Hit(hits);
    // Hits the same animal again, which must not use up another step: of 4 steps left, 3 remain
    // after both blows.
    game.Hit(hits++);  // a second blow
    EXPECT_EQ(game.StepsLeft(), left - 1);
  };
  const int64_t money = visit->BackendsMoney();
  PlayToEnd(R"(choice {"with":"bonusGame"})");
  found = game.pointsController->GetPoints();
  EXPECT_GE(hits, 4);
  EXPECT_GT(found, 0);
  EXPECT_EQ(visit->spins->picks, 1);
  // The spin costs 10 and each point pays 10: 7 points give at least 60 more than before. The spin
  // itself may add a win, hence no exact value.
  EXPECT_GE(visit->BackendsMoney(), money - 10 + 10 * found);
  visit->play = [] {};
  visit->ExpectBalance();
}

}  // namespace
}  // namespace themes::muerte
