#pragma once

#include <optional>

#include "Options.h"
#include "engine/Task.h"
#include "engine/World.h"
#include "engine/picture/Screen.h"

namespace engine {
class PlayScript;
}
union SDL_Event;

namespace game {

// One run of the game: its world, the window that shows it, and the passing of its frames.
class Game {
 public:
  explicit Game(const Options& options);
  ~Game();

  // Until the player quits. Without its first scene there is nothing to play: that is an error.
  void Run();
  void Run(engine::PlayScript& script);

  double headlessFrame = 1. / 60;  // seconds

 private:
  void ShowWindow();
  void PlayFrame();
  void PlayFrameOnScreen();
  void Handle(const SDL_Event& event);
  void WaitInBackground();
  double TakeTime();

  engine::World _world;
  std::optional<engine::Screen> _screen;  // none when headless
  std::shared_ptr<const engine::SceneLoading> _firstScene;
  engine::Connections _connections;
  double _lastTime = 0;
  engine::Tasks _tasks;
};

}  // namespace game
