#pragma once

#include "IAudioPlayerWrapper.h"
#include "engine/sound/AudioSource.h"
#include "slot_machine/reels/AbstractSlotMachineReelsEventsListener.h"

namespace slot_machine {

// The sounds of a slot. What isn't set is silent. A listener of the reels, to hear when they stand.
class SlotSounds : public AbstractSlotMachineReelsEventsListener, public IAudioPlayerWrapper {
 public:
  void PlayIntro() override { PlayOnce(intro); }
  void PlayStartSpin(bool autoSpin) override;
  void PlayStartFreeSpin() override { PlayStartSpin(false); }
  void PlayStartRespin() override { PlayOnce(respin); }
  void StopSpin() override { _spin->Stop(); }
  void PlayStartIntrigue(bool shortIntrigue) override;
  void StopIntrigueChannel() override { _intrigue->Stop(); }

  void OnReelStop(const std::shared_ptr<app::ISlotMachineSpinParameters>& parameters,
                  IReelWindowVisual& visual) override;

  engine::Ref<engine::AudioClip> intro, spin, respin,
      intrigue;  // spin and intrigue last as long as what they go with
  void OnCreate() override;
  DESCRIBE(SlotSounds, (AbstractSlotMachineReelsEventsListener), intro, spin, respin, intrigue)

 private:
  void PlayOnce(const engine::Ref<engine::AudioClip>& clip);
  engine::Ref<engine::AudioSource> AddLoop(const engine::Ref<engine::AudioClip>& clip);

  engine::Ref<engine::AudioSource> _spin, _intrigue;
};

}  // namespace slot_machine
