/*
 * A press flips the mixer's state and reports it, while the picture follows through the
 * AudioSwitched event.
 */
#include "SoundOptionsBtn.h"

#include "app/reports/SoundSwitchTracker.h"
#include "app/services/ISlotGameInterface.h"
#include "ui/sound/SlotGameAudioMixerController.h"

namespace ui {

using app::ServiceProvider::audioMixerController;

REGISTER(SoundOptionsBtn)

void SoundOptionsBtn::OnStart() {
  auto* controller = audioMixerController.Find();
  // Without a controller nothing subscribes, so UpdateView, which uses it unchecked, is not
  // called.
  if (!controller) return;
  _audioSwitched = controller->AudioSwitched.Connect([this] { UpdateView(); });
  UpdateView();
}

void SoundOptionsBtn::UpdateView() {
  const bool isOn = audioMixerController->IsAudioOn();
  onView->SetActive(isOn);
  offView->SetActive(!isOn);
}

void SoundOptionsBtn::SwitchSounds() {
  auto* controller = audioMixerController.Find();
  if (!controller) return;
  controller->SwitchAudioOnOff();
  // Read after the switch, so the tracker gets the new state.
  app::ServiceProvider::slotGameInterface->Get<app::ISoundSwitchTracker>().TrackSoundSwitch(
      controller->IsAudioOn());
}

}  // namespace ui
