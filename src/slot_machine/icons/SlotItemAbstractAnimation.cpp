/*
 * Runs an icon's animation as a task, with its sound and a handler that hears of start and stop.
 * Play resets the icon and starts Process, which ends itself through CompleteAction or
 * StopCoroutine. Both of these, like Stop and disabling, go through StopCoroutineIfStarted, where
 * _isPlaying decides whether there is anything to end.
 */
#include "SlotItemAbstractAnimation.h"

#include "engine/SceneObject.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

using framework::InvalidOperationError;

void SlotItemAbstractAnimation::Play() {
  Initialize();
  if (InProgress()) throw InvalidOperationError("Already started");
  if (animationSound) PlaySound();
  try {
    if (stateChangeHandler) stateChangeHandler->OnStartAnimation();
    // Set before the task runs, since a Process that ends in its first step calls StopCoroutine,
    // which throws unless InProgress.
    _isPlaying = true;
    const auto process = Run(Process());
    if (_isPlaying) _process = process;  // the task may have ended in its first step
  } catch (...) {
    framework::Log::WriteException();
  }
}

void SlotItemAbstractAnimation::PlaySound() {
  ui::AudioPlayer::PlayOneShot(animationSound, ui::Channels::IconFX);
  OnSoundPlayed();
}

void SlotItemAbstractAnimation::Stop() {
  // Asks the flag and not InProgress, so that an icon whose task was cut short still goes back to
  // rest.
  if (_isPlaying) Initialize();
}

void SlotItemAbstractAnimation::Initialize() {
  StopCoroutineIfStarted();
  SetToInitialState();
}

void SlotItemAbstractAnimation::CompleteAction() {
  StopCoroutine();
  SetToInitialState();
}

void SlotItemAbstractAnimation::StopCoroutine() {
  if (!InProgress()) throw InvalidOperationError("Inconsistent state of action to complete.");
  StopCoroutineIfStarted();
}

void SlotItemAbstractAnimation::StopCoroutineIfStarted() {
  // The flag falls first, so a further call finds nothing to stop and the handler hears of one
  // stop for each run.
  if (!std::exchange(_isPlaying, false)) return;
  std::exchange(_process, {}).Stop();
  if (stateChangeHandler) stateChangeHandler->OnStopAnimation();
}

void SlotItemAbstractAnimation::SetCustonProcess(engine::TaskHandle process) {
  // Only warns: the new task takes the place of the old handle, and the handler isn't told of a
  // start.
  if (InProgress()) framework::Log::Warning("Item {0} is already playing animation", Owner().name);
  _process = std::move(process);
  _isPlaying = true;
}

}  // namespace slot_machine
