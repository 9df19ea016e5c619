#include "SdlInput.h"

#include <SDL.h>

#include <map>
#include <string>
#include <utility>

#include "TextInput.h"
#include "Touches.h"
#include "engine/Trim.h"
#include "engine/World.h"
#include "engine/platform/Device.h"

namespace engine {

// From its upper left corner in a window's own units, which may be larger than a pixel.
static Vector2 PixelOf(uint32_t window, int x, int y) {
  const Vector2 screen = World::Current().screen;
  int width = 0, height = 0;
  if (auto* found = SDL_GetWindowFromID(window)) SDL_GetWindowSize(found, &width, &height);
  if (width <= 0 || height <= 0) return {float(x), screen.y - float(y)};
  return screen * Vector2{float(x) / float(width), 1 - float(y) / float(height)};
}

static void PassOnMouse(const SDL_MouseButtonEvent& button) {
  if (button.which == SDL_TOUCH_MOUSEID || button.button != SDL_BUTTON_LEFT) return;
  const Vector2 pixel = PixelOf(button.windowID, button.x, button.y);
  if (button.type == SDL_MOUSEBUTTONDOWN) return Touches::Press(Touches::mouse, pixel);
  Touches::Move(Touches::mouse, pixel);
  Touches::Release(Touches::mouse);
}

static void PassOnFinger(const SDL_TouchFingerEvent& touch) {
  const int finger = int(touch.fingerId % 1'000'003) + 1;  // any number; some devices give addresses
  const Vector2 pixel = World::Current().screen * Vector2{touch.x, 1 - touch.y};
  if (touch.type == SDL_FINGERDOWN) return Touches::Press(finger, pixel);
  Touches::Move(finger, pixel);
  if (touch.type == SDL_FINGERUP) Touches::Release(finger);
}

// Some keyboards send Ctrl and Alt for AltGr, which types signs.
static bool IsCommand(const SDL_Keysym& key) {
  return key.mod & (KMOD_CTRL | KMOD_GUI) && !(key.mod & KMOD_ALT);
}

// The key's place counts as well: with other letters it gives another sign.
static bool IsPaste(const SDL_Keysym& key) {
  const bool isV = key.sym == SDLK_v || key.scancode == SDL_SCANCODE_V;
  return (isV && IsCommand(key)) || (key.sym == SDLK_INSERT && key.mod & KMOD_SHIFT);
}

static void PassOnKey(const SDL_KeyboardEvent& key) {
  static const std::map<SDL_Keycode, std::string> twins{
      {SDLK_AC_BACK, "Escape"}, {SDLK_KP_ENTER, "Return"}, {SDLK_RETURN2, "Return"}};
  if (key.repeat && !TextInput::Focused()) return;  // a held key repeats only for a text
  if (IsPaste(key.keysym)) return Touches::Type(std::string(Trim(Device::Clipboard())));
  const auto twin = twins.find(key.keysym.sym);
  Touches::Key(twin == twins.end() ? SDL_GetKeyName(key.keysym.sym) : twin->second);
}

static const PerWorld<bool> wasCommand;  // the event before

void PassOnInput(const SDL_Event& event) {
  // Behind the key of a command the library may send its letter, as if it had been typed: м for Ctrl+V.
  const bool isOfCommand =
      std::exchange(*wasCommand, event.type == SDL_KEYDOWN && IsCommand(event.key.keysym));
  switch (event.type) {
    case SDL_MOUSEMOTION:
      if (event.motion.which != SDL_TOUCH_MOUSEID)
        Touches::Move(Touches::mouse, PixelOf(event.motion.windowID, event.motion.x, event.motion.y));
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return PassOnMouse(event.button);
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return PassOnFinger(event.tfinger);
    case SDL_MOUSEWHEEL:
      return Touches::Wheel(event.wheel.preciseY);
    case SDL_KEYDOWN:
      return PassOnKey(event.key);
    case SDL_TEXTINPUT:
      if (!isOfCommand) Touches::Type(event.text.text);
      break;
    case SDL_WINDOWEVENT:
      // Another window hears where the finger lifts. What it holds here would stay pressed.
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Touches::CancelBelow(World::Current().Root());
  }
}

void ShowKeyboard(bool shown) {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  if (shown)
    SDL_StartTextInput();
  else
    SDL_StopTextInput();
}

}  // namespace engine
