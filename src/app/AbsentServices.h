#pragma once

#include "framework/App.h"

namespace app {

// Fills the places of services that this build of the game hasn't got, so that the others can start.
void AddAbsentServices(framework::App& services);

}  // namespace app
