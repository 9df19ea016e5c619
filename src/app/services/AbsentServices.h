#pragma once

#include "framework/services/App.h"

namespace app {

// Fills the places of features that this build of the game hasn't got, so that the services that need them
// can start. A feature that registers its service takes the place by itself, and its line here can go.
void AddAbsentServices(framework::App& services);

}  // namespace app
