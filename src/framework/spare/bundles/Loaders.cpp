/*
 * Implements loaders that fire OnLoaded with themselves as the argument when their work ends. The
 * end comes from SetDone, from a wrapped loader's event, or from a task that waits.
 */
#include "Loaders.h"

#include <algorithm>

#include "engine/World.h"
#include "framework/log/Log.h"

namespace framework {

void BaseLoader::SetDone() {
  // Lets go of the resources before listeners hear of the end.
  ClearAll();
  _isDone = true;
  OnLoaded.Fire(*this);
}

void ManualLoadObject::SetProgress(float progress) { _progress = std::clamp(progress, 0.0f, 1.0f); }

void ManualLoadObject::SetDone() {
  _isDone = true;
  OnLoaded.Fire(*this);
}

void WrapperLoader::SetLoader(std::shared_ptr<ILoader> wrapped) {
  _wrapped = std::move(wrapped);
  // Fires with the wrapper, since that is the loader its listeners know.
  _loaded = _wrapped->OnLoaded.Connect([this](ILoader&) { OnLoaded.Fire(*this); });
}

void WrapperLoader::StartLoad() {
  // SetLoader starts nothing, so for an automatic start the loader must be given before this call.
  if (_wrapped && !_manualStartLoad) _wrapped->StartLoad();
}

SceneLoader::SceneLoader(std::string sceneName, float weight, bool additive)
    : _sceneName(std::move(sceneName)), _weight(weight), _additive(additive) {}

void SceneLoader::StartLoad() {
  Log::Trace("[SceneLoader] Load Scene {0}", _sceneName);
  engine::Scenes& scenes = engine::World::Current().scenes;
  _loadSceneOperation = _additive ? scenes.LoadAdditive(_sceneName) : scenes.Load(_sceneName);
  _tasks.Run(Report());
}

engine::Task<> SceneLoader::Report() {
  co_await engine::Until([this] { return IsDone(); });
  OnLoaded.Fire(*this);
}

void ResourceUnloadProcess::StartLoad() { _tasks.Run(Unload()); }

engine::Task<> ResourceUnloadProcess::Unload() {
  // Puts the end off to a later frame, so OnLoaded doesn't fire within StartLoad.
  co_await engine::NextFrame();
  _isDone = true;
  OnLoaded.Fire(*this);
}

}  // namespace framework
