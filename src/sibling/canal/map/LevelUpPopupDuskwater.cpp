/*
 * Adds the number of wheel upgrades to the level-up popup, and registers itself as the prefab from
 * which the popup manager takes that popup.
 */
#include "LevelUpPopupDuskwater.h"

#include "engine/World.h"
#include "ui/FeaturePlace.h"
#include "ui/popups/PopupManager.h"

namespace sibling::canal {

REGISTER(LevelUpPopupDuskwater)
static const ui::PartOfPlace inSlot("Quest", "canal/level-up");

void LevelUpPopupDuskwater::OnStart() {
  LevelUpPopup::OnStart();
  // Without a popup manager in the world, nothing is replaced.
  if (const auto popups = GetWorld().Root().Find<ui::PopupManager>()) popups->levelUpPopupPrefab = this;
}

void LevelUpPopupDuskwater::SetData(const app::LevelUpData& data, const app::ISlotMachine& machine) {
  LevelUpPopup::SetData(data, machine);
  upgrades->SetText("+" + std::to_string(data.wofUpgrades));
}

}  // namespace sibling::canal
