#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Event.h"

namespace framework {

class SceneLoaderComponent : public engine::Component {
 public:
  virtual void StartLoadScene() = 0;
  DESCRIBE(SceneLoaderComponent, (Component), StartLoadScene)
};

// Leads from its scene to the next one: by itself after a wait, or when it is told to.
class LoadScene : public SceneLoaderComponent {
 public:
  enum class LoadSceneMode { Single, Additive };
  // Either way the scene changes at the end of a frame.
  enum class LoadSceneType { Blocked, Async };

  void SetNextScene(const std::string& value) { _nextSceneName = value; }
  void StartLoadScene() override;  // also before the wait is over
  bool WaitComplete() const { return _waitComplete; }
  static engine::Event<>& OnSceneLoadBegin();

  void OnStart() override;

 private:
  engine::Task<> Wait();

  bool _loadImmediately = true;
  LoadSceneMode _loadSceneMode = LoadSceneMode::Single;
  LoadSceneType _loadSceneType = LoadSceneType::Blocked;
  std::string _nextSceneName = "Loading";
  float _waitSeconds = 0;
  bool _waitComplete = false;

 public:
  DESCRIBE(LoadScene, (SceneLoaderComponent), _loadImmediately, _loadSceneMode, _loadSceneType,
           _nextSceneName, _waitSeconds, SetNextScene)
};
DESCRIBE_ENUM(LoadScene::LoadSceneMode, Single, Additive)
DESCRIBE_ENUM(LoadScene::LoadSceneType, Blocked, Async)

}  // namespace framework
