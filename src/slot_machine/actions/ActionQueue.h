#pragma once

#include <functional>

#include "app/slot/IAction.h"
#include "engine/Component.h"

namespace slot_machine {

// Takes what shall happen next on a machine.
class IActionQueue {
 public:
  virtual ~IActionQueue() = default;
  virtual engine::Component& QueueOwner() = 0;  // runs the queued tasks
  virtual void Enqueue(std::shared_ptr<app::IAction> action) = 0;
};

// Queues whatever can happen.
class ActionQueue {
 public:
  explicit ActionQueue(IActionQueue& queue) : _queue(queue) {}

  engine::Component& Owner() const { return _queue.QueueOwner(); }
  template <std::derived_from<app::IAction> Action>
  std::shared_ptr<Action> Enqueue(std::shared_ptr<Action> action) const {
    _queue.Enqueue(action);
    return action;
  }
  std::shared_ptr<app::IAction> Enqueue(std::function<void()> callback) const;
  // Starts the task when its turn comes. The queue goes on while it runs.
  std::shared_ptr<app::IAction> Enqueue(engine::Task<> task) const;
  template <std::invocable Work>
  requires std::same_as<std::invoke_result_t<Work>, engine::Task<>>
  void Enqueue(Work) const = delete;  // a task that is only made never runs: queue Work() itself
  void EnqueueIfNotNull(std::shared_ptr<app::IAction> action) const {
    if (action) _queue.Enqueue(std::move(action));
  }

 private:
  IActionQueue& _queue;
};

}  // namespace slot_machine
