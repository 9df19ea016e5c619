#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/reels/ItemsContainer.h"

namespace themes::muerte {

// Where one skull fills several reels, it lies over them as one large icon until the spin is over:
// "deadDay.squareIcon".
class MuerteBigIconExtraParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnSpinEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& location) const;  // or none

  engine::Ref<engine::SceneObject> bigIconPosition;
  engine::Ref<engine::SceneObject> appearEffect;
  engine::Ref<engine::AudioClip> iconAppear, iconDisappear;
  float waitAppear = 0.3f, waitDisappear = 0.1f;  // seconds
  std::vector<int> bigIconReels;                  // that it covers
  DESCRIBE(MuerteBigIconExtraParser, (ExtraSpinActionsParserAbstract), bigIconPosition, appearEffect,
           iconAppear, iconDisappear, waitAppear, waitDisappear, bigIconReels)

 private:
  using Machine = engine::Ref<app::ISlotMachine>;
  engine::Task<> ShowBigIcon(Machine machine, int bigIconId);
  engine::Task<> HideBigIcon(Machine machine);
  void PlayEffect(const engine::Ref<engine::AudioClip>& sound) const;

  engine::Ref<app::IReelItem> _bigIcon;
};

// Lets the large icon move when a line wins that goes through it.
class MuerteBigIconItemsContainer : public slot_machine::ItemsContainer {
 public:
  engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& location) const override {
    return bigIconExtraParser->GetItem(location);
  }

  engine::Ref<MuerteBigIconExtraParser> bigIconExtraParser;
  DESCRIBE(MuerteBigIconItemsContainer, (ItemsContainer), bigIconExtraParser)
};

}  // namespace themes::muerte
