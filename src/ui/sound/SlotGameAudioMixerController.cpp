/*
 * Sets up the sound of the game as a service and switches it through the volume of the listener.
 * Init reads the stored volume, creates the audio player and reports whether sound is on. The
 * player's switch and the nested Mute calls act on the same listener volume and the same stored
 * preference. While a Mute holds, the preference keeps the volume to return to.
 */
#include "SlotGameAudioMixerController.h"

#include "app/reports/SoundSwitchTracker.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/ServiceInitializer.h"
#include "app/services/SettingsPrefab.h"
#include "engine/World.h"
#include "engine/content/Settings.h"
#include "engine/platform/Preferences.h"
#include "engine/sound/AudioListener.h"
#include "framework/log/Log.h"

namespace ui {

using namespace engine;
using app::ServiceProvider::slotGameInterface;

REGISTER_SETTINGS(SlotGameAudioMixerController)

static const app::ServiceInitializer audioMixerControllerInitializer(
    app::ServiceProvider::audioMixerController, app::Needs(app::ServiceProvider::settings, slotGameInterface),
    [](Ref<app::SettingsPrefab>, Ref<app::ISlotGameInterface>) {
      const auto controller =
          World::Current().assets.Find<SlotGameAudioMixerController>("SlotGameAudioMixerController");
      // Init uses slotGameInterface, which is why the service is created only after that one.
      controller->Init();
      // Built on an empty pointer, this one shares no ownership and never deletes the asset.
      return std::shared_ptr<SlotGameAudioMixerController>(std::shared_ptr<void>(), controller.Get());
    });

static constexpr auto audioOnOff = "audioOnOff";  // the listener's volume
static constexpr float quietest = 0.1f;           // that counts as on

void SlotGameAudioMixerController::Init() {
  if (std::exchange(_inited, true))
    return framework::Log::Warning("Init SlotGameAudioMixerController second time");
  AudioListener::SetVolume(float(Preferences::GetFloat(audioOnOff, 1)));
  AudioPlayer::Create(_channels);
  // Comes after the volume is set, since IsAudioOn reads it from the listener.
  slotGameInterface->Get<app::ISoundSwitchTracker>().TrackSoundSwitch(IsAudioOn());
  AudioSwitched.Fire();
}

// A volume of exactly 0.1 counts as off.
bool SlotGameAudioMixerController::IsAudioOn() const { return AudioListener::Volume() > quietest; }

void SlotGameAudioMixerController::SwitchAudioOnOff() {
  // Switching on gives full volume, not the former one: 0.5 becomes 0 and then 1.
  AudioListener::SetVolume(IsAudioOn() ? 0 : 1);
  Preferences::SetFloat(audioOnOff, AudioListener::Volume());
  Preferences::Save();
  World::Current().Raise(AudioSwitched);
}

void SlotGameAudioMixerController::Mute() {
  // Only the first Mute stores the volume. A nested one would store the 0 that the first has set,
  // and the player's volume would be lost.
  if (_mutes++ > 0) return;
  Preferences::SetFloat(audioOnOff, AudioListener::Volume());
  Preferences::Save();
  AudioListener::SetVolume(0);
}

void SlotGameAudioMixerController::UnMute() {
  // Of two Mutes, the first UnMute leaves the silence and the second ends it. An UnMute too many
  // is ignored, so the count stays at 0 or above.
  if (_mutes > 0 && --_mutes == 0) AudioListener::SetVolume(float(Preferences::GetFloat(audioOnOff, 1)));
}

float SlotGameAudioMixerController::PlayersVolume() const {
  // During a Mute the listener stands at 0, so the stored volume is the one to ask for.
  return _mutes > 0 ? float(Preferences::GetFloat(audioOnOff, 1)) : AudioListener::Volume();
}

}  // namespace ui
