/*
 * Keeps a queue of popup actions and plays the front one when the former has ended and the
 * conditions allow it.
 */
#include "TopRightPopupsManager.h"

#include "app/player/User.h"
#include "engine/World.h"
#include "ui/windows/WindowManager.h"

namespace ui {

REGISTER(TopRightPopupsManager)

void TopRightPopupsManager::ShowPopup(std::shared_ptr<app::IAction> popupShowAction, double patience) {
  // At 100 s with a patience of 5 it may start until 105 s; an infinite patience never runs out.
  if (popupShowAction)
    _popupsToShow.push_back({std::move(popupShowAction), GetWorld().Now().game + patience});
}

static bool MayShow() {
  if (!WindowManager::Current().CanOpenWindows() || !app::ServiceProvider::IsInitialized()) return false;
  const auto* player = app::User::UserData();
  return player && player->exp != 0;
}

void TopRightPopupsManager::OnUpdate() {
  // Before the other conditions, so that waiting popups expire even while none may show.
  std::erase_if(_popupsToShow,
                [now = GetWorld().Now().game](const Waiting& one) { return one.latest < now; });
  if (_popupsToShow.empty() || !MayShow() || app::StillPlays(_currentAction)) return;
  _currentAction = std::move(_popupsToShow.front().popup);
  _popupsToShow.pop_front();
  // This copy keeps the action alive throughout Play, even if _currentAction changes meanwhile.
  const auto played = _currentAction;
  GetWorld().Guard([&] { played->Play(); });
}

}  // namespace ui
