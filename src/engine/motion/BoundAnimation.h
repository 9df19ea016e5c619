#pragma once

#include <string>
#include <vector>

#include "AnimatedValues.h"
#include "AnimationClip.h"

namespace engine {

// An animation on one object: its names are looked up once, then it only sets values and calls operations.
// What is missing on the object is reported and left out.
class BoundAnimation {
 public:
  BoundAnimation(const Animation& animation, AnimatedValues& values);

  // Start and Advance show the values of the time they come to and then make the calls that are due by then.
  // A call may start or stop the animation again.
  void Start(float time = 0);
  void Advance(float seconds);
  // Without calls.
  void Rewind(float time = 0);
  void Show(float time);
  void Stop() { ++_starts; }

  bool IsOver() const { return !_loop && _time >= _length; }
  float Time() const { return _time; }  // beyond the length when a frame went past it
  float Length() const { return _length; }

  std::vector<AnimatedValues::Value*> Values() const;  // those that it changes

  float weight = 1;  // of the curves, against what the values were at first

 private:
  using Value = AnimatedValues::Value;
  struct Motion {
    Value* value;
    Curve curve;
  };
  struct Change {
    Value* value;
    std::vector<std::pair<float, Scalar>> steps;
    size_t shown = 0;  // of the steps
  };
  struct Call {
    float time;
    Ref<SceneObject> object;
    std::string operation;
    Scalar argument;
  };
  bool MakeCalls(float after, float upTo);

  World& _world;
  std::vector<Motion> _motions;
  std::vector<Change> _changes;
  std::vector<Call> _calls;
  float _length, _time = 0;
  bool _loop;
  unsigned _starts = 0;
};

}  // namespace engine
