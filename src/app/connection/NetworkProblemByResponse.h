#pragma once

#include <string_view>

namespace app::NetworkProblemByResponse {

// For what the server or the way to it refused. A known problem is reported by its common text; the trace
// has the whole error.
void LogError(std::string_view error);

}  // namespace app::NetworkProblemByResponse
