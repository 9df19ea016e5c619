/*
 * Helpers for playing actions that others own: a wrapper that forwards to an action while its
 * reference holds, and a query that turns a failing answer into false.
 */
#include "IAction.h"

#include "engine/World.h"

namespace app {

namespace {

class LinkedAction : public IAction {
 public:
  explicit LinkedAction(engine::Ref<IAction> action) : _action(std::move(action)) {}
  void Play() override {
    if (_action) _action->Play();
  }
  bool InProgress() override { return _action && _action->InProgress(); }

 private:
  engine::Ref<IAction> _action;
};

}  // namespace

std::shared_ptr<IAction> Linked(engine::Ref<IAction> action) {
  return std::make_shared<LinkedAction>(std::move(action));
}

bool StillPlays(std::shared_ptr<IAction>& action) {
  if (!action) return false;
  const auto held = action;  // its owner may drop it meanwhile
  try {
    return held->InProgress();
  } catch (...) {
    engine::World::Current().ReportError();
    // Clears the caller's pointer, so the failed action is not asked again; one that merely
    // finished stays in place.
    action = nullptr;
    return false;
  }
}

}  // namespace app
