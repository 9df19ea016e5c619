/*
 * Rolls a reel at a speed read from a curve until a stop is asked for, then draws it onto the
 * result. Process sets only the velocity while the reel rolls; Land takes that velocity away and
 * writes the position itself, frame by frame. BeginRoll must come before the first frame and Rest
 * after Land, with CompleteAction last.
 */
#include "SlotReelSpinAnimationClassic.h"

#include "engine/TypeInfo.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

REGISTER(SlotReelSpinAnimationClassic)

using engine::NextFrame;
using engine::Task;
using engine::Vector3;

std::shared_ptr<app::IStoppableAction> SlotReelSpinAnimationClassic::Create(IReelWindowVisual& window,
                                                                            int reelIndex,
                                                                            IReelSpinAnimationState& state) {
  return std::make_shared<Animation>(*this, window, reelIndex, state);
}

SlotReelSpinAnimationClassic::Animation::Animation(SlotReelSpinAnimationClassic& settings,
                                                   IReelWindowVisual& visual, int reelIndex,
                                                   IReelSpinAnimationState& state)
    : Roll(settings, visual, reelIndex, state), _settings(&settings) {}

Task<> SlotReelSpinAnimationClassic::Animation::Process() {
  BeginRoll();
  for (float time = 0; !_stopRequested; time += FrameSeconds()) {
    // Set anew each frame, as both the curve and SpeedFactor may give another value while the reel
    // rolls.
    Visual().velocity = Vector3(_settings->direction * (SpeedAt(time) * SpeedFactor()));
    co_await NextFrame();
  }
  co_await Land();
  Rest();
  CompleteAction();
}

// The band keeps its speed, but less and less of the way to the target counts.
Task<> SlotReelSpinAnimationClassic::Animation::Land() {
  // Taking the velocity out leaves the position to this loop alone; otherwise the reel would be
  // moved twice in a frame.
  const Vector3 target = AppendResult(0), speed = std::exchange(Visual().velocity, {});
  const float duration = LandingDuration();
  for (float time = 0;; time += FrameSeconds()) {
    PlayStopSound(time);
    const float left = std::max(duration - time, 0.f);
    // The step is cut to the time left: with 0.01 s to go and a frame of 0.02 s, the reel rolls on
    // for 0.01 s only.
    const Vector3 free = Visual().position + speed * std::min(FrameSeconds(), left);
    // Each frame starts from the position already pulled, so the pulls add up. With the target at
    // 0, the free place at 10 and a freedom of 0.8, the reel is put at 8.
    Visual().position = Mix(target, free, FreedomAt(time));
    if (FrameSeconds() > left) co_return;
    co_await NextFrame();
  }
}

float SlotReelSpinAnimationClassic::Animation::LandingDuration() const {
  const float own = _settings->finalInterpolationDurationOverride;
  return own > 0 ? own : _settings->finalInterpolationCoeff.LastTime();
}

float SlotReelSpinAnimationClassic::Animation::FreedomAt(float time) const {
  const auto& curve = _settings->finalInterpolationCoeff;
  // Stretches the curve over the landing: a curve of 1 s landed in 0.5 s is read at 0.5 when 0.25
  // s have passed.
  return curve.Evaluate(time * curve.LastTime() / LandingDuration());
}

void SlotReelSpinAnimationClassic::Animation::PlayStopSound(float time) {
  if (!_hasSounded && time >= LandingDuration() / 2) {
    _hasSounded = true;
    ui::AudioPlayer::PlayReelStop();
  }
}

}  // namespace slot_machine
