#pragma once

#include <memory>
#include <string>

#include "engine/Scenes.h"
#include "engine/Task.h"
#include "framework/bundles/ILoader.h"

namespace framework {

// Base of loaders that know only whether they are done.
class BaseLoader : public ILoader {
 public:
  bool IsDone() const override { return _isDone; }
  float Progress() const override { return _isDone ? 1 : 0; }

 protected:
  void SetDone();
  virtual void ClearAll() = 0;  // lets go of what the work needed

 private:
  bool _isDone = false;
};

// Driven by hand: whoever does the work tells how far it is.
class ManualLoadObject : public ILoader {
 public:
  void StartLoad() override { _loadStarted = true; }
  bool LoadStarted() const { return _loadStarted; }
  bool IsDone() const override { return _isDone; }
  float Progress() const override { return _isDone ? 1 : _progress; }
  void SetProgress(float progress);
  void SetDone();

 private:
  float _progress = 0;
  bool _isDone = false;
  bool _loadStarted = false;
};

// Stands for a loader that is given later. With a manual start, the owner starts the given loader.
class WrapperLoader : public ILoader {
 public:
  explicit WrapperLoader(bool manualStartLoad) : _manualStartLoad(manualStartLoad) {}
  void SetLoader(std::shared_ptr<ILoader> wrapped);

  void StartLoad() override;
  bool IsDone() const override { return _wrapped && _wrapped->IsDone(); }
  float Progress() const override { return _wrapped ? _wrapped->Progress() : 0; }

 private:
  const bool _manualStartLoad;
  std::shared_ptr<ILoader> _wrapped;
  engine::Connection _loaded;
};

class SceneLoader : public ILoader {
 public:
  SceneLoader(std::string sceneName, float weight, bool additive);
  float ProgressWeightMultiplier() const { return _weight; }

  void StartLoad() override;
  bool IsDone() const override { return _loadSceneOperation && _loadSceneOperation->isDone; }
  float Progress() const override { return _loadSceneOperation ? _loadSceneOperation->progress : 0; }

 private:
  engine::Task<> Report();

  const std::string _sceneName;
  const float _weight;
  const bool _additive;
  std::shared_ptr<const engine::SceneLoading> _loadSceneOperation;
  engine::Tasks _tasks;
};

// Takes a frame, in which everything that nobody uses any more goes.
class ResourceUnloadProcess : public ILoader {
 public:
  void StartLoad() override;
  bool IsDone() const override { return _isDone; }
  float Progress() const override { return _isDone ? 1 : 0; }

 private:
  engine::Task<> Unload();

  bool _isDone = false;
  engine::Tasks _tasks;
};

}  // namespace framework
