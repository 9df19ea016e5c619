/*
 * Runs Process as a task on a component and keeps the state that InProgress reads. Play moves it
 * from None to Progress, CompleteAction on to Done, and SetInitialState back to None for another
 * run. Play or CompleteAction in the wrong state throws.
 */
#include "ExtraSpinAction.h"

#include "engine/SceneObject.h"
#include "framework/values/Errors.h"

namespace app {

using framework::ArgumentError;
using framework::InvalidOperationError;

ExtraSpinAction::ExtraSpinAction(engine::Ref<engine::Component> containingObject)
    : _containingObject(std::move(containingObject)) {
  if (!_containingObject) throw framework::ArgumentNullError("containingObject");
}

void ExtraSpinAction::Play() {
  OnStartPlay();
  if (!_containingObject->Owner().IsActiveInHierarchy())
    throw ArgumentError("The scene object that hosts the action is not active in the hierarchy");
  if (!_containingObject->IsEnabled())
    throw ArgumentError("The component that hosts the action is not enabled");
  // Closes a run whose task was cut short: a StoppableAction is then back at None and starts anew,
  // while an action that stays Done is refused below.
  if (_state == State::Progress && _task.WasCutShort()) CompleteAction();
  if (_state != State::None) throw InvalidOperationError("Already started");
  _state = State::Progress;
  const auto task = _containingObject->Run(ProcessRoutine(shared_from_this()));
  if (_state == State::Progress)
    _task = task;
  else
    task.Stop();  // the action completed in its first step
}

// The coroutine holds its parameter, so the action stays alive while the task runs even if its
// owner drops it.
engine::Task<> ExtraSpinAction::ProcessRoutine(std::shared_ptr<ExtraSpinAction>) {
  OnBeforeProcess();
  co_await Process();
}

void ExtraSpinAction::CompleteAction() {
  if (_state != State::Progress) throw InvalidOperationError("Inconsistent state of action to complete.");
  // Set before OnComplete, which may reset the state for a replay.
  _state = State::Done;
  std::exchange(_task, {}).Stop();
  OnComplete();
}

}  // namespace app
