#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "AnimatorStates.h"

namespace engine {

// The states of an animator with numbers in place of names, as all animators that show them share it.
struct AnimatorPlan {
  explicit AnimatorPlan(const AnimatorStates& states);

  struct Parameter {
    std::string name;
    AnimatorStates::Kind kind;
  };
  struct Check {
    size_t parameter;
    AnimatorCondition condition;
  };
  struct Way {
    std::optional<size_t> from;  // without one the way begins at any state
    size_t to;
    std::vector<Check> checks;
    bool isTriggered;  // only a triggered way leads to the state that is shown already
  };
  struct State {
    std::string name;
    Animation animation;
    std::optional<size_t> next, pose;
  };
  struct Layer {
    std::vector<State> states;
    std::vector<Way> ways;
    std::set<std::string> shown;  // the objects that its states show or hide
    float weight;
    std::optional<size_t> Find(std::string_view state) const;
  };

  std::vector<Parameter> parameters;
  std::vector<Layer> layers;

 private:
  void AddLayer(const AnimatorLayer& layer);
  Way MakeWay(std::optional<size_t> from, size_t to, const std::vector<AnimatorCondition>& when);
  size_t FindParameter(const std::string& name, bool mayBeNewTrigger = false);
};

}  // namespace engine
