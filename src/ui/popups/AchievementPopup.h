#pragma once

#include "app/services/SlotGlobalEvents.h"
#include "engine/picture/SpriteRenderer.h"
#include "ui/hints/BaseHintView.h"
#include "ui/texts/MultiLabelText.h"

namespace ui {

// Tells of what the player has achieved in a slot.
class AchievementPopup : public BaseHintView {
 public:
  engine::Ref<engine::SpriteRenderer> icon;
  engine::Ref<MultiLabelText> nameLabel, slotNameLabel;

  // An icon that there is no picture of leaves the one before.
  void SetData(const app::AchievementPopupData& achievement);
  DESCRIBE(AchievementPopup, (BaseHintView), icon, nameLabel, slotNameLabel)

 protected:
  void ShowHint() override { PlayHint(); }
};

}  // namespace ui
