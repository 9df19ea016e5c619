#pragma once

#include <deque>
#include <limits>
#include <memory>

#include "app/slot/IAction.h"
#include "engine/Component.h"

namespace ui {

// Shows the popups of the upper right corner one after another, while windows may open and there is a player
// who has played before.
class TopRightPopupsManager : public engine::Component {
 public:
  // None is ignored. What greets a moment is dropped when its turn doesn't come within so many seconds.
  void ShowPopup(std::shared_ptr<app::IAction> popupShowAction,
                 double patience = std::numeric_limits<double>::infinity());
  bool InProgress() { return !_popupsToShow.empty() || app::StillPlays(_currentAction); }

  void OnUpdate() override;
  DESCRIBE(TopRightPopupsManager, (Component))

 private:
  struct Waiting {
    std::shared_ptr<app::IAction> popup;
    double latest;  // moment for it to show
  };
  std::deque<Waiting> _popupsToShow;
  std::shared_ptr<app::IAction> _currentAction;
};

}  // namespace ui
