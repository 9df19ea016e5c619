/*
 * Opens the window and ties it to the world through two events. On Input the window's size in
 * pixels is copied to World::screen, and on Render the stage draws all cameras into one canvas,
 * which the world's Painter then paints into the window. The Painter is bound to the window for
 * the Screen's whole life.
 */
#include "Screen.h"

#include <SDL.h>

#include <stdexcept>

#include "Painter.h"
#include "Sprite.h"
#include "Stage.h"
#include "engine/World.h"

namespace engine {

static bool FitsDisplay(int width, int height) {
  constexpr int titleBar = 40;
  SDL_Rect room{};
  // If the display can't tell its room, the window counts as fitting and isn't maximized.
  return SDL_GetDisplayUsableBounds(0, &room) != 0 || (width <= room.w && height + titleBar <= room.h);
}

Screen::Screen(World& world, const std::string& title) : _world(world) {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
  // Without a display the library takes to a window that nobody sees.
  if (SDL_GetCurrentVideoDriver() == std::string_view("offscreen") && !SDL_getenv("SDL_VIDEODRIVER"))
    throw std::runtime_error("There is no display for the game's window");
  const int width = int(world.screen.x), height = int(world.screen.y);
  _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                             SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!_window) throw std::runtime_error(SDL_GetError());
  // Wayland refuses a window that is maximized from the start.
  if (!FitsDisplay(width, height)) SDL_MaximizeWindow(_window);
  Painter::Use(world, _window);
  // The real size can differ from the one asked for, after maximizing or on a display with high
  // density, so it is taken over before the first frame.
  Follow();
  _input = world.Input.Connect([this] { Follow(); });
  _render = world.Render.Connect([this] { Show(); });
}

Screen::~Screen() {
  // The painter works on the window and must let go of it first.
  Painter::Use(_world, nullptr);
  SDL_DestroyWindow(_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Screen::SetVerticalSync(bool on) { Painter::Of(_world).SetVerticalSync(on); }

void Screen::SetIcon(const Sprite& picture) {
  const Vector2 size = picture.area.Size();
  const auto icon =
      picture.texture->Cut(int(picture.area.min.x), int(picture.area.min.y), int(size.x), int(size.y));
  // The surface only borrows the pixels, so the icon must outlive it.
  SDL_Surface* const surface =
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(icon->GetPixels().data()), icon->Width(),
                                         icon->Height(), 32, icon->Width() * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(_window, surface);  // copies it
  SDL_FreeSurface(surface);
}

void Screen::Follow() {
  int width = 0, height = 0;
  SDL_GetWindowSizeInPixels(_window, &width, &height);
  // A size of zero keeps the last one, so nothing has to draw or divide by an empty screen.
  if (width > 0 && height > 0) _world.screen = {float(width), float(height)};
}

void Screen::Show() {
  Stage& stage = Stage::Of(_world);
  _canvas.Clear();
  stage.Draw(_canvas, stage.Cameras(), _world.screen);
  Painter::Of(_world).PaintWindow(_canvas);
}

}  // namespace engine
