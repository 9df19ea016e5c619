/*
 * Checks PlaceOnFriendsBar with a table of steps, numbers of friends and expected places, at an
 * offset of 0.2.
 */
#include <gtest/gtest.h>

#include "FriendsProgressComponent.h"

namespace social {
namespace {

TEST(FriendsTest, EachNumberOfFriendsHasItsPlaceOnTheBar) {
  using Steps = std::vector<FriendsRewardStep>;
  const Steps steps{{1, 1000}, {3, 5000}, {5, 12000}};
  struct Case {
    Steps steps;
    int friends;
    float place;
  };
  // Below the first step the bar grows in proportion, and far beyond the last it stops at 1. A
  // first step at 0 friends must not divide by zero.
  for (const auto& [way, friends, place] :
       std::vector<Case>{{steps, 0, 0},
                         {steps, 1, 0.2f},
                         {steps, 2, 0.35f},
                         {steps, 5, 0.8f},
                         {steps, 50, 1},
                         {{{4, 100}}, 2, 0.4f},  // a single step stands at the right end
                         {{{4, 100}}, 4, 0.8f},
                         {{{0, 100}, {2, 200}}, 0, 0.2f},
                         {{}, 3, 0}})
    EXPECT_FLOAT_EQ(PlaceOnFriendsBar(friends, way, 0.2f), place) << way.size() << " steps, " << friends;
}

}  // namespace
}  // namespace social
