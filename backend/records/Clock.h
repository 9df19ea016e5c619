#pragma once

#include <cstdint>
#include <string>

namespace backend {

// Moments are seconds since 1970; on the wire they read "2024-05-01T12:00:00.0000000+02:00".
using Moment = int64_t;
constexpr Moment hour = 3600, day = 24 * hour;
constexpr Moment longAbsence = 7 * day;  // whoever comes back after it is given something

// Now, when the text is no time.
Moment ReadMoment(const std::string& text);
std::string WriteMoment(Moment moment);

}  // namespace backend
