#pragma once

#include <cstdint>
#include <string>

#include "../Server.h"

namespace backend {

// Plays a slot as often as asked and reports what it gives back, as text.
std::string Simulate(const Options& options, const std::string& slot, int64_t spins);

}  // namespace backend
