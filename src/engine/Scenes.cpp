/*
 * Queues scene changes and applies them later, one after another, when ApplyChanges is called. A
 * load fills its scene beneath the templates, then removes the old scenes, moves the new one
 * beneath the world's root and raises the events. Scenes are simply the root's children, apart
 * from the object that holds what was kept. The active scene is held in a reference that may be
 * empty and is chosen anew when needed.
 */
#include "Scenes.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "World.h"

namespace engine {

std::shared_ptr<const SceneLoading> Scenes::Request(std::string_view name, bool additive) {
  const auto loading = std::make_shared<SceneLoading>(std::string(name), additive);
  // The queued call shares the SceneLoading with the caller, who can watch it or drop it.
  _changes.push_back([this, loading] { Apply(*loading); });
  return loading;
}

void Scenes::Unload(std::string_view name) {
  // The name is copied because the view may not last until the change is applied. The scene is
  // looked up only then; if it isn't there, nothing happens.
  _changes.push_back([this, name = std::string(name)] {
    if (SceneObject* scene = Find(name)) Remove({scene});
  });
}

SceneObject& Scenes::Active() {
  if (!_active) {
    const auto loaded = Loaded();
    // Chosen this way, the scene becomes active without ActiveChanged being raised.
    _active = loaded.empty() ? &_world.Root().AddChild("Scene") : loaded.front();
  }
  return *_active;
}

void Scenes::SetActive(SceneObject& scene) {
  if (_active != &scene) Activate(scene, _active ? _active->name : std::string());
}

std::vector<SceneObject*> Scenes::Loaded() const {
  auto scenes = _world.Root().Children();
  // This works on a copy of the list, so the root keeps its children.
  std::erase(scenes, _kept.Get());
  return scenes;
}

SceneObject* Scenes::Find(std::string_view name) const {
  for (SceneObject* scene : Loaded())
    if (scene->name == name) return scene;
  return nullptr;
}

bool Scenes::IsBuiltIn(std::string_view name) const { return std::ranges::count(builtIn, name) > 0; }

void Scenes::Keep(SceneObject& object) {
  if (!_kept) _kept = &_world.Root().AddChild("Kept");
  object.SetParent(*_kept);
}

void Scenes::ApplyChanges() {
  // The queue is emptied before its changes run, so one requested meanwhile waits for the next
  // call.
  for (const auto& change : std::exchange(_changes, {})) _world.Guard(change);
}

void Scenes::Apply(SceneLoading& loading) {
  const auto end = [&](std::string error) {
    loading.error = std::move(error);
    loading.progress = 1;
    loading.isDone = true;
  };
  Fill fill;
  // The sources are asked in order; once one has given a fill, the rest are skipped.
  for (const auto& source : sources)
    if (!fill) fill = source(loading.name);
  if (!fill) {
    end("There is no scene " + loading.name);
    throw std::invalid_argument(loading.error);
  }

  // Filled aside first: a broken scene changes nothing, and the old one has gone before the new one wakes.
  SceneObject& scene = _world.Templates().AddChild(loading.name);
  try {
    fill(scene);
  } catch (const std::exception& error) {
    scene.Destroy();
    end(error.what());
    throw;
  }
  // Taken now, as Remove may destroy the active scene and its name with it.
  const std::string previous = _active ? _active->name : "";
  // Must be settled before the new scene moves beneath the root, where Loaded() would count it. An
  // additive scene becomes active only when no other is loaded.
  const bool replaces = !loading.additive || Loaded().empty();
  if (!loading.additive) Remove(Loaded(), &scene);
  scene.SetParent(_world.Root());
  if (replaces) Activate(scene, previous);
  // Marked as done before SceneLoaded, so its subscribers already find isDone set.
  end("");
  _world.Raise(SceneLoaded, scene, loading.additive);
}

void Scenes::Remove(const std::vector<SceneObject*>& scenes, SceneObject* successor) {
  const std::string previous = _active ? _active->name : "";
  // The names are copied since the scenes are gone by the time SceneUnloaded is raised.
  std::vector<std::string> names;
  for (SceneObject* scene : scenes) {
    names.push_back(scene->name);
    scene->Destroy();
  }
  _world.BuryDestroyed();
  if (successor) _active = successor;  // subscribers of SceneUnloaded may ask for the active scene
  for (const auto& name : names) _world.Raise(SceneUnloaded, name);
  // When the active scene was unloaded without a successor, the first one left takes over: with
  // start and slot loaded, unloading start activates slot.
  if (const auto left = Loaded(); !_active && !left.empty()) Activate(*left.front(), previous);
}

void Scenes::Activate(SceneObject& scene, const std::string& previous) {
  _active = &scene;
  _world.Raise(ActiveChanged, previous, scene);
}

}  // namespace engine
