/*
 * Ready-made steps for a queue of actions: a callback, a pause, a task, a delayed callback, and an
 * object that is switched on for a while. Those built on ExtraSpinAction do their work in Process
 * and must reach CompleteAction, or they stay in progress. The other two answer InProgress
 * themselves.
 */
#include "Actions.h"

#include "engine/World.h"
#include "framework/values/Errors.h"

namespace app {

using engine::Seconds;
using engine::Task;
using framework::ArgumentNullError;

AnonymousAction::AnonymousAction(std::function<void()> processAction)
    : _processAction(std::move(processAction)) {
  if (!_processAction) throw ArgumentNullError("processAction");
}

void AnonymousAction::Play() {
  if (!_processAction) throw framework::InvalidOperationError("Already played.");
  // Emptied before the call, so a callback that plays this action again gets the error instead of
  // running twice.
  std::exchange(_processAction, nullptr)();
}

void EmptyAnimation::Play() {
  OnPlay.Fire();
  _endTime = engine::World::Current().Now().game + _duration;
}

bool EmptyAnimation::InProgress() { return engine::World::Current().Now().game < _endTime; }

CoroutineAction::CoroutineAction(std::function<Task<>()> coroutineProvider,
                                 engine::Ref<engine::Component> owner)
    : ExtraSpinAction(std::move(owner)), _coroutineProvider(std::move(coroutineProvider)) {
  if (!_coroutineProvider) throw ArgumentNullError("coroutineProvider");
}

Task<> CoroutineAction::Process() {
  co_await _coroutineProvider();
  CompleteAction();
}

// The callback runs after CompleteAction and so finds InProgress false; an empty one makes this a
// plain delay.
Task<> DelayedAction::Process() {
  co_await Seconds(_delay);
  CompleteAction();
  if (_action) _action();
}

EnableGameObject::EnableGameObject(engine::Ref<engine::SceneObject> obj, double waitBeforeEnable,
                                   double waitBeforeDisable, engine::Ref<engine::Component> component)
    : ExtraSpinAction(std::move(component)),
      _obj(std::move(obj)),
      _waitBeforeEnable(waitBeforeEnable),
      _waitBeforeDisable(waitBeforeDisable) {
  if (!_obj) throw ArgumentNullError("obj");
}

// With waits of 0.5 and 2 the object is switched on at 0.5 s and off at 2.5 s, and only then is
// the action done.
Task<> EnableGameObject::Process() {
  co_await Seconds(_waitBeforeEnable);
  _obj->SetActive(true);
  co_await Seconds(_waitBeforeDisable);
  _obj->SetActive(false);
  CompleteAction();
}

}  // namespace app
