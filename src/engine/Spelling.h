#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// " (did you mean Title?)", or nothing when no known name is near. Ends the message on an unknown one.
std::string DidYouMean(std::string_view name, const std::vector<std::string_view>& known);

}  // namespace engine
