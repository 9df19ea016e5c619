#pragma once

#include <map>

#include "slot_machine/reels/ReelThinner.h"

namespace themes::jungle {

// Keeps long runs of one icon from rushing by: each further copy weighs more, until other icons have come.
// What is too heavy is left out.
class JungleReelThinner : public slot_machine::ReelThinner {
 public:
  struct ItemSettings {
    int id = 0;
    float relax = 0.5f, increase = 1;
    DESCRIBE(ItemSettings, (), id, relax, increase)
  };

  void SetupNotThinnableRegion(int reelNumber, int reelIndex, int count) override;
  // None when too little would be left.
  std::shared_ptr<const app::IReel> GetThinnedReel(const app::IReel& reel, int reelNumber) override;

  float relax = 0.5f;               // that all icons lose with each icon that goes by
  float increase = 1;               // that an icon gains when it goes by
  float treshold = 2;               // that it may weigh
  std::vector<ItemSettings> items;  // icons with values of their own
  DESCRIBE(JungleReelThinner, (ReelThinner), relax, increase, treshold, items)

 private:
  struct Region {
    int start = 0, count = 0;
  };

  ItemSettings GetSettings(int id) const;
  std::vector<int> Thin(const app::IReel& reel) const;

  std::map<int, Region> _atRest;  // what the player sees of each reel before it spins
};

}  // namespace themes::jungle
