/*
 * Lets the player search a room for the server's values. Find accepts a touch and hands it to
 * Pick; ShowStep plays the find, and a value above 0 flies to the panel. Prepare brings the things
 * back for a new game.
 */
#include "FindingGame.h"

#include "engine/picture/Drawable.h"
#include "slot_machine/bonus_room/BonusGameFoundAnimation.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(FindingGame)

void FindingGame::Prepare(const Data& data) {
  _found.clear();
  for (const auto& thing : things) {
    thing->SetActive(true);
    if (const auto picture = thing->Get<engine::Drawable>()) picture->color = {};  // one may have faded
  }
  if (pointsController) pointsController->Setup(data.bet);
}

void FindingGame::Find(int thing) {
  // The insert comes last, so a bad index is not recorded and a second touch is dropped.
  if (thing < 0 || size_t(thing) >= things.size() || !_found.insert(thing).second) return;
  Pick(thing);
}

// With highValue 9, 8 sounds low and 9 high; 0 and below take otherSound. The final sound, if set,
// goes before them.
const engine::Ref<engine::AudioClip>& FindingGame::SoundOf(int value) const {
  if (StepsLeft() == 0 && finalSound) return finalSound;
  if (value <= 0) return otherSound;
  return value < highValue ? lowSound : highSound;
}

engine::Task<> FindingGame::ShowStep(int value, int index) {
  const auto thing = things[size_t(index)];
  if (const auto& sound = SoundOf(value)) ui::AudioPlayer::PlayOneShot(sound);
  if (const auto animation = thing->Get<BonusGameFoundAnimation>()) animation->Play();
  if (StepsLeft() == 0) OnLastFind(*thing);
  if (value <= 0) {
    co_await ShowOther(thing);
    co_return;
  }
  co_await flyingFX->StartRewardAnimationFX(value, thing->transform.WorldPosition(),
                                            pointsController->GetPointsPos());
  // Points count only once the value has landed.
  pointsController->AddPoints(value);
}

}  // namespace slot_machine
