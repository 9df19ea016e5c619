/*
 * Plays a slot's sounds from two looping sources made in OnCreate, one for the spin and one for
 * the intrigue; the other methods need them to exist.
 */
#include "SlotSounds.h"

#include "engine/SceneObject.h"
#include "slot_machine/reels/IReelWindowVisual.h"

namespace slot_machine {

REGISTER(SlotSounds)

void SlotSounds::OnCreate() {
  _spin = AddLoop(spin);
  _intrigue = AddLoop(intrigue);
}

engine::Ref<engine::AudioSource> SlotSounds::AddLoop(const engine::Ref<engine::AudioClip>& clip) {
  return &Owner().Add<engine::AudioSource>([&](engine::AudioSource& source) {
    source.clip = clip;
    source.loop = true;
  });
}

void SlotSounds::PlayOnce(const engine::Ref<engine::AudioClip>& clip) {
  // A one-shot on the spin's source, which leaves its loop's clip in place.
  if (clip) _spin->PlayOneShot(*clip);
}

void SlotSounds::PlayStartSpin(bool) {
  // A loop that is already running isn't started over.
  if (!_spin->IsPlaying()) _spin->Play();
}

void SlotSounds::OnReelStop(const std::shared_ptr<app::ISlotMachineSpinParameters>& parameters,
                            IReelWindowVisual& visual) {
  // Only the window with the last reel ends the sound: with 5 reels, the one whose last number is
  // 4.
  if (visual.GetReelNumbers().back() == parameters->Spin()->ReelCount() - 1) StopSpin();
}

void SlotSounds::PlayStartIntrigue(bool) {
  if (!_intrigue->IsPlaying()) _intrigue->Play();
}

}  // namespace slot_machine
