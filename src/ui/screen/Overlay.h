#pragma once

#include <string>

#include "engine/SceneObject.h"

namespace ui {

// A copy of one of the app's templates that outlives all scenes. Where there is no such template the log
// tells it, and there is no overlay.
engine::Ref<engine::SceneObject> MakeOverlay(const std::string& name);

}  // namespace ui
