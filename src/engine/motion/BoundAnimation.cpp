/*
 * Looks up an animation's names once and then plays it by time. Start and Advance first move the
 * time, then Show sets the values, and MakeCalls comes last, so a call already finds the new
 * values in place. The Value pointers come from the AnimatedValues given at construction, which
 * has to outlive this object. _starts counts starts and stops, which is how a run of calls notices
 * that one of them has interrupted it.
 */
#include "BoundAnimation.h"

#include <algorithm>
#include <cmath>

#include "engine/World.h"

namespace engine {

// A loop needs a length above 0: without it the fmod in Rewind would have no result and the
// subtraction in Advance would never end.
BoundAnimation::BoundAnimation(const Animation& animation, AnimatedValues& values)
    : _world(values.Root().GetWorld()), _length(animation.Length()), _loop(animation.loop && _length > 0) {
  const auto addChange = [&](const std::string& path, const std::string& name,
                             std::vector<std::pair<float, Scalar>> steps) {
    _world.Guard([&] { _changes.emplace_back(&values.Find(path, name), std::move(steps)); });
  };
  for (const auto& path : animation.show) addChange(path, "active", {{0, true}});
  for (const auto& [path, properties] : animation.set)
    for (const auto& [name, value] : properties) addChange(path, name, {{0, value}});
  for (const auto& [path, properties] : animation.steps)
    for (const auto& [name, list] : properties) {
      std::vector<std::pair<float, Scalar>> steps;
      for (const auto& [time, value] : list) steps.emplace_back(time, value);
      addChange(path, name, std::move(steps));
    }
  for (const auto& [path, properties] : animation.curves)
    for (const auto& [name, curve] : properties)
      _world.Guard([&] { _motions.emplace_back(&values.Find(path, name), curve); });
  for (const auto& call : animation.calls)
    _world.Guard([&] {
      const Scalar argument = call.argument.empty() ? Scalar() : Scalar(call.argument);
      _calls.emplace_back(call.time, &values.FindObject(call.object), call.operation, argument);
    });
  // Stable, so calls of the same time are made in the order in which they were listed.
  std::ranges::stable_sort(_calls, {}, &Call::time);
}

std::vector<AnimatedValues::Value*> BoundAnimation::Values() const {
  std::vector<Value*> values;
  for (const Motion& motion : _motions) values.push_back(motion.value);
  for (const Change& change : _changes) values.push_back(change.value);
  return values;
}

// The -1 lets calls at time 0 through, since MakeCalls leaves out its lower bound.
void BoundAnimation::Start(float time) {
  Rewind(time);
  MakeCalls(-1, _time);
}

// Clearing the shown counts makes Show set the steps again, even when the same number of them is
// due as before.
void BoundAnimation::Rewind(float time) {
  ++_starts;
  _time = _loop ? std::fmod(time, _length) : time;
  for (Change& change : _changes) change.shown = 0;
  Show(_time);
}

// With a length of 1, going from 0.9 by 2.3 gives 3.2, so three rounds and a time of 0.2. Only the
// values at 0.2 are shown, but the calls are made for 0.9 to 1, twice for a whole round, and then
// up to 0.2.
void BoundAnimation::Advance(float seconds) {
  const bool wasOver = IsOver();
  float from = _time;
  _time += seconds;
  if (wasOver) return;
  int rounds = 0;
  for (; _loop && _time >= _length; ++rounds) _time -= _length;
  Show(_time);
  for (; rounds > 0; --rounds, from = -1)
    if (!MakeCalls(from, _length)) return;
  MakeCalls(from, _time);
}

// Without weight the steps aren't marked as shown either, so they are set once the weight rises.
void BoundAnimation::Show(float time) {
  if (weight <= 0) return;
  for (const auto& [value, curve] : _motions)
    _world.Guard([&] {
      const float number = curve.Evaluate(time);
      value->property.SetNumber(weight == 1 ? number : std::lerp(value->FirstNumber(), number, weight));
    });
  for (auto& [value, steps, shown] : _changes) {
    const auto isDue = [time](const auto& step) { return step.first <= time; };
    // Counts the leading steps that are due, so they must be in order of time. For steps at 0 and
    // 0.5, a time of 0.7 gives 2 and the second is set, once, until the count changes.
    const auto due = size_t(std::ranges::find_if_not(steps, isDue) - steps.begin());
    if (std::exchange(shown, due) != due && due > 0)
      _world.Guard([&] { value->property.Set(steps[due - 1].second); });
  }
}

// False when a call has started or stopped the animation.
bool BoundAnimation::MakeCalls(float after, float upTo) {
  const unsigned starts = _starts;
  for (const auto& [time, object, operation, argument] : _calls) {
    // Leaving out the lower bound and including the upper one makes a call on the border of two
    // frames just once.
    if (time <= after || time > upTo || !object) continue;
    if (!object->Call(operation, argument))
      _world.log.Write(Log::Level::Warning, "No component of " + object->Path() + " has " + operation);
    if (_starts != starts) return false;
  }
  return true;
}

}  // namespace engine
