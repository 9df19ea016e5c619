#include "EventScene.h"

#include "engine/World.h"
#include "lobby/loading/SceneLoader.h"

namespace events {

void OpenEventScene(const TimedEvent& event) {
  static constexpr auto name = "EventScene";
  engine::SceneObject& scene = engine::World::Current().scenes.Active();
  engine::SceneObject* const earlier = scene.FindChild(name);  // that couldn't load it
  lobby::SceneLoader& loader =
      earlier ? *earlier->Get<lobby::SceneLoader>() : scene.AddChild(name).Add<lobby::SceneLoader>();
  if (loader.IsLoading()) return;
  loader.sceneName = event.Running()->name;
  loader.bundleName = event.BundleName();
  loader.createScreenshotBeforeLoadScene = true;
  loader.StartLoadScene();
}

}  // namespace events
