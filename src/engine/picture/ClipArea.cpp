/*
 * Gives the upright world rectangle around a possibly turned window, and belongs to the Stage
 * while it is enabled.
 */
#include "ClipArea.h"

#include "Stage.h"
#include "engine/World.h"

namespace engine {

REGISTER(ClipArea)

Rect ClipArea::Bounds() const { return Owner().transform.World().Around(Rect::Around(center, size)); }

void ClipArea::OnEnable() { Stage::Of(GetWorld()).Join(*this); }

void ClipArea::OnDisable() { Stage::Of(GetWorld()).Leave(*this); }

}  // namespace engine
