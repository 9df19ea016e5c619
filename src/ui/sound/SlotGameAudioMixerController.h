#pragma once

#include "AudioPlayer.h"
#include "app/services/ServiceProvider.h"

namespace ui {

// The switch for all sound, which outlives the run, and how the channels of the audio player sound. What
// plays goes on unheard while sound is off.
class SlotGameAudioMixerController : public engine::Object {
 public:
  void Init();
  bool IsAudioOn() const;
  void SwitchAudioOnOff();
  engine::Event<> AudioSwitched;

  // Silence for a while, as for an ad. Each Mute needs its UnMute.
  void Mute();
  void UnMute();
  float PlayersVolume() const;  // for what is heard meanwhile

  DESCRIBE(SlotGameAudioMixerController, (), _channels)

 private:
  AudioChannelsSettings _channels;
  bool _inited = false;
  int _mutes = 0;
};

}  // namespace ui

namespace app::ServiceProvider {
inline constexpr Service<ui::SlotGameAudioMixerController> audioMixerController{"audioMixerController"};
}
