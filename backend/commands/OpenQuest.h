#pragma once

#include "../Events.h"

namespace backend::open_quest {

// The quest by which the slot that is open to all is played now, and what it brings. Once it is done there is
// a new one. It takes the event's state.
Json::Object Describe(const Playing& who, const Json& event);

}  // namespace backend::open_quest
