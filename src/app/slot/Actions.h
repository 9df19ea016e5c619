#pragma once

#include <functional>

#include "ExtraSpinAction.h"
#include "engine/Event.h"

namespace app {

// Runs a callback when its turn comes, and is done at once.
class AnonymousAction : public IAction {
 public:
  explicit AnonymousAction(std::function<void()> processAction);
  void Play() override;
  bool InProgress() override { return false; }

 private:
  std::function<void()> _processAction;
};

// Takes time and shows nothing; may be played again.
class EmptyAnimation : public IAction {
 public:
  explicit EmptyAnimation(double duration) : _duration(duration) {}
  void Play() override;
  bool InProgress() override;

  engine::Event<> OnPlay;

 private:
  double _duration;
  double _endTime = 0;
};

// Runs a task that is made when the action's turn comes.
class CoroutineAction : public ExtraSpinAction {
 public:
  CoroutineAction(std::function<engine::Task<>()> coroutineProvider, engine::Ref<engine::Component> owner);

 private:
  engine::Task<> Process() override;

  std::function<engine::Task<>()> _coroutineProvider;
};

// Calls back after a while, when it is done already.
class DelayedAction : public ExtraSpinAction {
 public:
  DelayedAction(std::function<void()> action, double delay, engine::Ref<engine::Component> component)
      : ExtraSpinAction(std::move(component)), _action(std::move(action)), _delay(delay) {}

 private:
  engine::Task<> Process() override;

  std::function<void()> _action;
  double _delay;
};

// Shows a scene object for a while.
class EnableGameObject : public ExtraSpinAction {
 public:
  EnableGameObject(engine::Ref<engine::SceneObject> obj, double waitBeforeEnable, double waitBeforeDisable,
                   engine::Ref<engine::Component> component);

 private:
  engine::Task<> Process() override;

  engine::Ref<engine::SceneObject> _obj;
  double _waitBeforeEnable;
  double _waitBeforeDisable;
};

}  // namespace app
