/*
 * Keeps the screen events that Current() hands out, one set for each world.
 */
#include "SlotScreenEvents.h"

#include "engine/World.h"

namespace slot_machine {

static const engine::PerWorld<SlotScreenEvents> events;

SlotScreenEvents& SlotScreenEvents::Current() { return *events; }

}  // namespace slot_machine
