#pragma once

union SDL_Event;

namespace engine {

// Tells Touches what an event of the window says of fingers, mouse, wheel and keys; false when it says
// nothing of them.
bool PassOnInput(const SDL_Event& event);

}  // namespace engine
