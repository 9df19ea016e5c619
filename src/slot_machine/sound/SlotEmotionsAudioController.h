/*
 * Gives each celebration sound its own clip and its own call. Most calls go through PlayAlone,
 * which stops all sounds, plays the clip on the Emotion channel and lets the background music
 * resume after that channel.
 */
#pragma once

#include "engine/Component.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

// The sounds of celebrations. The first one of a celebration silences the game; those of its next steps join
// it.
class SlotEmotionsAudioController : public engine::Component {
 public:
  using Clip = engine::Ref<engine::AudioClip>;

  void PlayBigWin() { PlayAlone(bigWin); }
  // Skips PlayAlone, as does PlayEpicWin: neither stops other sounds nor asks the music to resume,
  // which is left to an earlier step such as PlayBigWin.
  void PlayHugeWin() { ui::AudioPlayer::PlayOneShot(hugeWin, ui::Channels::Emotion); }
  void PlayEpicWin() { ui::AudioPlayer::PlayOneShot(epicWin, ui::Channels::Emotion); }
  void PlayJackpot() { PlayAlone(jackpot); }
  void PlayBonusGame() { PlayAlone(bonusGame); }
  void PlayFreeSpins() { PlayAlone(freeSpins); }
  void PlayWinSound() { PlayAlone(winSound); }
  void PlayJackpotSound() { PlayAlone(jackpotSound); }
  void Stop();

  Clip bigWin, epicWin, hugeWin, jackpot, bonusGame, freeSpins, winSound, jackpotSound;
  DESCRIBE(SlotEmotionsAudioController, (Component), bigWin, epicWin, hugeWin, jackpot, bonusGame, freeSpins,
           winSound, jackpotSound, PlayBigWin, PlayHugeWin, PlayEpicWin, PlayJackpot, PlayBonusGame,
           PlayFreeSpins, PlayWinSound, PlayJackpotSound, Stop)

 private:
  void PlayAlone(const Clip& clip);
};

}  // namespace slot_machine
