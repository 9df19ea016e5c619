/*
 * Hands out popups that are filled with the data of the call. An instance is cloned under its root
 * on the first request and used again afterwards, so a later call changes what an earlier caller
 * holds.
 */
#include "PopupManager.h"

namespace ui {

REGISTER(PopupManager)

template <class Popup>
static Popup& GetOrMake(engine::Ref<Popup>& instance, const Popup& prefab, engine::SceneObject& root) {
  if (!instance) {
    instance = &engine::SceneObject::Clone(prefab, root);
    instance->Owner().transform.Reset();
    instance->Owner().SetActive(true);
    // Only for a new clone; one that is used again keeps its state.
    instance->Init();
  }
  return *instance;
}

LevelUpPopupBase& PopupManager::GetLevelUpPopup(const app::LevelUpData& data,
                                                const app::ISlotMachine& machine) {
  // Without a root the prefab reference itself is filled, and Init isn't called here.
  LevelUpPopupBase& popup = levelUpPopupRoot
                                ? GetOrMake(_levelUpPopupInstance, *levelUpPopupPrefab, *levelUpPopupRoot)
                                : *levelUpPopupPrefab;
  popup.SetData(data, machine);
  return popup;
}

AchievementPopup& PopupManager::GetAchievementPopup(const app::AchievementPopupData& achievement) {
  AchievementPopup& popup =
      GetOrMake(_achievementPopupInstance, *achievementPopupPrefab, *achievementPopupRoot);
  popup.SetData(achievement);
  return popup;
}

}  // namespace ui
