// Opens each of the testers' scenes, and presses each of its buttons.
//
//   build/play/test_scenes PROJECT [SCENE...]
#include "debug/TestScenes.h"

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "CloseAll.h"
#include "engine/World.h"
#include "engine/content/PlayScript.h"
#include "engine/touch/TouchItem.h"
#include "game/FreshFolder.h"
#include "game/Game.h"
#include "game/LocalBackend.h"
#include "game/Showcase.h"

using namespace engine;
using Arguments = PlayScript::Arguments;
using play::CloseAll;
using ui::WindowManager;

namespace {

// Set in main before the first game runs, because the words of a script are not handed it.
std::string server;
Arguments scenes;  // all where none is named

// The name comes by value, since the task goes on using it after it has been suspended.
Task<> Show(std::string scene) {
  World& world = World::Current();
  game::ShowClass(world, scene, server);
  // Looks before it waits, so a scene that is there at once costs no frame. The limit is 60
  // seconds of real time.
  for (const double end = world.Now().real + 60; !world.Root().FindNamed(scene); co_await NextFrame())
    if (world.Now().real > end) throw std::runtime_error("It doesn't open");
  co_await Seconds(2);
  co_await CloseAll();
}

// Takes the buttons from the operations of the scene's class: each is expected to have an object
// of the same name inside the scene. A name without a class ends in the exception of at(0).
Task<> Try(std::string scene) {
  std::printf("%s\n", scene.c_str());
  co_await Show(scene);
  for (const auto& operation : FindTypesNamed(scene).at(0)->operations) {
    // What the last one has done may have led elsewhere.
    if (!World::Current().Root().FindNamed(scene)) co_await Show(scene);
    // Found anew for each operation, as the scene may have been closed and opened again since the
    // last one.
    SceneObject* const button = World::Current().Root().FindNamed(scene)->FindNamed(operation.name);
    if (!button) throw std::runtime_error("There is no button " + std::string(operation.name));
    button->Get<TouchItem>()->Click();
    co_await Seconds(3);
    co_await CloseAll();
  }
}

Task<> TryAll(Arguments) {
  co_await Until([] { return WindowManager::Current().CanOpenWindows(); });
  co_await Seconds(3);
  co_await CloseAll();
  for (const std::string& scene : scenes.empty() ? debug::TestScene::All() : scenes) co_await Try(scene);
}

}  // namespace

int main(int count, char** arguments) {
  game::Options options;
  options.project = count > 1 ? arguments[1] : "velmora";
  options.headless = options.isTester = true;
  options.seed = 1;
  const game::FreshFolder folder;
  options.folder = folder.path;
  const game::LocalBackend backend(options);
  options.server = server = backend.Url();
  // Without a project count is 1, and min keeps both ends at arguments + 1, so the list stays
  // empty.
  scenes.assign(arguments + std::min(count, 2), arguments + count);
  PlayScript script("backend set level 10\nrestart\ntry\n");
  script.AddWord("backend", game::BackendWord(backend.Url()));
  script.AddWord("try", TryAll);
  // One script serves all the games: each pass builds a new Game from the same options and folder.
  do game::Game(options).Run(script);
  while (script.WantsRestart());
  if (!script.Error().empty()) std::fprintf(stderr, "%s\n", script.Error().c_str());
  return script.Error().empty() ? 0 : 1;
}
