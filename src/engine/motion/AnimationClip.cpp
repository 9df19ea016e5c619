/*
 * Reads clips from their files, works out how long an animation lasts and merges one into another.
 */
#include "AnimationClip.h"

#include <algorithm>

#include "engine/content/Settings.h"

namespace engine {

REGISTER(AnimationClip)
REGISTER_ASSET(AnimationClip, [](World& world, const std::string& name) {
  return ReadSettings(world, typeid(AnimationClip), name, "animations/");
})

float Animation::Length() const {
  // The latest key, step or call counts: length 0.3 with a call at 0.5 gives 0.5.
  float end = length;
  for (const auto& [object, properties] : curves)
    for (const auto& [property, curve] : properties) end = std::max(end, curve.LastTime());
  for (const auto& [object, properties] : steps)
    for (const auto& [property, list] : properties)
      for (const Step& step : list) end = std::max(end, step.time);
  for (const Call& call : calls) end = std::max(end, call.time);
  return end;
}

void Animation::Add(const Animation& other) {
  const auto addAll = [](auto& to, const auto& from) {
    // insert keeps what is there, so where both animate the same property of an object, this
    // animation's own entry stays. Calls and shown objects are simply appended.
    for (const auto& [object, properties] : from) to[object].insert(properties.begin(), properties.end());
  };
  length = std::max(length, other.length);
  loop |= other.loop;
  show.insert(show.end(), other.show.begin(), other.show.end());
  addAll(set, other.set);
  addAll(curves, other.curves);
  addAll(steps, other.steps);
  calls.insert(calls.end(), other.calls.begin(), other.calls.end());
}

}  // namespace engine
