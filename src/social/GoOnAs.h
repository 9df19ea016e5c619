#pragma once

#include <string>

#include "engine/Task.h"

namespace social {

// Lets another player of the game go on with this device. An error when the server refuses; then the old one
// stays.
engine::Task<> GoOnAs(std::string userId, std::string token);

}  // namespace social
