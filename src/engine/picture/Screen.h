#pragma once

#include <string>

#include "Canvas.h"
#include "engine/Event.h"

struct SDL_Window;

namespace engine {

class Sprite;
class World;

// The window in which the world is seen: it shows each frame, and World::screen follows its size. Without one
// frames aren't drawn and cost nothing; ScreenCapture shows them all the same.
class Screen {
 public:
  // Of the size that World::screen has, or as large as the display if that is too small.
  Screen(World& world, const std::string& title);
  ~Screen();
  Screen(const Screen&) = delete;
  Screen& operator=(const Screen&) = delete;

  SDL_Window* Window() const { return _window; }
  void SetVerticalSync(bool on);
  void SetIcon(const Sprite& picture);

 private:
  void Follow();
  void Show();

  World& _world;
  SDL_Window* _window;
  Canvas _canvas;
  Connection _input, _render;
};

}  // namespace engine
