#pragma once

#include "IReelWindowVisual.h"

// Changes icons at rest, and the window's strip with them, so that the next Reset shows the same.
namespace slot_machine::ReelWindowExtension {

// The new icon covers as many cells as the old one.
void Replace(IReelWindowVisual& visual, int windowIndex, int windowPos, engine::Ref<app::IReelItem> newItem);
engine::Ref<app::IReelItem> Replace(IReelWindowVisual& visual, int windowIndex, int windowPos, int newItemId);
// Fills all rows of the old icon with new ones of a single cell.
void ReplaceBigIconWithSmall(IReelWindowVisual& visual, int windowIndex, int windowPos, int newItemId);
// On the strip alone.
void ReplaceAll(IReelWindow& window, int oldItemId, int newItemId);

}  // namespace slot_machine::ReelWindowExtension
