#include "engine/World.h"
#include "engine/content/SceneFiles.h"
#include "engine/content/TestContent.h"
#include "engine/touch/TouchItem.h"

using namespace engine;

// A scene and its template from any text: the world goes on, with the scene or without it.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
  World world;
  world.log.output = nullptr;
  const std::string text(data, size);
  world.assets.Mount("", std::make_unique<TestContent>(
                             TestContent::Files{{"scenes/any.json", text}, {"templates/any.json", text}}));
  UseSceneFiles(world);
  const auto loading = world.scenes.Load("any");
  world.Step(0.1);
  if (loading->error.empty() != (world.scenes.Find("any") != nullptr)) std::abort();
  world.Step(0.1);
  return 0;
}
