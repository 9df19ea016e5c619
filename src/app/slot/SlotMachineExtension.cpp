/*
 * Works out bets from the machine's current bet and its configuration, without changing the
 * machine.
 */
#include "SlotMachineExtension.h"

#include <algorithm>
#include <cstdlib>

namespace app::SlotMachineExtension {

std::vector<int> GetAvailableBets(const ISlotMachine& machine) {
  auto bets = machine.Configuration()->AvailableBets();
  // The callers below take a minimum, which is undefined for an empty range, and rely on this
  // throw.
  if (bets.empty()) throw framework::InvalidOperationError("The slot has no available bets");
  return bets;
}
static int64_t ForAllLines(const ISlotMachine& machine, int bet) {
  // Widened before multiplying: 100,000,000 a line on 50 lines makes 5,000,000,000, too much for a
  // 32-bit int.
  return int64_t(bet) * int64_t(machine.Configuration()->payLines.size());
}

int64_t GetBet(const ISlotMachine& machine) { return ForAllLines(machine, machine.CurrentBetForLine()); }

int GetMinBetForLine(const ISlotMachine& machine) { return std::ranges::min(GetAvailableBets(machine)); }
int64_t GetMinBet(const ISlotMachine& machine) { return ForAllLines(machine, GetMinBetForLine(machine)); }
bool IsMinBet(const ISlotMachine& machine) {
  return machine.CurrentBetForLine() == GetMinBetForLine(machine);
}

int GetValidBetForLine(const ISlotMachine& machine) {
  // A 64-bit current bet keeps the subtraction from overflowing.
  const auto distance = [current = int64_t(machine.CurrentBetForLine())](int bet) {
    return std::abs(current - bet);
  };
  // The first of equals wins: with bets 1, 5 and a current bet of 3, both are 2 away and 1 is
  // returned.
  return std::ranges::min(GetAvailableBets(machine), {}, distance);
}

}  // namespace app::SlotMachineExtension
