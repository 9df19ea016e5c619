/*
 * Reads animator files, decides whether conditions hold and parses them from text. ReadStates
 * makes the plan at once, so a wrong name is reported with the animator's name on loading; the
 * same plan is later shared by the animators that use these states.
 */
#include "AnimatorStates.h"

#include "AnimatorPlan.h"
#include "engine/content/Settings.h"

namespace engine {

REGISTER(AnimatorStates)
static std::shared_ptr<Object> ReadStates(World& world, const std::string& name) {
  const auto made = ReadSettings(world, typeid(AnimatorStates), name, "animators/");
  try {
    if (made) dynamic_cast<const AnimatorStates&>(*made).Plan();
  } catch (const std::invalid_argument& error) {
    throw std::invalid_argument("Animator " + name + ": " + error.what());
  }
  return made;
}
REGISTER_ASSET(AnimatorStates, ReadStates)

std::shared_ptr<const AnimatorPlan> AnimatorStates::Plan() const {
  if (!_plan) _plan = std::make_shared<AnimatorPlan>(*this);
  return _plan;
}

// Equality is exact, and a float parameter is widened first: 0.1f doesn't equal 0.1.
bool AnimatorCondition::Holds(double now) const {
  switch (test) {
    case Test::IsSet:
      return now != 0;
    case Test::IsNotSet:
      return now == 0;
    case Test::Equal:
      return now == value;
    case Test::NotEqual:
      return now != value;
    case Test::Less:
      return now < value;
    case Test::LessOrEqual:
      return now <= value;
    case Test::Greater:
      return now > value;
    case Test::GreaterOrEqual:
      return now >= value;
  }
  return false;
}

std::optional<AnimatorCondition> AnimatorCondition::FromText(std::string_view text) {
  // Signs of two characters come first, or "<=" would be taken for "<".
  static constexpr std::pair<std::string_view, Test> signs[] = {
      {"==", Test::Equal},          {"!=", Test::NotEqual}, {"<=", Test::LessOrEqual},
      {">=", Test::GreaterOrEqual}, {"<", Test::Less},      {">", Test::Greater}};
  const auto trim = [](std::string_view part) {
    while (part.starts_with(' ')) part.remove_prefix(1);
    while (part.ends_with(' ')) part.remove_suffix(1);
    return std::string(part);
  };
  // "endIn < 3.5" splits at 6 into endIn and 3.5. A right side that is no number gives nothing.
  for (const auto& [sign, test] : signs)
    if (const size_t at = text.find(sign); at != std::string_view::npos) {
      const auto value = ToNumber(trim(text.substr(at + sign.size())));
      if (!value) return {};
      return AnimatorCondition{trim(text.substr(0, at)), test, *value};
    }
  // Only reached without a sign, so "stars != 10" doesn't come here.
  if (text.starts_with('!')) return AnimatorCondition{trim(text.substr(1)), Test::IsNotSet};
  return AnimatorCondition{trim(text)};
}

}  // namespace engine
