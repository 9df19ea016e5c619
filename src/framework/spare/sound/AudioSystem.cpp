/*
 * Keeps the player's sound and music switches in the preferences and announces each change. A
 * missing key counts as on.
 */
#include "AudioSystem.h"

#include "engine/World.h"
#include "engine/platform/Preferences.h"

namespace framework::Audio {

using engine::Preferences;

static void Switch(const std::string& key, bool on, const engine::Event<>& changed) {
  // Setting the present value again neither writes nor raises the event.
  if ((Preferences::GetInteger(key, 1) == 1) == on) return;
  Preferences::SetInteger(key, on);
  Preferences::Save();
  // Raised after the write, because listeners read the switch back from the preferences.
  engine::World::Current().Raise(changed);
}

bool UserAudioSettingsStorage::SoundOn() const { return Preferences::GetInteger(KEY_SOUND(), 1) == 1; }
bool UserAudioSettingsStorage::MusicOn() const { return Preferences::GetInteger(KEY_MUSIC(), 1) == 1; }
void UserAudioSettingsStorage::SetSoundOn(bool on) { Switch(KEY_SOUND(), on, SoundOptionChanged); }
void UserAudioSettingsStorage::SetMusicOn(bool on) { Switch(KEY_MUSIC(), on, MusicOptionChanged); }

}  // namespace framework::Audio
