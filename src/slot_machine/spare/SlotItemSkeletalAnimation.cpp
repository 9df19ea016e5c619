/*
 * Plays a named animation for a given time and then returns the figure to idling. With
 * enableOptimization the figure is enabled only while needed: PlayFor switches it on, and
 * RestOnceIdle switches it off once the idle animation is current.
 */
#include "SlotItemSkeletalAnimation.h"

#include "engine/SceneObject.h"

namespace slot_machine {

REGISTER(SlotItemSkeletalAnimation)

using engine::Task;

engine::Ref<engine::SkeletalAnimation> SlotItemSkeletalAnimation::Figure() {
  if (!_figure) _figure = Owner().Get<engine::SkeletalAnimation>();
  return _figure;
}

void SlotItemSkeletalAnimation::SetToInitialState() {
  if (const auto figure = Figure()) figure->Play(idle, loopIdle);
  // Ends the earlier wait, so that no two run side by side.
  _waitFrameCo.Stop();
  _waitFrameCo = Run(RestOnceIdle());
}

Task<> SlotItemSkeletalAnimation::RestOnceIdle() {
  co_await engine::NextFrame();
  if (!Figure()) co_return;
  co_await engine::Until([this] { return Figure()->Current().animation == idle; });
  if (enableOptimization) Figure()->SetEnabled(false);
}

void SlotItemSkeletalAnimation::PlayOneShot(const std::string& name, bool loop, float seconds) {
  if (!InProgress()) SetCustonProcess(Run(PlayFor(name, loop, seconds)));
}

// The name is a copy, since the coroutine may outlive the caller's string.
Task<> SlotItemSkeletalAnimation::PlayFor(std::string name, bool loop, float seconds) {
  // A RestOnceIdle still waiting must not switch the figure off during this animation.
  _waitFrameCo.Stop();
  const auto figure = Figure();
  if (figure && enableOptimization) figure->SetEnabled(true);
  if (figure) figure->Play(name, loop);
  co_await engine::Seconds(seconds);
  Stop();
  if (figure && enableOptimization) figure->SetEnabled(false);
}

}  // namespace slot_machine
