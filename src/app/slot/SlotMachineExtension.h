#pragma once

#include "ISlotMachine.h"

// The bets of a machine that has its configuration.
namespace app::SlotMachineExtension {

std::vector<int> GetAvailableBets(const ISlotMachine& machine);  // one bet at least
int64_t GetBet(const ISlotMachine& machine);                     // for all lines
int GetMinBetForLine(const ISlotMachine& machine);
int64_t GetMinBet(const ISlotMachine& machine);  // for all lines
bool IsMinBet(const ISlotMachine& machine);
// The available bet that lies nearest to the current one; between two, the one listed first.
int GetValidBetForLine(const ISlotMachine& machine);

}  // namespace app::SlotMachineExtension
