#include "SceneFiles.h"

#include "ContentReader.h"
#include "engine/World.h"

namespace engine {

// A bundle may use the app's templates as if they were its own: their pictures, sounds and parts are its own,
// too, where it has some of the same name. One of its templates may be made of the app's that is called alike.
static std::shared_ptr<Object> ReadTemplate(World& world, const std::string& name) {
  const size_t path = name.find(':') + 1;
  const std::string bundle = name.substr(0, path), appsFile = "templates/" + name.substr(path) + ".json";
  const bool isOwn = !ContentReader::IsReading(bundle + appsFile) && world.assets.Read(bundle + appsFile);
  const std::string file = isOwn ? bundle + appsFile : appsFile;
  const auto text = world.assets.Read(file);
  if (!text) return nullptr;
  SceneObject& made = ContentReader(world, file, *text, bundle).ReadTemplate(world.Templates());
  return {&made, [link = Ref<SceneObject>(&made)](Object*) {
            if (link) link->Destroy();
          }};
}
REGISTER_ASSET(SceneObject, ReadTemplate)

static std::vector<std::string> ReadNamesOfBuiltIn(const Assets& assets) try {
  std::vector<std::string> names;
  if (const auto list = assets.Read("scenes.json"))
    for (const auto& scene : ContentValue::Parse(*list).items) names.push_back(ToText(scene.scalar));
  return names;
} catch (const std::exception& error) {
  throw std::runtime_error("scenes.json, " + std::string(error.what()));
}

void UseSceneFiles(World& world) {
  world.scenes.builtIn = ReadNamesOfBuiltIn(world.assets);
  world.scenes.sources.push_back([&world](std::string_view name) -> Scenes::Fill {
    for (const auto& bundle : world.assets.Bundles()) {
      const std::string file = (bundle.empty() ? "" : bundle + ":") + "scenes/" + std::string(name) + ".json";
      if (auto text = world.assets.Read(file))
        return [&world, file, text = std::move(*text)](SceneObject& scene) {
          ContentReader(world, file, text).ReadScene(scene);
        };
    }
    return {};
  });
}

}  // namespace engine
