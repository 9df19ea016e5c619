/*
 * Fills in the achievement; the icon may be unset, but both labels are required.
 */
#include "AchievementPopup.h"

namespace ui {

REGISTER(AchievementPopup)

void AchievementPopup::SetData(const app::AchievementPopupData& achievement) {
  if (icon) icon->ShowNamed(achievement.icon);
  nameLabel->SetText(achievement.title);
  slotNameLabel->SetText(achievement.slotName);
}

}  // namespace ui
