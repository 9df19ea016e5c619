/*
 * Lays copies of a model over cells of the reels and finds the cells that winning lines have
 * matched. Covers are kept by reel and row, so they can be placed again when other reels are
 * shown.
 */
#include "CellCovers.h"

#include <algorithm>
#include <set>

#include "slot_machine/machine/SlotMachineExtension.h"
#include "slot_machine/reels/SlotMachineReels.h"

namespace events::quests {

using app::ItemLocation;

static void Place(engine::SceneObject& item, const ItemLocation& cell, const app::ISlotMachine& machine) {
  constexpr float beforeIcons = -0.3f;
  const slot_machine::SlotReelWindow& window = machine.CurrentReels()->GetReel(cell.reelNumber);
  item.SetParent(window.GameObject(), engine::SceneObject::Keep::Local);
  item.SetLayerOfTree(window.GameObject().layer);
  // The position is local to the reel, which has become the parent above.
  item.transform.SetPosition(engine::Vector3(window.Layout().CalcLocalPosition(cell.windowPos)) +
                             engine::Vector3{0, 0, beforeIcons});
}

engine::SceneObject* CellCovers::At(const ItemLocation& cell, const app::ISlotMachine& machine) {
  if (!slot_machine::SlotMachineExtension::HasCell(machine, cell)) return nullptr;
  // This enters an empty place for a new cell, which is filled at once. A cover that has gone is
  // replaced likewise.
  auto& item = _items[{cell.reelNumber, cell.windowPos}];
  if (!item) {
    item = &_model->Clone(*_model->Parent());
    item->SetActive(true);
    Place(*item, cell, machine);
  }
  return item.Get();
}

void CellCovers::Follow(const app::ISlotMachine& machine) {
  for (const auto& [cell, item] : _items)
    if (item) Place(*item, {cell.first, cell.second}, machine);
}

void CellCovers::Clear() {
  for (const auto& [cell, item] : _items)
    if (item) item->Destroy();
  _items.clear();
}

std::vector<ItemLocation> MatchedCells(const std::vector<app::SlotWinningPayLine>& lines) {
  std::set<std::pair<int, int>> cells;
  for (const auto& line : lines) {
    const int reels = int(line.line.size());
    // The smaller number keeps the index within the line.
    for (int i = 0; i < std::min(line.matchIcons, reels); ++i) {
      // From the right, three matches on five reels are the reels 4, 3 and 2.
      const int reel = line.leftToRight ? i : reels - 1 - i;
      cells.emplace(reel, line.line[size_t(reel)]);
    }
  }
  std::vector<ItemLocation> found;
  // The set has dropped cells shared by lines and sorted them by reel, then row.
  for (const auto& [reel, row] : cells) found.emplace_back(reel, row);
  return found;
}

}  // namespace events::quests
