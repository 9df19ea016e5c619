/*
 * Keeps an icon and its copy together with the window and the place in it that they are returned
 * to. Either can be deleted on its own, in any order, and its getter gives null from then on.
 */
#pragma once

#include "slot_machine/reels/IReelWindowVisual.h"

namespace slot_machine {

// A copy that lies over an icon for a while.
class ReelItemClone {
 public:
  ReelItemClone(engine::Ref<IReelWindowVisual> reelVisual, int windowIndex,
                engine::Ref<app::IReelItem> prototype, engine::Ref<app::IReelItem> clone);

  const engine::Ref<app::IReelItem>& Prototype() const { return _prototype; }
  const engine::Ref<app::IReelItem>& Clone() const { return _clone; }
  void DeleteClone() { Delete(_clone); }
  void DeletePrototype() { Delete(_prototype); }
  // Gives back any icon at this place; the two stored references stay as they are.
  void DisposeItem(const engine::Ref<app::IReelItem>& item) { _reelVisual->DisposeItem(_windowIndex, item); }

 private:
  void Delete(engine::Ref<app::IReelItem>& item);

  engine::Ref<IReelWindowVisual> _reelVisual;
  int _windowIndex;
  engine::Ref<app::IReelItem> _prototype, _clone;
};

}  // namespace slot_machine
