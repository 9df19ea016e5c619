#pragma once

#include <memory>
#include <string>

#include "Event.h"

struct SDL_Window;

namespace engine {

class Painter;
class World;

// Where the world is seen: a window that shows each frame, or nothing at all, which costs nothing; then it is
// drawn only when somebody captures it. World::screen tells its size and follows the window's.
class Screen {
 public:
  explicit Screen(World& world);
  Screen(World& world, const std::string& title);
  ~Screen();

  SDL_Window* Window() const { return _window; }  // none is possible
  void SetVerticalSync(bool on);

 private:
  void Show();

  World& _world;
  SDL_Window* _window = nullptr;
  std::unique_ptr<Painter> _painter;
  Connection _render;
};

}  // namespace engine
