/*
 * Drives a BoundAnimation from the world's Animate event while the component is enabled. Bind
 * makes the lookup for the present clip and keeps it until another clip is set. Play and Advance
 * hold their own pointer to it, because calls made by the clip can come back into this player.
 */
#include "ClipPlayer.h"

#include "BoundAnimation.h"
#include "engine/World.h"

namespace engine {

REGISTER(ClipPlayer)

struct ClipPlayer::Bound {
  // The animation points into values, so values has to be declared before it.
  Bound(const AnimationClip& clip, SceneObject& object)
      : clip(&clip), values(object), animation(clip, values) {}

  Ref<const AnimationClip> clip;
  AnimatedValues values;
  BoundAnimation animation;
};

std::shared_ptr<ClipPlayer::Bound> ClipPlayer::Bind() {
  if (clip && (!_bound || _bound->clip != clip.Get())) _bound = std::make_shared<Bound>(*clip, Owner());
  return clip ? _bound : nullptr;
}

void ClipPlayer::OnEnable() {
  _frames = GetWorld().Animate.Connect(IfAlive(this, &ClipPlayer::Advance));
  if (playOnEnable) Play();
}

void ClipPlayer::OnDisable() {
  _frames.Drop();
  Stop();
}

// The clip's first calls may stop or start the player again.
void ClipPlayer::Play() {
  // _playing is set before Start, so that a Stop among the first calls has the last word.
  const auto bound = Bind();
  if (!bound || !IsActiveAndEnabled()) return;
  _playing = true;
  bound->animation.Start();
}

void ClipPlayer::Stop() {
  _playing = false;
  if (_bound) _bound->animation.Stop();
}

void ClipPlayer::ShowStart() {
  if (const auto bound = Bind()) bound->animation.Rewind();
}

void ClipPlayer::Advance() {
  if (!_playing) return;
  const auto bound = _bound;
  bound->animation.Advance(float(GetWorld().Now().delta));
  // The &= keeps a Stop made by one of the calls from being undone here.
  _playing &= !bound->animation.IsOver();
}

}  // namespace engine
