#pragma once

#include <map>

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/icons/ReelItemSubstitution.h"
#include "slot_machine/reels/ReelThinner.h"

namespace themes::china {

// Keeps the look of the animals that have turned while their reel starts to spin: those around them have
// turned, too.
class ChinaIconSubstitute : public slot_machine::ReelThinner {
 public:
  void ChangeIcons(bool value) { _changeIcons = value; }
  void SetupNotThinnableRegion(int reelNumber, int reelIndex, int count) override {
    _regions[reelNumber] = {reelIndex, count};
  }
  std::shared_ptr<const app::IReel> GetThinnedReel(const app::IReel& reel, int reelNumber) override;

  std::vector<int> iconsToChange;
  int iconId = 10;
  DESCRIBE(ChinaIconSubstitute, (ReelThinner), iconsToChange, iconId)

 private:
  struct Region {
    int start = 0, count = 0;
  };
  bool _changeIcons = false;
  std::map<int, Region> _regions;  // what the player sees of each reel before it spins
};

// Lets what the animals have turned into come back as any of them while the reels spin.
class ChinaIconChanger : public slot_machine::ReelItemSubstitution {
 public:
  int TryFindSubstituteForItem(int itemId) override;

  int sourceIcon = 10;
  std::vector<int> targetIcons;
  DESCRIBE(ChinaIconChanger, (ReelItemSubstitution), sourceIcon, targetIcons)
};

// Animals turn into golden seals, in the cells that "animals" names.
class ExtraSpinActionChangeIcon : public app::ExtraSpinActionsParserAbstract,
                                  public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;

  int newItemId = 10;
  engine::Ref<ChinaIconSubstitute> chinaIconSubstitute;
  engine::Ref<engine::SceneObject> animalChangeFXPrefab;
  engine::Ref<engine::AudioClip> animSound;
  float fxDuration = 1;  // seconds
  DESCRIBE(ExtraSpinActionChangeIcon, (ExtraSpinActionsParserAbstract), newItemId, chinaIconSubstitute,
           animalChangeFXPrefab, animSound, fxDuration)

 private:
  engine::Task<> Change(engine::Ref<app::ISlotMachine> machine, std::vector<app::ItemLocation> cells);
};

}  // namespace themes::china
