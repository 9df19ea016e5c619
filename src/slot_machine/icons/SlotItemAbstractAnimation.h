#pragma once

#include "app/slot/IAction.h"
#include "engine/Component.h"
#include "engine/sound/AudioClip.h"

namespace slot_machine {

// Told when an icon begins and ends to move.
class SlotItemAnimationStateChangeHandler : public engine::Component {
 public:
  virtual void OnStartAnimation() = 0;
  virtual void OnStopAnimation() = 0;
  DESCRIBE(SlotItemAnimationStateChangeHandler, (Component))
};

// The way in which an icon moves when it wins. Playing it again begins anew.
class SlotItemAbstractAnimation : public engine::Component, public app::IStoppableAction {
 public:
  void Play() override;
  void Stop() override;  // the icon goes back to how it rests
  bool InProgress() override { return _isPlaying && !_process.WasCutShort(); }
  void ForceStopIfPlayed() { Initialize(); }
  void Initialize();

  engine::Ref<engine::AudioClip> animationSound;
  engine::Ref<SlotItemAnimationStateChangeHandler> stateChangeHandler;

  void OnEnable() override { SetToInitialState(); }
  void OnDisable() override { StopCoroutineIfStarted(); }
  DESCRIBE(SlotItemAbstractAnimation, (Component), animationSound, stateChangeHandler, Play, Stop)

 protected:
  virtual engine::Task<> Process() = 0;  // ends with CompleteAction or StopCoroutine
  virtual void SetToInitialState() = 0;
  virtual void OnSoundPlayed() {}

  void PlaySound();
  void CompleteAction();  // the icon goes back to how it rests
  void StopCoroutine();   // the icon stays as it is
  void StopCoroutineIfStarted();
  void SetCustonProcess(engine::TaskHandle process);

 private:
  bool _isPlaying = false;
  engine::TaskHandle _process;
};

}  // namespace slot_machine
