#pragma once

#include "TopRightPopupsManager.h"
#include "app/services/SlotGlobalEvents.h"
#include "engine/picture/SpriteRenderer.h"
#include "ui/hints/BaseHintView.h"
#include "ui/texts/MultiLabelText.h"

namespace ui {

// Tells of what the player has achieved in a slot. It waits for the other popups of its corner.
class AchievementPopup : public BaseHintView {
 public:
  engine::Ref<engine::SpriteRenderer> icon;
  engine::Ref<MultiLabelText> nameLabel, slotNameLabel;

  // An icon that there is no picture of leaves the one before.
  void SetData(engine::Ref<TopRightPopupsManager> corner, const app::AchievementPopupData& achievement);
  DESCRIBE(AchievementPopup, (BaseHintView), icon, nameLabel, slotNameLabel)

 protected:
  void ShowHint() override;

 private:
  class ShowPopupAction;

  engine::Ref<TopRightPopupsManager> _topRightPopupsManager;
};

}  // namespace ui
