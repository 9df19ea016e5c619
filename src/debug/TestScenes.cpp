/*
 * Collects the test scenes that static TestScene objects register and lists those of the running
 * project in the order of registration. WindowTestBase waits a frame after its start before it
 * opens its window.
 */
#include "TestScenes.h"

#include "app/services/Projects.h"

namespace debug {

namespace {

struct Scene {
  std::string name;
  std::source_location where;
};

std::vector<Scene>& Scenes() {
  static std::vector<Scene> scenes;
  return scenes;
}

}  // namespace

TestScene::TestScene(std::string name, std::source_location where) {
  Scenes().push_back({std::move(name), where});
}

std::vector<std::string> TestScene::All() {
  std::vector<std::string> names;
  for (const Scene& scene : Scenes())
    if (app::IsInProject(scene.where)) names.push_back(scene.name);
  return names;
}

engine::Task<> WindowTestBase::Begin() {
  co_await engine::NextFrame();  // the scene has its windows by then
  OpenWindow();
}

}  // namespace debug
