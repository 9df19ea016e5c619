#pragma once

namespace sibling::canal::FirstSteps {

// The player is in the park, knows how to play, and nothing else is open: there is room for another hint.
bool IsRoomForMore();

}  // namespace sibling::canal::FirstSteps
