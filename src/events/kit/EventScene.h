#pragma once

#include "TimedEvent.h"

namespace events {

// Goes to the scene of an event that has one: it is in the event's bundle, and called as the event is. The
// scene's own display has the way back.
void OpenEventScene(const TimedEvent& event);

}  // namespace events
