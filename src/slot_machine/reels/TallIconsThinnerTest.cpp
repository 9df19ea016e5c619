/*
 * Checks on short strips which runs of tall icons are broken into pieces, with a height of 3 rows.
 */
#include <gtest/gtest.h>

#include "Reel.h"
#include "TallIconsThinner.h"
#include "engine/TestWorld.h"

namespace slot_machine {
namespace {

using Strip = std::vector<int>;

TEST(TallIconsThinnerTest, ShowsWhatIsLeftInPieces) {
  engine::TestWorld world;
  auto& thinner = world.Root().AddChild("Thinner").Add<TallIconsThinner>();
  thinner.tallIcons = {1, 2, 3, 4};
  thinner.pieces = {11, 12, 13, 14};
  // In {4, 6, 11, 9, 5, 4} the run starts at index 5 and goes on at 0: two cells, so both become
  // 14. One more 4 makes it whole.
  const struct {
    Strip strip, shown;  // none when nothing changes
  } cases[] = {{{5, 1, 1, 1, 6, 2, 2, 2}, {}},
               {{5, 1, 1, 9, 6, 2, 2, 2}, {5, 11, 11, 9, 6, 2, 2, 2}},
               {{4, 4, 6, 11, 9, 5, 4}, {}},  // beyond the end it goes on
               {{4, 6, 11, 9, 5, 4}, {14, 6, 11, 9, 5, 14}},
               {{3, 3, 3, 3}, {}},
               {{1, 9, 6}, {11, 9, 6}}};
  for (const auto& [strip, shown] : cases) {
    const Reel reel(std::make_shared<Strip>(strip));
    const auto thinned = thinner.GetThinnedReel(reel, 0);
    // No result counts as an empty strip, so a copy without changes would fail too.
    EXPECT_EQ(thinned ? thinned->GetItems(0, thinned->Count()) : Strip(), shown)
        << testing::PrintToString(strip);
  }
}

}  // namespace
}  // namespace slot_machine
