/*
 * Rolls a reel in phases that share _speed: it accelerates, moves evenly until a stop is
 * requested, brakes past the target and springs back. Until the spring back the reel is moved
 * through the window's velocity, set anew each frame; after that its position is set directly. The
 * result must be appended before braking, as its height is the target.
 */
#include "SlotReelSpinAnimationClassicFromHtml5.h"

#include <algorithm>
#include <cmath>

#include "engine/TypeInfo.h"
#include "engine/motion/Ease.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(SlotReelSpinAnimationClassicFromHtml5)

using engine::NextFrame;
using engine::Task;

class SlotReelSpinAnimationClassicFromHtml5::Animation : public Roll {
 public:
  Animation(SlotReelSpinAnimationClassicFromHtml5& settings, IReelWindowVisual& visual, int reelIndex,
            IReelSpinAnimationState& state)
      : Roll(settings, visual, reelIndex, state),
        _parameters(settings.animationParameters),
        _itemsAbove(settings.itemsAbove) {}

 private:
  Task<> Process() override {
    BeginRoll();
    if (_parameters.waitBeforeStart > 0) co_await engine::Seconds(_parameters.waitBeforeStart);
    co_await Accelerate();
    co_await MoveEvenly();
    const float target = AppendResult(-2 * _itemsAbove).y;
    co_await Decelerate(target);
    // Sounds at the farthest point, before the reel springs back.
    ui::AudioPlayer::PlayReelStop();
    co_await FixOvershoot(target);
    Rest();
    CompleteAction();
  }

  Task<> Accelerate() {
    _speed = _parameters.initialJumpSpeed;
    // From 2 to 10 with an acceleration of 4 takes 2 seconds. With no acceleration the loop is
    // skipped, as it could never end.
    while (std::abs(_speed) < std::abs(_parameters.terminalVelocity) && _parameters.acceleration != 0) {
      co_await MoveForAFrame();
      _speed += _parameters.acceleration * Hurried(FrameSeconds());
    }
  }

  Task<> MoveEvenly() {
    float left = _parameters.evenMovementDuration;
    // A superFast reel rolls on after the request until its time is used up, which then runs 1.4
    // times as fast: 0.7 seconds left take 0.5.
    while (!_stopRequested || (_parameters.superFast && left > 0)) {
      co_await MoveForAFrame();
      left -= Hurried(FrameSeconds());
    }
  }

  // The reel is to come to rest as far behind the target as is planned.
  Task<> Decelerate(float target) {
    constexpr float least = 0.01f;
    // The lower limit keeps the division below from failing when the reel is already at or past
    // the end point.
    const float way = std::max(target + _parameters.plannedOvershoot - Visual().position.y, least);
    // Even braking from speed v to rest over a way s needs v * v / (2 * s): a speed of 10 over 5
    // units gives 10, so the reel stops after 1 second.
    const float braking = _speed * _speed / (2 * way);
    while (_speed > 0) {
      co_await MoveForAFrame();
      // Speed and braking are hurried by the same factor, so the reel takes less time but covers
      // the same way.
      _speed -= braking * Hurried(FrameSeconds());
    }
    // The last velocity would otherwise keep moving the reel.
    Visual().velocity = {};
  }

  Task<> FixOvershoot(float target) {
    const float from = Visual().position.y, duration = _parameters.overshootRecoverDuration;
    // With a duration of 0 the body never runs, so nothing is divided by zero.
    for (float time = 0; time < duration; time += Hurried(FrameSeconds())) {
      // OutBack passes 1 before it settles, so the reel swings slightly beyond the target on its
      // way back.
      Visual().position.y = std::lerp(from, target, Apply(engine::Ease::OutBack, time / duration));
      co_await NextFrame();
    }
  }

  NextFrame MoveForAFrame() {
    // Once a stop is requested a speed of 10 moves the reel at 14, while _speed itself stays 10.
    Visual().velocity = {0, Hurried(_speed)};
    return NextFrame();
  }
  // Everything goes faster once the reel is to stop.
  float Hurried(float value) const { return _stopRequested ? value * 1.4f : value; }

  AnimationParams _parameters;
  int _itemsAbove;
  float _speed = 0;
};

std::shared_ptr<app::IStoppableAction> SlotReelSpinAnimationClassicFromHtml5::Create(
    IReelWindowVisual& window, int reelIndex, IReelSpinAnimationState& state) {
  return std::make_shared<Animation>(*this, window, reelIndex, state);
}

}  // namespace slot_machine
