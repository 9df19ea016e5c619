#pragma once

#include "engine/content/PlayScript.h"

namespace game {

// For play scripts: after `taught` no tutorial comes any more.
engine::Task<> LeaveOutTutorials(engine::PlayScript::Arguments);

}  // namespace game
