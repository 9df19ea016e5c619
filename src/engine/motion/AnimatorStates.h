#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "AnimationClip.h"

namespace engine {

struct AnimatorPlan;

// "stars == 10", "endIn < 3.5", "isOpen", "!isOpen", or the name of a trigger.
struct AnimatorCondition {
  enum class Test { IsSet, IsNotSet, Equal, NotEqual, Less, LessOrEqual, Greater, GreaterOrEqual };

  std::string parameter;
  Test test = Test::IsSet;
  double value = 0;

  bool Holds(double now) const;
  static std::optional<AnimatorCondition> FromText(std::string_view text);
  DESCRIBE(AnimatorCondition, (), parameter, test, value)
};
DESCRIBE_ENUM(AnimatorCondition::Test, IsSet, IsNotSet, Equal, NotEqual, Less, LessOrEqual, Greater,
              GreaterOrEqual)

struct AnimatorState : Animation {
  std::string name;                     // without one the trigger's name
  std::string on;                       // the trigger that leads here from any state...
  std::vector<AnimatorCondition> when;  // ...if these hold as well; conditions also do without a trigger
  std::string next;                     // the state that follows at its end, if any
  Ref<AnimationClip> clip;              // plays beside the state's own animation
  std::string pose;  // a float parameter that tells the place in it, from 0 to 1, instead of time
  DESCRIBE(AnimatorState, (Animation), name, on, when, next, clip, pose)
};

struct AnimatorTransition {
  std::string from, to;
  std::vector<AnimatorCondition> when;
  DESCRIBE(AnimatorTransition, (), from, to, when)
};

// A layer begins with its first state. Transitions are looked at before the ways that the states tell of.
struct AnimatorLayer {
  std::vector<AnimatorState> states;
  std::vector<AnimatorTransition> transitions;
  float weight = 1;  // how much of its curves is seen
  DESCRIBE(AnimatorLayer, (), states, transitions, weight)
};

// What an animator can show, and what leads from one to the other: "animators/NAME.json".
//
//   {"states": [
//     {"name": "Hidden"},
//     {"on": "BIG_WIN", "show": ["Window"], "calls": [[0, "PlaySound"], [2, "OnAnimationEnd"]]},
//     {"on": "Close", "show": ["Window"], "length": 0.25, "next": "Hidden"}
//   ]}
//
// What one state shows is hidden in the others; any other value goes back to what it was at first in a state
// that doesn't name it.
class AnimatorStates : public Object, public AnimatorLayer {
 public:
  enum class Kind { Trigger, Bool, Int, Float };

  std::map<std::string, Kind> parameters;  // triggers only need to stand here when nothing uses them
  std::vector<AnimatorLayer> layers;       // more of them, which run beside the first
  DESCRIBE(AnimatorStates, (AnimatorLayer), parameters, layers)

  // The checked states; an error tells which name is wrong. The plan is made once, so nothing here changes
  // after that.
  std::shared_ptr<const AnimatorPlan> Plan() const;

 private:
  mutable std::shared_ptr<const AnimatorPlan> _plan;
};
DESCRIBE_ENUM(AnimatorStates::Kind, Trigger, Bool, Int, Float)

}  // namespace engine
