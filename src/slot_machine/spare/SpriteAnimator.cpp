/*
 * Advances a clock while playing and puts the picture for that time on the sprite renderer at each
 * update, stopped or not, so a change of _time alone changes the picture.
 */
#include "SpriteAnimator.h"

#include "engine/World.h"
#include "framework/log/Log.h"

namespace slot_machine {

REGISTER(SpriteAnimator)

void SpriteAnimator::OnCreate() {
  if (!videoSource) {
    framework::Log::Warning("VideoSorce not set for {0}", Owner().name);
    SetEnabled(false);
    return;
  }
  _renderer = Owner().Get<engine::SpriteRenderer>();
  if (!_renderer->sprite) ShowFrame();
}

void SpriteAnimator::PlayAnimation() {
  if (!videoSource) return;  // nobody may wait for its end
  _time = 0;
  ShowFrame();
  state = State::Played;
}

void SpriteAnimator::StopAnimation() {
  state = State::Stopped;
  // A source that does not loop jumps to the end of its duration, a looping one back to its start.
  _time = videoSource && !videoSource->loop ? duration : 0;
}

void SpriteAnimator::OnUpdate() {
  if (state == State::Played) _time += float(GetWorld().Now().delta) * speed;
  ShowFrame();
  if (duration > 0 && _time > duration) state = State::Stopped;
}

void SpriteAnimator::ShowFrame() {
  if (const auto frame = videoSource->GetFrame(_time)) _renderer->sprite = frame;
}

}  // namespace slot_machine
