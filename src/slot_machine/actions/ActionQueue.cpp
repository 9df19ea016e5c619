/*
 * Wraps callbacks and tasks as actions so that they can wait in line with the others.
 */
#include "ActionQueue.h"

#include "app/slot/Actions.h"

namespace slot_machine {

std::shared_ptr<app::IAction> ActionQueue::Enqueue(std::function<void()> callback) const {
  return Enqueue(std::make_shared<app::AnonymousAction>(std::move(callback)));
}

std::shared_ptr<app::IAction> ActionQueue::Enqueue(engine::Task<> task) const {
  // A std::function must be copyable, so the task sits behind a shared pointer. It is moved out
  // when started, so the action can play only once.
  return Enqueue(
      [owner = engine::Ref<engine::Component>(&Owner()),
       waiting = std::make_shared<engine::Task<>>(std::move(task))] { owner->Run(std::move(*waiting)); });
}

}  // namespace slot_machine
