/*
 * Turns states that refer to each other by name into lists that refer by index, and throws on a
 * name it can't find. Declared parameters come first, then the base layer, then the further ones;
 * conditions may add triggers on the way. AddLayer gathers the ways of a layer in the order in
 * which they are tried.
 */
#include "AnimatorPlan.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

using Kind = AnimatorStates::Kind;
using Test = AnimatorCondition::Test;

static const std::string& NameOfState(const AnimatorState& state) {
  return state.name.empty() ? state.on : state.name;
}

static size_t IndexOf(const AnimatorLayer& layer, const std::string& name) {
  const auto found = std::ranges::find(layer.states, name, NameOfState);
  if (found == layer.states.end()) throw std::invalid_argument("There is no state \"" + name + "\"");
  return size_t(found - layer.states.begin());
}

AnimatorPlan::AnimatorPlan(const AnimatorStates& states) {
  for (const auto& [name, kind] : states.parameters) parameters.push_back({name, kind});
  AddLayer(states);
  for (const AnimatorLayer& layer : states.layers) AddLayer(layer);
}

void AnimatorPlan::AddLayer(const AnimatorLayer& layer) {
  if (layer.states.empty()) throw std::invalid_argument("There must be a state to begin with");
  Layer& made = layers.emplace_back();
  made.weight = layer.weight;
  for (const auto& transition : layer.transitions)
    made.ways.push_back(
        MakeWay(IndexOf(layer, transition.from), IndexOf(layer, transition.to), transition.when));
  for (const AnimatorState& state : layer.states) {
    const size_t index = made.states.size();
    // Exactly one is added per state, so the indexes that IndexOf takes from the source fit here
    // too.
    State& copy = made.states.emplace_back(NameOfState(state), state);
    // Merged into the copy, so the clip itself, which others may use, stays as it is.
    if (state.clip) copy.animation.Add(*state.clip);
    if (!state.next.empty()) copy.next = IndexOf(layer, state.next);
    if (!state.pose.empty()) copy.pose = FindParameter(state.pose);
    auto when = state.when;
    // A state on Go when endIn < 3.5 thus gets two checks, and both must hold.
    if (!state.on.empty()) when.push_back({state.on});
    if (!when.empty()) made.ways.push_back(MakeWay({}, index, when));
    made.shown.insert(copy.animation.show.begin(), copy.animation.show.end());
  }
}

AnimatorPlan::Way AnimatorPlan::MakeWay(std::optional<size_t> from, size_t to,
                                        const std::vector<AnimatorCondition>& when) {
  // It would hold in every frame, as there is nothing to fail.
  if (when.empty()) throw std::invalid_argument("A transition without conditions");
  Way way{from, to, {}, false};
  for (const auto& condition : when) {
    const size_t parameter = FindParameter(condition.parameter, condition.test == Test::IsSet);
    way.checks.push_back({parameter, condition});
    way.isTriggered |= parameters[parameter].kind == Kind::Trigger;
  }
  return way;
}

// Only a plain name in a condition may add a trigger. A comparison or a pose needs a parameter
// that is known already, so a misspelt one is an error.
size_t AnimatorPlan::FindParameter(const std::string& name, bool mayBeNewTrigger) {
  const auto found = std::ranges::find(parameters, name, &Parameter::name);
  if (found != parameters.end()) return size_t(found - parameters.begin());
  if (!mayBeNewTrigger) throw std::invalid_argument("There is no parameter \"" + name + "\"");
  parameters.push_back({name, Kind::Trigger});
  return parameters.size() - 1;
}

std::optional<size_t> AnimatorPlan::Layer::Find(std::string_view state) const {
  const auto found = std::ranges::find(states, state, &State::name);
  if (found == states.end()) return {};
  return size_t(found - states.begin());
}

}  // namespace engine
