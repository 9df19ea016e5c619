#pragma once

#include <string>

namespace app::NetworkTransportSwitcher {

// Judges a failed download on a network that should work: the requests pause for a moment. True when such
// pauses don't help.
bool OnError(const std::string& error);
void Reset();

}  // namespace app::NetworkTransportSwitcher
