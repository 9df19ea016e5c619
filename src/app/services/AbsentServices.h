#pragma once

#include "framework/services/App.h"

namespace app {

// Services of this folder wait for some of folders below it in the house. The tests of all folders in between
// run without those: here are stand-ins, so that the others can start.
void AddAbsentServices(framework::App& services);

}  // namespace app
