/*
 * Runs a clock for each track and fires Ended when one reaches its length. Each update passes the
 * frame's time through the public Advance, which applies the common time scale, to the private
 * one, which applies the track's own. Skins only swap the sprite of a renderer on the same object.
 */
#include "SkeletalAnimation.h"

#include "SpriteRenderer.h"
#include "engine/World.h"

namespace engine {

REGISTER(SkeletalAnimation)

SkeletalAnimation::Track& SkeletalAnimation::Play(const std::string& animation, bool loop, size_t track) {
  if (track >= _tracks.size()) _tracks.resize(track + 1);
  return _tracks[track] = {animation, loop, 0, LengthOf(animation), 1};
}

const SkeletalAnimation::Track& SkeletalAnimation::Current(size_t track) const {
  static const Track none;
  return track < _tracks.size() ? _tracks[track] : none;
}

float SkeletalAnimation::LengthOf(const std::string& animation) const {
  const auto found = lengths.find(animation);
  return found == lengths.end() ? 1 : found->second;
}

void SkeletalAnimation::OnEnable() {
  if (!playOnEnable.empty()) PlayLoop(playOnEnable);
}

void SkeletalAnimation::OnUpdate() { Advance(float(GetWorld().Now().delta)); }

void SkeletalAnimation::Advance(float seconds) {
  for (size_t track = 0; track < _tracks.size(); ++track) Advance(track, seconds * timeScale);
}

// Whoever hears of the end may play the next one on the same track.
void SkeletalAnimation::Advance(size_t index, float seconds) {
  Track& track = _tracks[index];
  if (!track.InProgress()) return;
  track.time += seconds * track.timeScale;
  if (track.time < track.length) return;
  // With a length of 2, a loop at 2.5 goes on from 0.5; otherwise the time stays at 2, which ends
  // InProgress, so Ended fires once.
  track.time = track.loop && track.length > 0 ? std::fmod(track.time, track.length) : track.length;
  // Passes a copy and comes last, since a listener's Play or Stop may replace or free the track.
  Ended.Fire(std::string(track.animation));
}

void SkeletalAnimation::SetSkin(const std::string& skin) {
  _skin = skin;
  const auto found = skins.find(skin);
  const auto picture = Owner().Get<SpriteRenderer>();
  if (found != skins.end() && picture) picture->sprite = found->second;
}

}  // namespace engine
