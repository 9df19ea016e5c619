/*
 * Holds waiting actions in order and advances only when Update is called, which polls the current
 * action and then starts the next.
 */
#include "ActionProcesor.h"

#include <utility>

#include "framework/values/Errors.h"

namespace slot_machine {

void ActionProcesor::Enqueue(std::shared_ptr<app::IAction> action) {
  if (!action) throw framework::ArgumentNullError("action");
  _queue.push_back(std::move(action));
}

bool ActionProcesor::IsBusy() const {
  // StillPlays gets a copy, so this check leaves _current as it is.
  auto current = _current;
  return app::StillPlays(current) || !_queue.empty();
}

bool ActionProcesor::Update() {
  const bool wasPlaying = _current != nullptr;
  if (app::StillPlays(_current)) return true;
  if (_queue.empty()) {
    _current = nullptr;
    if (wasPlaying) ++_ver;
    return false;
  }
  // Taken off the queue before Play, so an action may itself enqueue more or clear the queue.
  const auto next = _current = _queue.front();
  _queue.pop_front();
  next->Play();
  ++_ver;
  return true;
}

}  // namespace slot_machine
