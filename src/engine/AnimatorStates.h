#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "AnimationClip.h"

namespace engine {

// What an animator can show, and what leads from one to the other: "animators/NAME.json". It begins with the
// first state.
//
//   {"states": [
//     {"name": "Hidden"},
//     {"on": "BIG_WIN", "show": ["Window"], "calls": [[0, "PlaySound"], [2, "OnAnimationEnd"]]},
//     {"on": "Close", "show": ["Window"], "length": 0.25, "next": "Hidden"}
//   ]}
//
// What one state shows is hidden in the others; any other value that a state doesn't name goes back to what
// it was at first.
class AnimatorStates : public Object {
 public:
  enum class Kind { Trigger, Bool, Int, Float };

  // "stars == 10", "endIn < 3.5", "isOpen", "!isOpen", or the name of a trigger.
  struct Condition {
    enum class Test { IsSet, IsNotSet, Equal, NotEqual, Less, LessOrEqual, Greater, GreaterOrEqual };
    std::string parameter;
    Test test = Test::IsSet;
    double value = 0;
    static std::optional<Condition> FromText(std::string_view text);
    DESCRIBE(Condition, (), parameter, test, value)
  };

  struct State : Animation {
    std::string name;             // else that of its trigger
    std::string on;               // the trigger that leads here from any other state...
    std::vector<Condition> when;  // ...or the conditions that do
    std::string next;             // follows at its end; without one it stays
    Ref<AnimationClip> clip;      // plays as well
    std::string pose;  // a float parameter that tells the place in it, from 0 to 1, in place of time
    DESCRIBE(State, (Animation), name, on, when, next, clip, pose)
  };
  struct Transition {
    std::string from, to;  // from any without a name
    std::vector<Condition> when;
    DESCRIBE(Transition, (), from, to, when)
  };
  struct Layer {
    std::vector<State> states;
    std::vector<Transition> transitions;  // the first that holds is taken, before those that the states tell
    float weight = 1;                     // how much of its curves is seen
    DESCRIBE(Layer, (), states, transitions, weight)
  };

  std::map<std::string, Kind> parameters;  // those that aren't triggers, and triggers that lead nowhere
  std::vector<State> states;               // of the first layer
  std::vector<Transition> transitions;
  std::vector<Layer> layers;  // more of them, which run beside the first
  DESCRIBE(AnimatorStates, (), parameters, states, transitions, layers)
};
DESCRIBE_ENUM(AnimatorStates::Kind, Trigger, Bool, Int, Float)
DESCRIBE_ENUM(AnimatorStates::Condition::Test, IsSet, IsNotSet, Equal, NotEqual, Less, LessOrEqual, Greater,
              GreaterOrEqual)

}  // namespace engine
