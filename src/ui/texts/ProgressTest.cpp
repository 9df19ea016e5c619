/*
 * Checks that rounding doesn't let progress short of its goal look complete, by running one table
 * of cases through both ShortProgress and PercentOf.
 */
#include <gtest/gtest.h>

#include "Progress.h"
#include "engine/TestWorld.h"

namespace ui {
namespace {

TEST(ProgressTest, NothingUnfinishedReadsAsIfItWereDone) {
  const engine::TestWorld world;
  const struct {
    int64_t progress, goal;
    const char* shown;
    double percent;
  } cases[] = {{0, 10, "0", 0},
               {11, 12, "11", 91.67},
               {1999, 2000, "1.99K", 99.95},
               {24'999, 25'000, "24.99K", 99.99},
               {25'000, 25'000, "25K", 100},
               {2'499'999, 2'500'000, "2.49M", 99.99},
               {12'345, 12'345, "12.35K", 100}};
  for (const auto& [progress, goal, shown, percent] : cases) {
    EXPECT_EQ(ShortProgress(progress, goal), shown);
    // 24,999 of 25,000 would be 99.996 percent and are held at 99.99, the most that two digits
    // allow below the goal.
    EXPECT_NEAR(PercentOf(double(progress) / double(goal), 2), percent, 0.005);
  }
}

}  // namespace
}  // namespace ui
