#pragma once

#include "IAction.h"
#include "engine/Component.h"

namespace app {

// An action written as a task, which runs on a component of the scene. An action is played once.
//
//   Task<> FlyCoins::Process() {
//     co_await Seconds(_delay);
//     CompleteAction();
//   }
//
// The action is in progress until it calls CompleteAction, also when Process ended before; only a task that
// failed or lost its component ends it as well, so that nothing waits for it for ever. Made with
// std::make_shared.
class ExtraSpinAction : public engine::Object,
                        public virtual IAction,
                        public std::enable_shared_from_this<ExtraSpinAction> {
 public:
  void Play() override;
  bool InProgress() override { return _state == State::Progress && !_task.WasCutShort(); }

 protected:
  explicit ExtraSpinAction(engine::Ref<engine::Component> containingObject);
  engine::Component& ContainingObject() const { return *_containingObject; }

  virtual engine::Task<> Process() = 0;
  void CompleteAction();
  virtual void SetInitialState() { _state = State::None; }  // the action may be played again

  virtual void OnStartPlay() {}  // also when the action is then refused
  virtual void OnBeforeProcess() {}
  virtual void OnComplete() {}

 private:
  enum class State { None, Progress, Done };

  engine::Task<> ProcessRoutine(std::shared_ptr<ExtraSpinAction> keepAlive);

  engine::Ref<engine::Component> _containingObject;
  State _state = State::None;
  engine::TaskHandle _task;
};

// An action that can be ended from outside and played again.
class StoppableAction : public ExtraSpinAction, public IStoppableAction {
 public:
  void Stop() override { CompleteAction(); }

 protected:
  using ExtraSpinAction::ExtraSpinAction;
  void OnComplete() override { SetInitialState(); }
};

}  // namespace app
