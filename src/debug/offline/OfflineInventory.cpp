/*
 * Keeps the spades and lanterns that the hunt and its mini games spend, and answers user.inventory
 * with what is left.
 */
#include "OfflineInventory.h"

#include <algorithm>

#include "debug/OfflineServer.h"
#include "engine/World.h"

namespace debug {

using framework::JsonObject;

static const engine::PerWorld<OfflineInventory> inventory;
OfflineInventory& OfflineInventory::Current() { return *inventory; }

static const std::vector<OfflineCommand> commands{
    {"user.inventory", [](const JsonObject&) { return inventory->Describe(); }}};
// Registered for both features, so the command works whichever is played. The list must be defined
// above, since these are initialized in order.
static const OfflineFeature inHunt("hunt", commands), inGames("mini_games", commands);

// An unknown id counts as 0.
int64_t OfflineInventory::AmountOf(int id) const {
  const auto found = std::ranges::find(_items, id, &Item::id);
  return found == _items.end() ? 0 : found->amount;
}

bool OfflineInventory::Spend(int id, int64_t amount) {
  const auto found = std::ranges::find(_items, id, &Item::id);
  if (found == _items.end() || found->amount < amount) return false;
  found->amount -= amount;
  return true;
}

JsonObject OfflineInventory::Describe() const { return {{"items", _items}}; }

}  // namespace debug
