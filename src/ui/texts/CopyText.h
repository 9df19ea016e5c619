#pragma once

#include <string>

#include "engine/Task.h"
#include "engine/picture/TextMesh.h"

namespace ui {

// Copies a text for other apps. The label that has the button beside it tells so for a moment, and then shows
// again what it did.
engine::Task<> CopyText(engine::Ref<engine::TextMesh> label, std::string text, std::string shown);

}  // namespace ui
