#pragma once

#include "../Commands.h"
#include "Slot.h"

namespace backend {

// Opens slots, or bets there, which the player's level doesn't: for as long as an event says so. It stands in
// the event's file:
//
//   static const SlotPass openToAll([](Call& call, const Slot& slot) { return SlotOf(call) == slot.name; });
//   static const SlotPass duelBets(IsBetOfDuel);
class SlotPass {
 public:
  using OpensSlot = bool (*)(Call& call, const Slot& slot);
  using OpensBet = bool (*)(Call& call, const Slot& slot, int64_t bet);

  explicit SlotPass(OpensSlot opens, std::source_location where = std::source_location::current());
  explicit SlotPass(OpensBet opens, std::source_location where = std::source_location::current());

  static bool IsOpen(Call& call, const Slot& slot);
  static bool IsBet(Call& call, const Slot& slot, int64_t bet);  // on each line
};

}  // namespace backend
