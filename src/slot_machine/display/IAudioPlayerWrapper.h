#pragma once

namespace slot_machine {

// The sounds of a spin, as the machine asks for them.
class IAudioPlayerWrapper {
 public:
  virtual ~IAudioPlayerWrapper() = default;
  virtual void PlayIntro() = 0;
  virtual void PlayStartSpin(bool autoSpin) = 0;
  virtual void PlayStartFreeSpin() = 0;
  virtual void PlayStartRespin() = 0;
  virtual void StopSpin() = 0;
  virtual void PlayStartIntrigue(bool shortIntrigue) = 0;  // short when only one reel has it
  virtual void StopIntrigueChannel() = 0;
};

}  // namespace slot_machine
