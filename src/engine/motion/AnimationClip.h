#pragma once

#include <map>
#include <string>
#include <vector>

#include "Curve.h"
#include "engine/Ref.h"

namespace engine {

// What happens to an object and to those below it over some time. Objects are named by their paths from
// there, "Window/Title", and "." is the object itself; Property.h tells which values they have.
struct Animation {
  struct Step {
    float time = 0;
    std::string value;
    DESCRIBE(Step, (), time, value)
  };
  struct Call {
    float time = 0;
    std::string operation;  // of the object's components
    std::string argument;
    std::string object = ".";
    DESCRIBE(Call, (), time, operation, argument, object)
  };
  template <class T>
  using ByObject = std::map<std::string, std::map<std::string /*property*/, T>>;

  float length = 0;  // seconds; the content may make an animation longer
  bool loop = false;
  std::vector<std::string> show;  // objects
  ByObject<std::string> set;
  ByObject<Curve> curves;
  ByObject<std::vector<Step>> steps;
  std::vector<Call> calls;

  float Length() const;
  void Add(const Animation& other);  // which then plays with it
  DESCRIBE(Animation, (), length, loop, show, set, curves, steps, calls)
};

// An animation in a file of its own: "animations/NAME.json".
class AnimationClip : public Object, public Animation {
 public:
  DESCRIBE(AnimationClip, (Animation))
};

}  // namespace engine
