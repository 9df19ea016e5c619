#pragma once

#include <map>
#include <vector>

#include "app/slot/ISlotMachine.h"
#include "engine/SceneObject.h"

namespace events::quests {

// Copies of a model that lie over cells of a slot's reels, such as chains.
class CellCovers {
 public:
  explicit CellCovers(engine::Ref<engine::SceneObject> model) : _model(std::move(model)) {}

  // The one at this cell, made when it is first asked for; none for a cell that the slot hasn't got.
  engine::SceneObject* At(const app::ItemLocation& cell, const app::ISlotMachine& machine);
  void Follow(
      const app::ISlotMachine& machine);  // to the reels that are seen now: free spins may have others
  void Clear();
  bool IsEmpty() const { return _items.empty(); }

 private:
  engine::Ref<engine::SceneObject> _model;
  std::map<std::pair<int /*reel*/, int /*row*/>, engine::Ref<engine::SceneObject>> _items;
};

// Where winning lines have found their icons; each cell once.
std::vector<app::ItemLocation> MatchedCells(const std::vector<app::SlotWinningPayLine>& lines);

}  // namespace events::quests
