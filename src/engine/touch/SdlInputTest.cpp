/*
 * Feeds hand-made SDL events to PassOnInput and checks what comes out at Touches, a TextInput or a
 * TouchItem. No window is opened, so mouse places count as pixels and only their y is turned over.
 * The tests share the small event makers below, and each has a TestWorld of its own.
 */
#include <SDL.h>

#include "BoxCollider.h"
#include "SdlInput.h"
#include "TextInput.h"
#include "TouchItem.h"
#include "Touches.h"
#include "engine/TestWorld.h"
#include "engine/picture/Camera.h"
#include "engine/platform/Device.h"

namespace engine {
namespace {

// Fits presses and releases only: it fills the button part of the event, and a motion is read from
// another part.
SDL_Event Mouse(uint32_t type, int x, int y, uint32_t device = 0) {
  SDL_Event event{};
  event.type = type;
  event.button.which = device;
  event.button.button = SDL_BUTTON_LEFT;
  event.button.x = x;
  event.button.y = y;
  return event;
}

SDL_Event Finger(uint32_t type, SDL_FingerID finger, float x, float y) {
  SDL_Event event{};
  event.type = type;
  event.tfinger.fingerId = finger;
  event.tfinger.x = x;
  event.tfinger.y = y;
  return event;
}

SDL_Event Key(SDL_Keycode key, bool isRepeated = false) {
  SDL_Event event{};
  event.type = SDL_KEYDOWN;
  event.key.repeat = isRepeated;
  event.key.keysym.sym = key;
  return event;
}

TEST(SdlInputTest, MouseFingersAndKeysArriveAsTouches) {
  TestWorld world;
  world.screen = {1000, 500};
  PassOnInput(Mouse(SDL_MOUSEBUTTONDOWN, 100, 50));
  PassOnInput(Mouse(SDL_MOUSEBUTTONDOWN, 9, 9, SDL_TOUCH_MOUSEID));  // what the fingers say once more
  PassOnInput(Finger(SDL_FINGERDOWN, 0, 0.5f, 0.2f));
  // An id too large for an int must still give a finger of its own, and the same one again when it
  // lifts below.
  PassOnInput(Finger(SDL_FINGERDOWN, 0x7fff12345678, 0.5f, 1));
  ASSERT_EQ(Touches::Count(), 3);
  // Touches count y from the bottom: 500 - 50 is 450, and for the finger (1 - 0.2) * 500 is 400.
  EXPECT_EQ(Touches::Fingers()[0].pixel, (Vector2{100, 450}));
  EXPECT_EQ(Touches::Fingers()[1].pixel, (Vector2{500, 400}));
  PassOnInput(Mouse(SDL_MOUSEBUTTONUP, 120, 50));
  PassOnInput(Finger(SDL_FINGERUP, 0x7fff12345678, 0.5f, 1));
  // The finger with id 0 is still down. The doubled mouse press never counted.
  EXPECT_EQ(Touches::Count(), 1);

  std::string keys;
  const auto connection = Touches::KeyPressed().Connect([&](const std::string& key) { keys += key + " "; });
  for (const auto key : {SDLK_AC_BACK, SDLK_KP_ENTER, SDLK_a, SDLK_7, SDLK_F1, SDLK_BACKQUOTE})
    PassOnInput(Key(key));
  // Adds no second "A", because a held key repeats only while a TextInput has the focus, and here
  // none has.
  PassOnInput(Key(SDLK_a, true));
  EXPECT_EQ(keys, "Escape Return A 7 F1 ` ");
}

TEST(SdlInputTest, KeysTypePasteOrDoNothing) {
  TestWorld world;
  auto& input = world.scenes.Active().AddChild("code").Add<TextInput>();
  input.Focus();
  // The space and the line break have to go: each paste below expects the bare word.
  Device::SetClipboard(" GIFT\n");
  const struct {
    SDL_Keycode key;
    SDL_Scancode place;
    int with;
    std::string sign;  // which the library sends behind the key
    std::string text;
  } cases[] = {{SDLK_v, SDL_SCANCODE_V, KMOD_LCTRL, "", "GIFT"},
               {0x43c, SDL_SCANCODE_V, KMOD_RCTRL, "м", "GIFT"},  // a Russian keyboard
               {0x444, SDL_SCANCODE_A, KMOD_LCTRL, "ф", ""},
               {SDLK_INSERT, SDL_SCANCODE_INSERT, KMOD_LSHIFT, "", "GIFT"},
               {SDLK_INSERT, SDL_SCANCODE_INSERT, KMOD_NONE, "", ""},
               {SDLK_v, SDL_SCANCODE_V, KMOD_NONE, "v", "v"},
               {SDLK_v, SDL_SCANCODE_V, KMOD_LCTRL | KMOD_RALT, "“", "“"}};  // AltGr
  for (const auto& [key, place, with, sign, expected] : cases) {
    SDL_Event event = Key(key), typed{};
    event.key.keysym.scancode = place;
    event.key.keysym.mod = uint16_t(with);
    typed.type = SDL_TEXTINPUT;
    sign.copy(typed.text.text, sign.size());
    input.SetText("");
    // The key goes first, directly before its sign: only the event just before decides whether a
    // typed sign belongs to a command.
    PassOnInput(event);
    if (!sign.empty()) PassOnInput(typed);
    EXPECT_EQ(input.Text(), expected) << key << " " << with;
  }
}

TEST(SdlInputTest, AnotherWindowInFrontEndsAPressWithoutAClick) {
  TestWorld world;
  world.screen = {1000, 1000};
  world.scenes.Active().AddChild("camera").Add<Camera>();
  auto& button = world.scenes.Active().AddChild("button");
  button.Add<BoxCollider>().size = {4, 4};
  auto& item = button.Add<TouchItem>();
  int clicks = 0;
  const auto connection = item.Clicked.Connect([&] { ++clicks; });
  // The middle of the screen, where the button stands.
  PassOnInput(Mouse(SDL_MOUSEBUTTONDOWN, 500, 500));
  ASSERT_TRUE(item.IsPressed());
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
  PassOnInput(event);
  EXPECT_FALSE(item.IsPressed());
  // The late release finds no press left to turn into a click.
  PassOnInput(Mouse(SDL_MOUSEBUTTONUP, 500, 500));
  EXPECT_EQ(clicks, 0);
}

}  // namespace
}  // namespace engine
