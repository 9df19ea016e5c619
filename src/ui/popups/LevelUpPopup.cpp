#include "LevelUpPopup.h"

#include "engine/platform/Preferences.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"

namespace ui {

using engine::Preferences;

REGISTER(LevelUpPopup)

void LevelUpPopup::SetData(const app::LevelUpData& data, const app::ISlotMachine& machine) {
  const int maxBet = machine.GetMaxBetForLine();
  const bool hasRisen = maxBet != Preferences::GetInteger(MAX_BET_LAST_KEY);
  if (hasRisen) Preferences::SetInteger(MAX_BET_LAST_KEY, maxBet);
  for (const auto& [object, isShown] :
       {std::pair(maxBetContainer, hasRisen), {back3Items, hasRisen}, {back2Items, !hasRisen}})
    if (object) object->SetActive(isShown);

  levelLabel->SetText(std::to_string(data.level));
  prizeLabel->SetText(Number(data.reward));
  if (prizeContainer) prizeContainer->SetActive(data.reward > 0);
  if (maxBetLabel) maxBetLabel->SetText(Number(maxBet));
  if (collectionPacksLabel) {
    collectionPacksLabel->Owner().SetActive(data.collectionPacks > 0);
    collectionPacksLabel->SetText("+" + Number(data.collectionPacks));
  }
  if (valueGrid) valueGrid->Reposition();
}

void LevelUpPopup::PlaySound() { AudioPlayer::PlayWitoutFadeIn(openSound, Channels::Hint, true); }

}  // namespace ui
