#pragma once

#include "app/slot/ISlotMachineSpinParameters.h"
#include "engine/Component.h"

namespace slot_machine {

class VisualReel;

// Plays over a reel that keeps the player in suspense.
class IntrigueFXManager : public engine::Component {
 public:
  virtual void Play(int reelNumber) = 0;
  virtual void Stop(int reelNumber) = 0;
  DESCRIBE(IntrigueFXManager, (Component))
};

// Lights up the icons that caused the suspense when their reel stops.
class IntrigueIconsAnimation : public engine::Component {
 public:
  virtual void StartAnimation() = 0;  // of a spin
  virtual void PlayIntrigueIcons(const std::vector<engine::Ref<VisualReel>>& visualReels,
                                 const app::ISlotMachineSpinParameters& parameters, int reelNumber) = 0;
  DESCRIBE(IntrigueIconsAnimation, (Component))
};

}  // namespace slot_machine
