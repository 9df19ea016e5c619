/*
 * Replaces icons on a reel at rest in two places: on the window's strip and on the screen. The id
 * is written over the rows of the old icon first; then the visual either swaps the one icon or
 * rebuilds all of them from the strip. Sizes are checked before anything is written, so a refused
 * icon leaves the strip unchanged.
 */
#include "ReelWindowExtension.h"

#include "framework/values/Errors.h"

namespace slot_machine {

using app::IReelItem;
using engine::Ref;
using framework::ArgumentError;

// Writes an id over the rows that an icon covers. Rows outside the window stay as they are.
static void Rewrite(IReelWindowVisual& visual, int windowIndex, int windowPos, int newItemId) {
  IReelWindow& window = visual.GetWindow(windowIndex);
  auto ids = window.GetReel().GetItems(window.IndexOnReel(), window.WindowSize());
  // Negative when a tall icon begins above the window. With the window at 10 and an icon of three
  // rows from 9, top is -1 and only rows 0 and 1 are rewritten.
  const int top = visual.GetReelIndex(windowIndex, windowPos) - window.IndexOnReel();
  const int height = visual.GetItem(windowIndex, windowPos)->ItemHeight();
  for (int row = std::max(top, 0); row < std::min(top + height, int(ids.size())); ++row)
    ids[size_t(row)] = newItemId;
  window.SetupItems(ids, window.IndexOnReel());
}

void ReelWindowExtension::Replace(IReelWindowVisual& visual, int windowIndex, int windowPos,
                                  Ref<IReelItem> newItem) {
  if (!newItem) throw framework::ArgumentNullError("newItem");
  const auto old = visual.GetItem(windowIndex, windowPos);
  if (old->ItemHeight() != newItem->ItemHeight())
    throw ArgumentError("New item must have same height as old item.", "newItem");
  if (old->ItemWidth() != newItem->ItemWidth())
    throw ArgumentError("New item must have same width as old item.", "newItem");
  Rewrite(visual, windowIndex, windowPos, newItem->ItemId());
  visual.ReplaceItem(windowIndex, windowPos, newItem);
}

Ref<IReelItem> ReelWindowExtension::Replace(IReelWindowVisual& visual, int windowIndex, int windowPos,
                                            int newItemId) {
  auto newItem = visual.CreateItem(windowIndex, newItemId);
  try {
    Replace(visual, windowIndex, windowPos, newItem);
  } catch (...) {
    // The caller does not get the new icon when the replacement fails, so it has to be given back
    // here.
    visual.DisposeItem(windowIndex, newItem);
    throw;
  }
  return newItem;
}

void ReelWindowExtension::ReplaceBigIconWithSmall(IReelWindowVisual& visual, int windowIndex, int windowPos,
                                                  int newItemId) {
  IReelItemFactory& factory = visual.GetWindow(windowIndex).Factory();
  if (factory.GetItemHeight(newItemId) != 1 || factory.GetItemWidth(newItemId) != 1)
    throw ArgumentError("New item must be 1x1.", "newItemId");
  Rewrite(visual, windowIndex, windowPos, newItemId);
  // One tall icon becomes several small ones, which a swap cannot do. The rebuild disposes of all
  // icons, so those fetched earlier must not be used any more.
  visual.Reset();
}

void ReelWindowExtension::ReplaceAll(IReelWindow& window, int oldItemId, int newItemId) {
  // Icons already on the screen keep their look until they are next built from the strip.
  window.GetReel().ReplaceAll(oldItemId, newItemId);
}

}  // namespace slot_machine
