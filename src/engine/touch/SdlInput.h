#pragma once

union SDL_Event;

namespace engine {

// Tells Touches what an event of the window says of fingers, mouse, wheel and keys.
void PassOnInput(const SDL_Event& event);

// The device's own keyboard, where it has one.
void ShowKeyboard(bool shown);

}  // namespace engine
