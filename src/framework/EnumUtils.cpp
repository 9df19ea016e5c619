/*
 * Compares names by folding only the letters A to Z, so the result doesn't depend on the locale.
 */
#include "EnumUtils.h"

namespace framework {

static char ToLower(char letter) {
  return letter >= 'A' && letter <= 'Z' ? char(letter + 'a' - 'A') : letter;
}

bool EnumUtils::EqualsIgnoringCase(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, {}, ToLower, ToLower);
}

}  // namespace framework
