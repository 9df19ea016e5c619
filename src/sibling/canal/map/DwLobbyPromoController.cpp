#include "DwLobbyPromoController.h"

#include <algorithm>

#include "app/services/SlotGlobalEvents.h"
#include "engine/UntilOrAfter.h"
#include "lobby/tutorial/TutorialSystem.h"
#include "sibling/canal/collections/MiniCollection.h"
#include "sibling/canal/tasks/DwTasks.h"
#include "sibling/canal/tasks/DwTasksWindow.h"
#include "ui/windows/WindowManager.h"

namespace sibling::canal {

using namespace engine;

REGISTER(DwLobbyPromoController)

// Who logs in may have done other tasks.
void DwLobbyPromoController::OnStart() {
  _loggedIn = app::ServiceProvider::globalEvents->OnUserLoggedIn.Connect([this](const auto&) {
    if (!_first.IsRunning()) _first = Run(ShowFirst(false));
  });
}

// Coins wait for the player, or a house opens as soon as they have heard who asks for it.
static bool IsAwaited() {
  return std::ranges::any_of(DwTasks::Current().All(), [](const DwTask& task) {
    const DwSlot* const slot = task.taskType == DwTaskType::OpenSlot && task.WantsToSpeak()
                                   ? DwSlots::Current().Find(task.goal)
                                   : nullptr;
    return task.isCompleted || (slot && slot->CanOpen());
  });
}

// A quest's end may have done a task. On a slow line nothing waits for that.
Task<> DwLobbyPromoController::ShowFirst(bool withOffers) {
  constexpr double patience = 2;
  DwTasks& tasks = DwTasks::Current();
  bool isTold = false;
  const Connection told = tasks.OnStateChanged.Connect([&](const auto&) { isTold = true; });
  tasks.RequestConfig();
  co_await UntilOrAfter(patience, [&] { return isTold; });
  co_await MiniCollection::ShowNewFind();
  if (!IsAwaited()) {
    if (withOffers) LobbyPromoController::ProcessLobbyLoad();
    co_return;
  }
  // A house that opens is seen before, and brings the tasks itself.
  const ui::WindowManager& windows = ui::WindowManager::Current();
  bool isSeen = false;
  co_await Until([&] {
    isSeen = isSeen || windows.IsWindowOpened(DwTasksWindow::type);
    return !lobby::TutorialSystem::IsBusy() && !windows.IsAnyWindowOpened() && !map->IsBusy() &&
           !DwSlots::Current().IsOpening();
  });
  if (!isSeen) co_await DwTasksWindow::OpenToEnd();
}

}  // namespace sibling::canal
