#pragma once

#include "AchievementPopup.h"
#include "LevelUpPopup.h"

namespace ui {

// The popups of a slot's display, each made of its template when it is first needed.
class PopupManager : public engine::Component {
 public:
  engine::Ref<LevelUpPopupBase> levelUpPopupPrefab;
  engine::Ref<engine::SceneObject> levelUpPopupRoot;  // without one the popup stands in the scene already
  engine::Ref<AchievementPopup> achievementPopupPrefab;
  engine::Ref<engine::SceneObject> achievementPopupRoot;

  // Filled, and ready to Show.
  LevelUpPopupBase& GetLevelUpPopup(const app::LevelUpData& data, const app::ISlotMachine& machine);
  AchievementPopup& GetAchievementPopup(const app::AchievementPopupData& achievement);
  DESCRIBE(PopupManager, (Component), levelUpPopupPrefab, levelUpPopupRoot, achievementPopupPrefab,
           achievementPopupRoot)

 private:
  engine::Ref<LevelUpPopupBase> _levelUpPopupInstance;
  engine::Ref<AchievementPopup> _achievementPopupInstance;
};

}  // namespace ui
