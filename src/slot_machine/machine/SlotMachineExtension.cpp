/*
 * Turns a reel number and a row into the icon shown there, and lets callers read, search, add or
 * swap such icons. FindReel resolves the reel number to a visual and a window index inside it, and
 * the calls that touch icons go through it. The searches share ForEachCell, which reads the cells
 * with GetItem. No state is kept here: the current reels are asked for again on each call.
 */
#include "SlotMachineExtension.h"

#include "slot_machine/reels/ReelWindowExtension.h"
#include "slot_machine/reels/SlotMachineReels.h"

namespace slot_machine::SlotMachineExtension {

using engine::Ref;

// The range is checked before the lookup, so the two errors stay distinct: with 5 reels, number 5
// is out of range, while number 4 without a visual is an invalid operation.
static VisualReel::Place FindReel(const ISlotMachine& machine, int reelNumber) {
  if (reelNumber < 0 || reelNumber >= machine.ReelsCount())
    throw framework::OutOfRangeError("The machine has no such reel", "reelNumber");
  const auto place = machine.CurrentReels()->GetReelWindowVisual(reelNumber);
  if (!place) throw framework::InvalidOperationError("Nothing shows the reel " + std::to_string(reelNumber));
  return place;
}

Item GetItem(const ISlotMachine& machine, const ItemLocation& location) {
  const auto reel = FindReel(machine, location.reelNumber);
  return reel.visual->GetItem(reel.windowIndex, location.windowPos);
}

// Subtracts the world x of the top icons of reels 0 and 1, so a gap between the reels counts too:
// 1.5 and 4.0 give 2.5. A machine with a single reel ends in FindReel's range error.
float CalculateItemWidth(const ISlotMachine& machine) {
  const auto x = [&](int reel) {
    return GetItem(machine, {reel, 0})->GameObject().transform.WorldPosition().x;
  };
  return x(1) - x(0);
}

// Doesn't pass through FindReel's range check; HasCell and ForEachCell bound the index before they
// ask.
int GetReelHeight(const ISlotMachine& machine, int reelIndex) {
  return machine.CurrentReels()->GetReel(reelIndex).WindowSize();
}

bool HasCell(const ISlotMachine& machine, const ItemLocation& location) {
  const auto& [reel, row] = location;
  // The reel is tested before the row, since the height may be asked for an existing reel only.
  return reel >= 0 && reel < machine.ReelsCount() && row >= 0 && row < GetReelHeight(machine, reel);
}

std::vector<Ref<IReelWindow>> GetReels(const ISlotMachine& machine) {
  const auto& reels = machine.CurrentReels()->reels;
  return {reels.begin(), reels.end()};
}

// Visits the visible cells until the visitor says that this is enough.
template <class Visit>
static void ForEachCell(const ISlotMachine& machine, const Visit& isEnough) {
  // The height is read per reel, so reels may differ: heights 3, 4 and 3 give 10 cells.
  for (int reel = 0; reel < machine.ReelsCount(); ++reel)
    for (int row = 0; row < GetReelHeight(machine, reel); ++row)
      if (const ItemLocation cell(reel, row); isEnough(cell, GetItem(machine, cell))) return;
}

std::vector<Item> GetItems(const ISlotMachine& machine,
                           const std::function<bool(const app::IReelItem&)>& predicate) {
  std::vector<Item> items;
  ForEachCell(machine, [&](const ItemLocation&, const Item& item) {
    if (predicate(*item)) items.push_back(item);
    // False keeps the walk going, as all matches are wanted.
    return false;
  });
  return items;
}

std::vector<Item> GetItems(const ISlotMachine& machine, int itemId) {
  return GetItems(machine, [itemId](const app::IReelItem& item) { return item.ItemId() == itemId; });
}

std::vector<ItemLocation> GetItemsLocation(const ISlotMachine& machine, int itemId) {
  std::vector<ItemLocation> locations;
  ForEachCell(machine, [&](const ItemLocation& cell, const Item& item) {
    if (item->ItemId() == itemId) locations.push_back(cell);
    return false;
  });
  return locations;
}

ItemLocation GetItemLocation(const ISlotMachine& machine, const Item& item) {
  ItemLocation location;
  ForEachCell(machine, [&](const ItemLocation& cell, const Item& shown) {
    // The walk stops at the first match, so an icon over rows 1 and 2 is reported at row 1.
    if (shown == item) location = cell;
    return shown == item;
  });
  return location;
}

ReelItemClone CloneItem(const ISlotMachine& machine, const ItemLocation& location) {
  const auto reel = FindReel(machine, location.reelNumber);
  const auto item = GetItem(machine, location);
  return {reel.visual, reel.windowIndex, item, CreateItem(machine, location, item->ItemId())};
}

Item CreateItem(const ISlotMachine& machine, const ItemLocation& location, int itemId) {
  const auto reel = FindReel(machine, location.reelNumber);
  const auto created = reel.visual->CreateItem(reel.windowIndex, itemId);
  const int row = location.windowPos;
  // Over an empty row the new icon stays where the visual has put it.
  if (reel.visual->HasItem(reel.windowIndex, row))
    created->GameObject().transform.SetWorldPosition(
        reel.visual->GetItem(reel.windowIndex, row)->GameObject().transform.WorldPosition());
  return created;
}

// The row is ignored, but the reel must be the one that the icon was created for.
void DisposeItem(const ISlotMachine& machine, const ItemLocation& location, const Item& item) {
  const auto reel = FindReel(machine, location.reelNumber);
  reel.visual->DisposeItem(reel.windowIndex, item);
}

Item ReplaceItem(const ISlotMachine& machine, const ItemLocation& location, int newItemId) {
  const auto reel = FindReel(machine, location.reelNumber);
  return ReelWindowExtension::Replace(*reel.visual, reel.windowIndex, location.windowPos, newItemId);
}

void ReplaceBigIconWithSmall(const ISlotMachine& machine, const ItemLocation& location, int newItemId) {
  const auto reel = FindReel(machine, location.reelNumber);
  ReelWindowExtension::ReplaceBigIconWithSmall(*reel.visual, reel.windowIndex, location.windowPos, newItemId);
}

}  // namespace slot_machine::SlotMachineExtension
