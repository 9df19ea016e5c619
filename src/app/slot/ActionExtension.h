#pragma once

#include "IAction.h"
#include "engine/Task.h"
#include "framework/values/Errors.h"

namespace app {

// Lets a task wait until an action is done. The action is held (std::shared_ptr) or linked to (Ref); an
// action that is gone meanwhile counts as done.
template <class ActionPointer>
class [[nodiscard]] ActionWaitForCompletion : public engine::Wait {
 public:
  explicit ActionWaitForCompletion(ActionPointer action) : _action(std::move(action)) {}

 private:
  bool Begin(const engine::FrameTime& now) override { return _action && IsOver(now); }
  bool IsOver(const engine::FrameTime&) override { return !_action || !KeepsWaiting(*_action); }

  static bool KeepsWaiting(IAction& action) { return action.InProgress(); }
  static bool KeepsWaiting(ISpinAction& action) { return action.IsPended() || action.InProgress(); }

  ActionPointer _action;
};

// The ways in which a task plays and awaits an action:
//
//   co_await ActionExtension::PlayAndWaitForCompletion(celebration);
//
// No action is an error, except for those named Safe: then the task goes on with the next frame.
namespace ActionExtension {

template <class ActionPointer>
void Require(const ActionPointer& action) {
  if (!action) throw framework::ArgumentNullError("action");
}

template <class ActionPointer>
void PlaySafe(const ActionPointer& action) {
  if (action) action->Play();
}

template <class ActionPointer>
ActionWaitForCompletion<ActionPointer> WaitForCompletion(ActionPointer action) {
  Require(action);
  return ActionWaitForCompletion(std::move(action));
}

template <class ActionPointer>
ActionWaitForCompletion<ActionPointer> PlayAndWaitForCompletionSafe(ActionPointer action) {
  if (action) action->Play();
  return ActionWaitForCompletion(std::move(action));
}
template <class ActionPointer>
ActionWaitForCompletion<ActionPointer> PlayAndWaitForCompletion(ActionPointer action) {
  Require(action);
  return PlayAndWaitForCompletionSafe(std::move(action));
}

template <class ActionPointer>
ActionWaitForCompletion<ActionPointer> StopAndWaitForCompletionSafe(ActionPointer action) {
  if (action) action->Stop();
  return ActionWaitForCompletion(std::move(action));
}
template <class ActionPointer>
ActionWaitForCompletion<ActionPointer> StopAndWaitForCompletion(ActionPointer action) {
  Require(action);
  return StopAndWaitForCompletionSafe(std::move(action));
}

// Until a queued spin starts.
template <class ActionPointer>
engine::Until WaitWhilePended(ActionPointer action) {
  Require(action);
  return engine::Until([action = std::move(action)] { return !action || !action->IsPended(); });
}

}  // namespace ActionExtension

}  // namespace app
