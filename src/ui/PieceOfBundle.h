#pragma once

#include <string>

#include "engine/SceneObject.h"
#include "engine/Task.h"

namespace ui {

// Puts a copy of a template from a bundle below an object, which keeps the bundle loaded. Gives none, and
// tells the log, where it can't be had; none, too, when the object went meanwhile.
//
//   if (const auto banner = co_await LoadPiece(&Owner(), "gatcha/classic:ClassicBanner")) ...
engine::Task<engine::Ref<engine::SceneObject>> LoadPiece(engine::Ref<engine::SceneObject> place,
                                                         std::string path);

}  // namespace ui
