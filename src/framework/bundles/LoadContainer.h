#pragma once

#include <memory>
#include <vector>

#include "ILoader.h"

namespace framework {

// Several loaders as one, which is done when all of them are. Without weights each loader counts the same.
class LoadContainer : public ILoader {
 public:
  using Loaders = std::vector<std::shared_ptr<ILoader>>;
  explicit LoadContainer(Loaders waitObjects, std::vector<float> weights = {});

  bool IsDone() const override;
  float Progress() const override;

 protected:
  virtual void OnObjectLoaded(ILoader& loader);

  const Loaders _waitObjects;

 private:
  std::vector<float> _weights;
  float _sumWeight = 0;
  bool _isReported = false;
  engine::Connections _connections;
};

// Starts all loaders at once.
class ParallelLoadContainer : public LoadContainer {
 public:
  using LoadContainer::LoadContainer;
  void StartLoad() override;
};

// Starts each loader when the one before it is done.
class QueueLoadContainer : public LoadContainer {
 public:
  using LoadContainer::LoadContainer;
  void StartLoad() override;

 protected:
  void OnObjectLoaded(ILoader& loader) override;

 private:
  size_t _curLoadIndex = 0;
};

}  // namespace framework
