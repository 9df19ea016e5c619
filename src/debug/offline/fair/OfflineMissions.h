#pragma once

#include "framework/json/Json.h"

namespace debug {

// Three missions of the day: so many are complete, and the rewards of so many of these were taken.
framework::JsonObject DescribeTestMissions(int complete, int done);

}  // namespace debug
