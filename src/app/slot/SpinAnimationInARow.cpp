/*
 * Keeps a queue whose head is the member that plays. Play starts the head, and InProgress drives
 * the rest: it retires a finished head and starts the next.
 */
#include "SpinAnimationInARow.h"

#include "engine/During.h"
#include "engine/World.h"
#include "framework/values/Errors.h"

namespace app {

SpinAnimationInARow::SpinAnimationInARow(const std::vector<std::shared_ptr<IAction>>& members) {
  for (const auto& member : members) AppendAction(member);
}

void SpinAnimationInARow::AppendAction(std::shared_ptr<IAction> action) {
  if (!action) throw framework::ArgumentNullError("action");
  _queue.push_back(std::move(action));
}

void SpinAnimationInARow::Clear() {
  _isStarted = false;
  _queue.clear();
}

void SpinAnimationInARow::Play() {
  _isStarted = true;
  PlayHead();
}

void SpinAnimationInARow::PlayHead() {
  if (!_queue.empty()) {
    const auto head = _queue.front();  // the action may clear the queue
    const engine::During starting(_isStartingHead);
    return head->Play();
  }
  // The flag falls before the event, so that a listener may add members and play again.
  _isStarted = false;
  OnComplete.Fire();
}

bool SpinAnimationInARow::InProgress() {
  if (_isStartingHead) return true;
  if (!_isStarted) return false;
  // The second look at _isStarted matters: the head may clear the queue while it answers, and then
  // nothing is left to pop.
  if (auto head = _queue.front(); !StillPlays(head) && _isStarted) {
    _queue.pop_front();
    // An error here is the next member's own: the others still follow.
    engine::World::Current().Guard([this] { PlayHead(); });
  }
  return !_queue.empty();
}

}  // namespace app
