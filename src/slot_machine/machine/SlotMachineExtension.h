#pragma once

#include "app/slot/SlotMachineExtension.h"
#include "slot_machine/icons/ReelItemClone.h"

// The cells of a running machine, through its current reels. A reel that it doesn't have is an error. The
// bets are told by app::SlotMachineExtension.
namespace slot_machine::SlotMachineExtension {

using namespace app::SlotMachineExtension;
using app::ISlotMachine;
using app::ItemLocation;
using Item = engine::Ref<app::IReelItem>;

Item GetItem(const ISlotMachine& machine, const ItemLocation& location);  // the icon that covers the cell
float CalculateItemWidth(const ISlotMachine& machine);                    // from one reel to the next
int GetReelHeight(const ISlotMachine& machine, int reelIndex);            // rows
bool HasCell(const ISlotMachine& machine, const ItemLocation& location);
std::vector<engine::Ref<IReelWindow>> GetReels(const ISlotMachine& machine);

// Visible icons, reel by reel from the top. A tall icon comes once for each row that it covers.
std::vector<Item> GetItems(const ISlotMachine& machine,
                           const std::function<bool(const app::IReelItem&)>& predicate);
std::vector<Item> GetItems(const ISlotMachine& machine, int itemId);
std::vector<ItemLocation> GetItemsLocation(const ISlotMachine& machine, int itemId);
ItemLocation GetItemLocation(const ISlotMachine& machine,
                             const Item& item);  // (0, 0) when the icon isn't visible

// New icons over a cell, which are no part of the reel.
ReelItemClone CloneItem(const ISlotMachine& machine, const ItemLocation& location);
Item CreateItem(const ISlotMachine& machine, const ItemLocation& location, int itemId);
void DisposeItem(const ISlotMachine& machine, const ItemLocation& location, const Item& item);

// Change the icons of the reel itself: see ReelWindowExtension.
Item ReplaceItem(const ISlotMachine& machine, const ItemLocation& location, int newItemId);
void ReplaceBigIconWithSmall(const ISlotMachine& machine, const ItemLocation& location, int newItemId);

}  // namespace slot_machine::SlotMachineExtension
