#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "slot_machine/reels/ItemsContainer.h"
#include "slot_machine/reels/SeparateReel.h"
#include "slot_machine/spinning/SeparateReelSpinAnimation.h"

namespace themes::aqua {

// In free spins one huge animal covers the middle of the reels. A reel of its own chooses it, though the
// server has named it with the spin that won them: "freeSpin.icon".
class AquaFreeSpinBigIconSelectExtraParser : public app::ExtraSpinActionsParserAbstract,
                                             public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;

  // The animal, where it covers this cell.
  engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& location) const;

  engine::Ref<slot_machine::SeparateReel> reel;
  engine::Ref<slot_machine::SeparateReelSpinAnimation> reelSpinAnimation;
  engine::Ref<engine::SceneObject> selector;         // is shown while the reel chooses
  engine::Ref<engine::SceneObject> bigIconPosition;  // the animal stands on it
  std::vector<int> bigIconReels;                     // that it covers
  float spinAnimationLength = 2;                     // seconds
  float stopAnimLength = 2;                          // seconds for which the choice is shown
  engine::Ref<engine::AudioClip> startSound;
  DESCRIBE(AquaFreeSpinBigIconSelectExtraParser, (ExtraSpinActionsParserAbstract), reel, reelSpinAnimation,
           selector, bigIconPosition, bigIconReels, spinAnimationLength, stopAnimLength, startSound)

 private:
  int FindIconId(const app::SpinInfo& info) const;
  engine::Task<> Select(int iconId);
  void ShowBigIcon(int iconId);
  engine::Task<> HideBigIcon();

  int _bigIconId = -1;  // of the coming free spins
  engine::Ref<app::IReelItem> _bigIcon;
};

// Lets winning lines move the animal in place of what it covers.
class AquaBigIconItemsContainer : public slot_machine::ItemsContainer {
 public:
  engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& location) const override {
    return bigIconExtraParser->GetItem(location);
  }

  engine::Ref<AquaFreeSpinBigIconSelectExtraParser> bigIconExtraParser;
  DESCRIBE(AquaBigIconItemsContainer, (ItemsContainer), bigIconExtraParser)
};

}  // namespace themes::aqua
