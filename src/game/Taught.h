#pragma once

#include "engine/content/PlayScript.h"

namespace game {

// For play scripts: after `taught` the player has seen all tutorials that come once.
engine::Task<> LeaveOutTutorials(engine::PlayScript::Arguments);

}  // namespace game
