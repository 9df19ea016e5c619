/*
 * Looks up the parameters of an animator by their exact name, where case counts, and on request by
 * kind too, so that an int isn't taken for a bool.
 */
#pragma once

#include <algorithm>
#include <string_view>

#include "engine/motion/Animator.h"

namespace framework::AnimatorExtensions {

inline bool HasParameter(const engine::Animator& self, std::string_view name) {
  return self.HasParameter(name);
}
inline bool HasParameterOfType(const engine::Animator& self, std::string_view name,
                               engine::AnimatorStates::Kind type) {
  return std::ranges::any_of(self.Parameters(), [&](const auto& parameter) {
    return parameter.name == name && parameter.kind == type;
  });
}

}  // namespace framework::AnimatorExtensions
