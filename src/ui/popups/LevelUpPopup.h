#pragma once

#include "app/rewards/LevelUpData.h"
#include "app/slot/ISlotMachine.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/Grid.h"
#include "ui/hints/BaseHintView.h"

namespace ui {

// Tells of a new level, at whichever place a slot's display keeps for it.
class LevelUpPopupBase : public BaseHintView {
 public:
  virtual void SetData(const app::LevelUpData& data, const app::ISlotMachine& machine) = 0;
  DESCRIBE(LevelUpPopupBase, (BaseHintView))
};

// The level, the coins and card packs that it brings, and the highest bet when that has risen.
class LevelUpPopup : public LevelUpPopupBase {
 public:
  static constexpr auto MAX_BET_LAST_KEY = "maxbet_last_value";

  engine::Ref<engine::SceneObject> title;  // none is possible
  float titleAlone = 0;                    // so far to the right where a level brings nothing to tell of
  engine::Ref<engine::TextMesh> levelLabel, prizeLabel;
  engine::Ref<engine::SceneObject> prizeContainer;     // hidden where a level brings no coins
  engine::Ref<engine::TextMesh> collectionPacksLabel;  // none is possible, as below
  engine::Ref<engine::SceneObject> maxBetContainer;
  engine::Ref<engine::TextMesh> maxBetLabel;
  engine::Ref<engine::SceneObject> back2Items, back3Items;  // behind it without and with the bet
  engine::Ref<engine::Grid> valueGrid;

  void SetData(const app::LevelUpData& data, const app::ISlotMachine& machine) override;
  DESCRIBE(LevelUpPopup, (LevelUpPopupBase), title, titleAlone, levelLabel, prizeLabel, prizeContainer,
           collectionPacksLabel, maxBetContainer, maxBetLabel, back2Items, back3Items, valueGrid)

 protected:
  void ShowHint() override { PlayHint(); }
  void PlaySound() override;
};

}  // namespace ui
