#pragma once

#include "engine/sound/AudioSource.h"

namespace slot_machine {

// The sounds of celebrations. The first one of a celebration silences the others; those of its next steps
// join it.
class SlotEmotionsAudioController : public engine::Component {
 public:
  using Clip = engine::Ref<engine::AudioClip>;

  void PlayBigWin() { PlayAlone(bigWin); }
  void PlayHugeWin() { Join(hugeWin); }
  void PlayEpicWin() { Join(epicWin); }
  void PlayJackpot() { PlayAlone(jackpot); }
  void PlayBonusGame() { PlayAlone(bonusGame); }
  void PlayFreeSpins() { PlayAlone(freeSpins); }
  void PlayWinSound() { PlayAlone(winSound); }
  void PlayJackpotSound() { PlayAlone(jackpotSound); }
  void Stop() { _source->Stop(); }

  Clip bigWin, epicWin, hugeWin, jackpot, bonusGame, freeSpins, winSound, jackpotSound;
  void OnCreate() override { _source = &Owner().Add<engine::AudioSource>(); }
  DESCRIBE(SlotEmotionsAudioController, (Component), bigWin, epicWin, hugeWin, jackpot, bonusGame, freeSpins,
           winSound, jackpotSound)

 private:
  void PlayAlone(const Clip& clip);
  void Join(const Clip& clip);

  engine::Ref<engine::AudioSource> _source;
};

}  // namespace slot_machine
