#include "SpinAnimationAtOnce.h"

#include "engine/During.h"
#include "framework/values/Errors.h"

namespace app {

void SpinAnimationAtOnce::AppendAction(std::shared_ptr<IAction> action) {
  if (!action) throw framework::ArgumentNullError("action");
  _actions->push_back(std::move(action));
}

void SpinAnimationAtOnce::Play() {
  const engine::During starting(_isStarting);
  _isStarted = true;
  // A member may add others.
  for (size_t i = 0; i < _actions->size(); ++i)
    if (const auto action = _actions->at(i)) action->Play();
}

bool SpinAnimationAtOnce::InProgress() {
  if (_isStarting) return true;
  if (!_isStarted) return false;
  // A member that moves on only when it is asked stands still while one before it plays.
  for (size_t i = 0; i < _actions->size(); ++i) {
    auto action = _actions->at(i);
    if (StillPlays(action)) return true;
    if (!action) _actions->at(i) = nullptr;  // the action failed
  }
  _isStarted = false;
  OnComplete.Fire();
  return false;
}

}  // namespace app
