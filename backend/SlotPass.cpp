/*
 * Decides whether a player may enter a slot or place a bet there: either the level allows it, or
 * one of the registered passes does.
 */
#include "SlotPass.h"

#include <algorithm>
#include <vector>

namespace backend {

// Filled before main() begins, and never changed after.
template <class Opens>
static std::vector<Opens>& Passes() {
  // Built on first use, so that a pass can register whatever the order of the files' statics.
  static std::vector<Opens> passes;
  return passes;
}

SlotPass::SlotPass(OpensSlot opens) { Passes<OpensSlot>().push_back(opens); }
SlotPass::SlotPass(OpensBet opens) { Passes<OpensBet>().push_back(opens); }

bool SlotPass::IsOpen(Call& call, const Slot& slot) {
  return slot.level <= call.player.Level() ||
         std::ranges::any_of(Passes<OpensSlot>(), [&](const auto opens) { return opens(call, slot); });
}

bool SlotPass::IsBet(Call& call, const Slot& slot, int64_t bet) {
  return std::ranges::count(slot.BetsAt(call.player.Level()), bet) > 0 ||
         std::ranges::any_of(Passes<OpensBet>(), [&](const auto opens) { return opens(call, slot, bet); });
}

}  // namespace backend
