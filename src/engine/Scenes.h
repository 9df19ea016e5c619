#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Event.h"
#include "Ref.h"
#include "Task.h"

namespace engine {

class SceneObject;
class World;

// A scene on its way: `co_await Until([loading] { return loading->isDone; });`
struct SceneLoading {
  std::string name;
  bool additive = false;
  float progress = 0;
  bool isDone = false;
  std::string error;  // empty unless it failed; then the scenes stay as they were
};

// Loads and unloads the parts of the game's world: the start, the lobby, a slot. Changes take effect at the
// end of the frame, since whoever asks may stand in the scene that goes.
class Scenes {
 public:
  explicit Scenes(World& world) : _world(world) {}

  // The new scene takes the place of all loaded ones. What was marked with Keep stays.
  std::shared_ptr<const SceneLoading> Load(std::string_view name) { return Request(name, false); }
  std::shared_ptr<const SceneLoading> LoadAdditive(std::string_view name) { return Request(name, true); }
  void Unload(std::string_view name);

  // Where new things go. Without any scene an empty one is made.
  SceneObject& Active();
  void SetActive(SceneObject& scene);
  std::vector<SceneObject*> Loaded() const;
  SceneObject* Find(std::string_view name) const;
  // Moves an object out of its scene, so that it outlives all scenes.
  void Keep(SceneObject& object);

  // At Loaded the new objects exist, but haven't started. Of a replaced scene only the name is left.
  Event<SceneObject& /*scene*/, bool /*additive*/> SceneLoaded;
  Event<const std::string&> SceneUnloaded;
  Event<const std::string& /*previous*/, SceneObject& /*current*/> ActiveChanged;

  // Who knows what is in a scene. The first that knows the name returns a call that fills it; an error of
  // that call leaves no scene behind.
  using Fill = std::function<void(SceneObject& scene)>;
  std::vector<std::function<Fill(std::string_view name)>> sources;

  // The scenes that come with the app, by their index; all others are in bundles.
  std::vector<std::string> builtIn;
  bool IsBuiltIn(std::string_view name) const;

 private:
  friend class World;

  std::shared_ptr<const SceneLoading> Request(std::string_view name, bool additive);
  void ApplyChanges();
  void Apply(SceneLoading& loading);
  void Remove(const std::vector<SceneObject*>& scenes, SceneObject* successor = nullptr);
  void Activate(SceneObject& scene, const std::string& previous);

  World& _world;
  std::vector<std::function<void()>> _changes;
  Ref<SceneObject> _active;
  Ref<SceneObject> _kept;
};

}  // namespace engine
