#include "DwLobbyPromoController.h"

#include "engine/UntilOrAfter.h"
#include "lobby/tutorial/TutorialSystem.h"
#include "sibling/canal/collections/MiniCollection.h"
#include "sibling/canal/tasks/DwTasks.h"
#include "sibling/canal/tasks/DwTasksWindow.h"
#include "ui/windows/WindowManager.h"

namespace sibling::canal {

using namespace engine;

REGISTER(DwLobbyPromoController)

// A quest's end may have done a task. On a slow line nothing waits for that.
Task<> DwLobbyPromoController::ShowFirst() {
  constexpr double patience = 2;
  DwTasks& tasks = DwTasks::Current();
  bool isTold = false;
  const Connection told = tasks.OnStateChanged.Connect([&](const auto&) { isTold = true; });
  tasks.RequestConfig();
  co_await UntilOrAfter(patience, [&] { return isTold; });
  co_await MiniCollection::ShowNewFind();
  if (!tasks.HasCompleted()) co_return LobbyPromoController::ProcessLobbyLoad();
  co_await Until(
      [] { return !lobby::TutorialSystem::IsBusy() && !ui::WindowManager::Current().IsAnyWindowOpened(); });
  co_await DwTasksWindow::OpenToEnd();
}

}  // namespace sibling::canal
