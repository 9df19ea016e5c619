#pragma once

#include <deque>
#include <memory>

#include "app/slot/IAction.h"
#include "engine/Component.h"

namespace ui {

// Shows the popups of the upper right corner one after another, while windows may open and there is a player
// who has played before.
class TopRightPopupsManager : public engine::Component {
 public:
  void ShowPopup(std::shared_ptr<app::IAction> popupShowAction);  // none is ignored
  bool InProgress() { return !_popupsToShow.empty() || app::StillPlays(_currentAction); }

  void OnUpdate() override;
  DESCRIBE(TopRightPopupsManager, (Component))

 private:
  std::deque<std::shared_ptr<app::IAction>> _popupsToShow;
  std::shared_ptr<app::IAction> _currentAction;
};

}  // namespace ui
