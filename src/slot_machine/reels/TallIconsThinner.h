#pragma once

#include "ReelThinner.h"

namespace slot_machine {

// A tall icon on which another one has appeared is shown in pieces of one cell. What is left of it outside of
// the window becomes such pieces as well, as soon as the reel turns.
class TallIconsThinner : public ReelThinner {
 public:
  void SetupNotThinnableRegion(int, int, int) override {}
  std::shared_ptr<const app::IReel> GetThinnedReel(const app::IReel& reel, int reelNumber) override;

  std::vector<int> tallIcons, pieces;  // each with its piece
  int height = 3;                      // rows
  DESCRIBE(TallIconsThinner, (ReelThinner), tallIcons, pieces, height)
};

}  // namespace slot_machine
