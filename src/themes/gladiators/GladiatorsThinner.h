#pragma once

#include "slot_machine/reels/ReelThinner.h"

namespace themes::gladiators {

// A tall fighter on whom a wild has appeared is shown in pieces of one cell. What is left of him outside of
// the window becomes such pieces as well, as soon as the reel turns.
class GladiatorsThinner : public slot_machine::ReelThinner {
 public:
  void SetupNotThinnableRegion(int, int, int) override {}
  std::shared_ptr<const app::IReel> GetThinnedReel(const app::IReel& reel, int reelNumber) override;

  std::vector<int> bigIcons{1, 2, 3, 4};
  int bigIconHeight = 3;
  int iconIdShift = 10;
  DESCRIBE(GladiatorsThinner, (ReelThinner), bigIcons, bigIconHeight, iconIdShift)
};

}  // namespace themes::gladiators
