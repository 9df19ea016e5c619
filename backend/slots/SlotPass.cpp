/*
 * Decides whether a player may enter a slot and which bets count there: first by the slot's own
 * rules, then by the passes registered for the running project. Constructing a SlotPass registers
 * it, and the type of its function chooses the list in which it goes.
 */
#include "SlotPass.h"

#include <algorithm>

#include "../Game.h"
#include "../commands/Park.h"
#include "../commands/VipRoom.h"

namespace backend {

template <class Opens>
static Added<Opens>& Passes() {
  // Created on first use, so that a static SlotPass in another file finds the list whichever is
  // initialised first.
  static Added<Opens> passes;
  return passes;
}

SlotPass::SlotPass(OpensSlot opens, std::source_location where) { Passes<OpensSlot>().Add(opens, where); }
SlotPass::SlotPass(OpensBet opens, std::source_location where) { Passes<OpensBet>().Add(opens, where); }

// The canal has no VIP room.
static bool IsItsRoomOpen(Call& call, const Slot& slot) {
  return !slot.vip || call.game.project == Project::Duskwater || VipRoom::IsOpen(call);
}

// Keys open the houses of the canal, whatever the player's level.
static bool IsLockedHouse(const Call& call, const Slot& slot) {
  return call.game.project == Project::Duskwater &&
         std::ranges::count(park::FindClosed(call.player), slot.name) > 0;
}

// One true alternative is enough, so a pass overrides level, VIP room and locked house alike.
bool SlotPass::IsOpen(Call& call, const Slot& slot) {
  return slot.name == call.game.openSlot ||
         (slot.level <= call.player.Level() && IsItsRoomOpen(call, slot) && !IsLockedHouse(call, slot)) ||
         std::ranges::any_of(Passes<OpensSlot>().In(call.game.project),
                             [&](const auto opens) { return opens(call, slot); });
}

bool SlotPass::IsBet(Call& call, const Slot& slot, int64_t bet) {
  return std::ranges::count(slot.BetsAt(call.player.Level()), bet) > 0 ||
         std::ranges::any_of(Passes<OpensBet>().In(call.game.project),
                             [&](const auto opens) { return opens(call, slot, bet); });
}

}  // namespace backend
