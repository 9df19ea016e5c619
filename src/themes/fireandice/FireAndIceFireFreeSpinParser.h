#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/SceneObject.h"
#include "engine/sound/AudioClip.h"

namespace themes::fireandice {

// In the free spins of fire a wild grows until it fills its reel: "reels". Then each shows by how much it
// multiplies, until the next spin: "wilds", as [reel, row, multiplier].
class FireAndIceFireFreeSpinParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  std::vector<engine::Ref<engine::SceneObject>> flames;  // models, by the row from which the wild grows
  float appearAnimLength = 1, showAnimLength = 1;        // seconds
  engine::Ref<engine::AudioClip> growSound;              // of all reels together
  DESCRIBE(FireAndIceFireFreeSpinParser, (ExtraSpinActionsParserAbstract), flames, appearAnimLength,
           showAnimLength, growSound)

 private:
  using Machine = engine::Ref<app::ISlotMachine>;
  struct Multiplier {
    app::ItemLocation cell;
    int value = 0;
  };
  engine::Task<> Grow(Machine machine, std::vector<int> reels);
  engine::Task<> ShowMultipliers(Machine machine, std::vector<Multiplier> multipliers);

  std::vector<app::ItemLocation> _shown;
};

}  // namespace themes::fireandice
