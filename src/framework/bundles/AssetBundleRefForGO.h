#pragma once

#include <functional>
#include <string>

#include "engine/SceneObject.h"

namespace framework {

// Puts a copy of a template from a bundle under its own object: the part of a window that isn't downloaded
// with the window.
class AssetBundleRefForGO : public engine::Component {
 public:
  std::string ObjectToInstantiate;  // "events/jackpot:banner"
  // The object whose operation is called when the copy is there. The operation takes no argument, since it
  // finds the copy here.
  engine::Ref<engine::SceneObject> SendMessageTarget;
  std::string SendMessageMethodName;
  bool InstantiateOnStart = false;

  void InstantiatePrefab();
  // Of any other template. There is one copy at most, which every later call gets.
  void InstantiateCustomPrefab(const std::string& prefabPath,
                               std::function<void(engine::SceneObject&)> onComplete = nullptr);
  const engine::Ref<engine::SceneObject>& Instance() const { return _instance; }

  void OnStart() override;
  DESCRIBE(AssetBundleRefForGO, (Component), ObjectToInstantiate, SendMessageTarget, SendMessageMethodName,
           InstantiateOnStart, InstantiatePrefab)

 private:
  void Deliver(const std::function<void(engine::SceneObject&)>& onComplete);

  engine::Ref<engine::SceneObject> _instance;
  bool _loadInProgress = false;
};

}  // namespace framework
