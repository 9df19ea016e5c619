#pragma once

#include <deque>
#include <vector>

#include "IAction.h"
#include "engine/Event.h"

namespace app {

// Plays its members one after another. Each question after its progress retires one member at most, so
// every member takes a frame at least.
class SpinAnimationInARow : public IAction, public IExtraSpinActionsContext {
 public:
  SpinAnimationInARow() = default;
  explicit SpinAnimationInARow(const std::vector<std::shared_ptr<IAction>>& members);

  void AppendAction(std::shared_ptr<IAction> action) override;
  // Gives the action back, for callers that keep a hold on it.
  template <class Action>
  std::shared_ptr<Action> Enqueue(std::shared_ptr<Action> action) {
    AppendAction(action);
    return action;
  }
  bool IsEmpty() const { return _queue.empty(); }
  // The member that is playing goes on.
  void Clear();

  void Play() override;
  bool InProgress() override;

  engine::Event<> OnComplete;

 private:
  void PlayHead();

  std::deque<std::shared_ptr<IAction>> _queue;
  bool _isStarted = false;
  bool _isStartingHead = false;  // which may ask how far the sequence is
};

}  // namespace app
