#include "AchievementPopup.h"

namespace ui {

REGISTER(AchievementPopup)

void AchievementPopup::SetData(const std::string& iconName, const std::string& title,
                               const std::string& slotName) {
  if (icon) icon->ShowNamed(iconName);
  nameLabel->SetText(title);
  slotNameLabel->SetText(slotName);
}

}  // namespace ui
