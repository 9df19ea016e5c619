#pragma once

#include <string>
#include <string_view>
#include <vector>

// Which variants of the game this player gets.
namespace app::ABTesting {

bool IsFlagSet(std::string_view flag);
void SetFlags(std::vector<std::string> flags);  // besides those that the server sets

}  // namespace app::ABTesting
