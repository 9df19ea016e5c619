#pragma once

#include "VisualReel.h"
#include "app/slot/ISlotMachine.h"
#include "engine/sound/AudioClip.h"

namespace slot_machine {

// Lights up the icons that cause the suspense when their reel stops. Each reel of a spin that brings one more
// has a sound of its own; the last sound serves all that follow.
class IntrigueIconsAnimation : public engine::Component {
 public:
  using Sounds = std::vector<engine::Ref<engine::AudioClip>>;
  static constexpr int jackpotItemId = 300;

  void StartAnimation();  // of a spin
  void PlayIntrigueIcons(const std::vector<engine::Ref<VisualReel>>& reelVisuals,
                         const app::ISlotMachineSpinParameters& parameters, int reelNumber);

  engine::Ref<app::ISlotMachine> slotMachine;  // without one the icons are silent
  Sounds scatterIntrigueIconsSounds, bonusIntrigueIconsSounds, jackpotIntrigueIconsSounds;
  DESCRIBE(IntrigueIconsAnimation, (Component), slotMachine, scatterIntrigueIconsSounds,
           bonusIntrigueIconsSounds, jackpotIntrigueIconsSounds)

 private:
  static void PlayNext(const Sounds& sounds, size_t& count);

  size_t _scatterIntrigueIconsSoundCount = 0;  // played in this spin
  size_t _bonusIntrigueIconsSoundCount = 0;
  size_t _jackpotIntrigueIconsSoundCount = 0;
};

}  // namespace slot_machine
