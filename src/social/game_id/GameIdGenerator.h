#pragma once

#include <string_view>

// The form of the codes by which players take their account along: seven symbols, and one that tells whether
// they were typed right.
namespace social::GameIdGenerator {

bool IsValid(std::string_view id);
char LuhnChecksum(std::string_view payload);  // an error for a symbol that no code has

}  // namespace social::GameIdGenerator
