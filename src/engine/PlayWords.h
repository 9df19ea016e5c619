#pragma once

#include "PlayScript.h"

namespace engine {

// What every play script can say: until, gone, expect, tap, hold, drag, key, type, wait, pause, call, tree, shot.
std::map<std::string, PlayScript::Word, std::less<>> PlayWords();

}  // namespace engine
