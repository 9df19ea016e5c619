#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/picture/SpriteRenderer.h"
#include "slot_machine/icons/ReelItemSubstitution.h"
#include "slot_machine/reels/ReelThinner.h"

namespace themes::muerte {

// Unpainted skulls all become one icon as soon as the reels turn. Each spin tells which one it is in the
// next: "deadDay.nextIcon".
class MuerteNextIconExtraParser : public app::ExtraSpinActionsParserAbstract,
                                  public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;
  void SetTargetIconId(int nextIconId);  // none if negative
  int TargetIconId() const { return _targetIconId; }

  engine::Ref<engine::SpriteRenderer> picture;     // shows the next icon beside the reels...
  std::vector<engine::Ref<engine::Sprite>> icons;  // ...as one of these, by its id from 1 on
  DESCRIBE(MuerteNextIconExtraParser, (ExtraSpinActionsParserAbstract), picture, icons)

 private:
  int _targetIconId = -1;
};

// Icons that scroll into view.
class MuerteIconChanger : public slot_machine::ReelItemSubstitution {
 public:
  int TryFindSubstituteForItem(int itemId) override;

  engine::Ref<MuerteNextIconExtraParser> nextIcon;
  std::vector<int> affectedIds{10};
  DESCRIBE(MuerteIconChanger, (ReelItemSubstitution), nextIcon, affectedIds)
};

// The strips of the reels that turn.
class MuerteIconSubstitute : public slot_machine::ReelThinner {
 public:
  void SetupNotThinnableRegion(int, int, int) override {}
  std::shared_ptr<const app::IReel> GetThinnedReel(const app::IReel& reel, int reelNumber) override;

  engine::Ref<MuerteNextIconExtraParser> nextIcon;
  int iconId = 10;
  DESCRIBE(MuerteIconSubstitute, (ReelThinner), nextIcon, iconId)
};

}  // namespace themes::muerte
