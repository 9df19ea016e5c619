/*
 * Holds an icon and the copy over it, and gives each back to the reel's window at most once. The
 * constructor refuses null references, so a null icon later can only mean that it was deleted.
 */
#include "ReelItemClone.h"

#include "framework/values/Errors.h"

namespace slot_machine {

using app::IReelItem;
using engine::Ref;

ReelItemClone::ReelItemClone(Ref<IReelWindowVisual> reelVisual, int windowIndex, Ref<IReelItem> prototype,
                             Ref<IReelItem> clone)
    : _reelVisual(std::move(reelVisual)),
      _windowIndex(windowIndex),
      _prototype(std::move(prototype)),
      _clone(std::move(clone)) {
  if (!_reelVisual) throw framework::ArgumentNullError("reelVisual");
  if (!_prototype) throw framework::ArgumentNullError("prototype");
  if (!_clone) throw framework::ArgumentNullError("clone");
}

void ReelItemClone::Delete(Ref<IReelItem>& item) {
  if (!item) throw framework::InvalidOperationError("Already deleted.");
  // The member is emptied before the window gets the icon, so a second call throws instead of
  // disposing of it twice.
  DisposeItem(std::exchange(item, nullptr));
}

}  // namespace slot_machine
