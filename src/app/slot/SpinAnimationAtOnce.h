#pragma once

#include <vector>

#include "IAction.h"
#include "engine/Event.h"

namespace app {

// Plays its members at once. The group is done at the first question after the last member has finished.
class SpinAnimationAtOnce : public IAction, public IExtraSpinActionsContext {
 public:
  using Actions = std::vector<std::shared_ptr<IAction>>;

  SpinAnimationAtOnce() : SpinAnimationAtOnce(Actions()) {}
  explicit SpinAnimationAtOnce(Actions members)
      : SpinAnimationAtOnce(std::make_shared<Actions>(std::move(members))) {}
  // What the caller adds to the list later becomes a member.
  explicit SpinAnimationAtOnce(std::shared_ptr<Actions> members) : _actions(std::move(members)) {}

  void AppendAction(std::shared_ptr<IAction> action) override;
  void Add(std::shared_ptr<IAction> action) { AppendAction(std::move(action)); }
  bool IsEmpty() const { return _actions->empty(); }

  void Play() override;
  bool InProgress() override;

  engine::Event<> OnComplete;

 private:
  std::shared_ptr<Actions> _actions;
  bool _isStarted = false;
  bool _isStarting = false;  // its members, who may ask how far the group is
};

}  // namespace app
