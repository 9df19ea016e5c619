/*
 * Compares names regardless of the case of ASCII letters and raises the error for an enumeration
 * in which two names then coincide.
 */
#include "EnumUtils.h"

#include <fmt/format.h>

#include "Errors.h"
#include "engine/TypeInfo.h"

namespace framework {

static char ToLower(char letter) {
  // Bytes outside A to Z pass unchanged, so "É" and "é" stay different.
  return letter >= 'A' && letter <= 'Z' ? char(letter + 'a' - 'A') : letter;
}

bool EnumUtils::EqualsIgnoringCase(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, {}, ToLower, ToLower);
}

void EnumUtils::RefuseLowerCases(const std::type_info& type, std::string_view name,
                                 std::string_view earlier) {
  throw ArgumentError(
      fmt::format("Type {0} not suitable for lowercase enum parsing '{1}'.ToLower() == '{2}'.ToLower()",
                  engine::detail::NameOfClass(type), name, earlier));
}

}  // namespace framework
