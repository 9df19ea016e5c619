#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/Component.h"

namespace framework {

// A task to be run by a component.
class CoroutineExecutor {
 public:
  class CoroutineWrapper {
   public:
    virtual ~CoroutineWrapper() = default;
    virtual engine::Task<> Run() = 0;
  };

  CoroutineExecutor(std::shared_ptr<CoroutineWrapper> wrapper,
                    engine::Ref<engine::Component> containingObject)
      : _wrapper(std::move(wrapper)), _containingObject(std::move(containingObject)) {}

  void Run() { _task = _containingObject->Run(_wrapper->Run()); }
  bool InProgress() const { return _task.IsRunning(); }

 private:
  std::shared_ptr<CoroutineWrapper> _wrapper;
  engine::Ref<engine::Component> _containingObject;
  engine::TaskHandle _task;
};

// Starts several tasks together and waits for all, whether they finish, fail or lose their component:
//
//   CoroutineExecutorRunnerBuilder icons;
//   for (const auto& icon : appearing) icons.Add(std::make_shared<CoroutineExecutor>(icon, this));
//   co_await icons.Build().Run();
class CoroutineExecutorRunner : public engine::Object {
 public:
  using Executors = std::vector<std::shared_ptr<CoroutineExecutor>>;
  explicit CoroutineExecutorRunner(std::shared_ptr<const Executors> executors)
      : _executors(std::move(executors)) {}

  engine::Task<> Run();  // once
  bool WasRunned() const { return _wasRunned; }

 private:
  std::shared_ptr<const Executors> _executors;
  bool _wasRunned = false;
};

class CoroutineExecutorRunnerBuilder {
 public:
  void Add(std::shared_ptr<CoroutineExecutor> executor) { _executors->push_back(std::move(executor)); }
  // What is added later runs as well.
  CoroutineExecutorRunner Build() const { return CoroutineExecutorRunner(_executors); }

 private:
  std::shared_ptr<CoroutineExecutorRunner::Executors> _executors =
      std::make_shared<CoroutineExecutorRunner::Executors>();
};

}  // namespace framework
