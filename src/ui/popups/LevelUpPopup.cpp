/*
 * Fills the level-up popup from the level's data and the machine's highest bet. That bet is
 * compared with the one kept in the preferences, and the outcome decides which containers show and
 * where the title stands.
 */
#include "LevelUpPopup.h"

#include "app/rewards/LevelUpNotificationParser.h"
#include "engine/platform/Preferences.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"

namespace ui {

using engine::Preferences;

REGISTER(LevelUpPopup)

// The highest bet of a quest says nothing of the next one's.
void LevelUpPopup::SetData(const app::LevelUpData& data, const app::ISlotMachine& machine) {
  const int maxBet = machine.GetMaxBetForLine();
  const bool hasRisen = !app::LevelUpNotificationParser::HasBetsOfQuest(machine) &&
                        maxBet != Preferences::GetInteger(MAX_BET_LAST_KEY);
  // Kept at once, so that it is told only once: with 500 stored and 1000 now, this level shows the
  // bet, and the next one at 1000 doesn't.
  if (hasRisen) Preferences::SetInteger(MAX_BET_LAST_KEY, maxBet);
  for (const auto& [object, isShown] :
       {std::pair(maxBetContainer, hasRisen), {back3Items, hasRisen}, {back2Items, !hasRisen}})
    if (object) object->SetActive(isShown);

  const bool isAlone = data.reward == 0 && !hasRisen;
  if (title) title->transform.SetPosition(engine::Vector2(isAlone ? titleAlone : 0, 0));

  levelLabel->SetText(std::to_string(data.level));
  prizeLabel->SetText(Number(data.reward));
  if (prizeContainer) prizeContainer->SetActive(data.reward > 0);
  if (maxBetLabel) maxBetLabel->SetText(Number(maxBet));
  if (collectionPacksLabel) {
    collectionPacksLabel->Owner().SetActive(data.collectionPacks > 0);
    collectionPacksLabel->SetText("+" + Number(data.collectionPacks));
  }
  // Comes last, since the containers switched on or off above change what there is to arrange.
  if (valueGrid) valueGrid->Reposition();
}

void LevelUpPopup::PlaySound() { AudioPlayer::PlayWitoutFadeIn(openSound, Channels::Hint, true); }

}  // namespace ui
