#pragma once

#include <set>
#include <string>

namespace app::CommandsUtils {

// After these commands the player may have more or fewer coins than before.
void AddUserBalanceChangeCommands(std::set<std::string>& clearOnCommands);

}  // namespace app::CommandsUtils
