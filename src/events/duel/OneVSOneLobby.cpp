/*
 * Brings duels into the lobby: the time left on the banner, the results of those that have ended,
 * and a clock on the tile of a slot where one goes on. All of it is read from the event's
 * presenter. The lobby controller looks for a finished duel at each update, while a tile follows
 * OnChange and loads its clock when it first needs one.
 */
#include "OneVSOneLobby.h"

#include <algorithm>

#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"
#include "ui/windows/WindowManager.h"

namespace events::duel {

REGISTER(OneVsOneLobbyBanner)
REGISTER(OneVSOneLobbyController)
REGISTER(OneVsOneLobbyItemController)
static const ui::PartOfPlace inLobby("Lobby", "duel/lobby"), onTile("Tile", "duel/tile");

void OneVsOneLobbyBanner::Update(const OneVSOneConfig& now) {
  if (timer) timer->StartTimer(now.offeredFor);
}

void OneVSOneLobbyController::OnStart() {
  TheEvent().SetButtonFits(true);
  TheEvent().Settle(0);  // the way to a prize that couldn't be taken is open again
}

// One result at a time. The player may just have taken it in the slot.
void OneVSOneLobbyController::OnUpdate() {
  const auto& state = TheEvent().GetState();
  if (!TheEvent().IsOffered() || TheEvent().IsBusy()) return;
  const auto isOver = [this](const auto& entry) {
    return entry.second.IsOver() && !_shown.contains(entry.second.id);
  };
  const auto over = std::ranges::find_if(state->tourneys, isOver);
  if (over == state->tourneys.end()) return;
  const auto& windows = ui::WindowManager::Current();
  if (windows.IsWindowOpened(OneVsOneResultWindow::type) ||
      windows.WillOpenWindow(OneVsOneResultWindow::type))
    return;
  // Noted only when the window is really asked for, so a duel that had to wait for another result
  // is found again at a later update.
  _shown.insert(over->second.id);
  OneVsOneResultWindow::Show({over->second, true});
}

void OneVsOneLobbyItemController::OnStart() {
  LobbyItemElement::OnStart();
  _change = TheEvent().OnChange.Connect([this] { Update(); });
}

void OneVsOneLobbyItemController::Setup(const app::SlotAvailabilityInfo& info, bool, bool) {
  _slotId = info.name;
  Update();
}

void OneVsOneLobbyItemController::Update() {
  const OneVSOneTourney* const duel = TheEvent().ActiveIn(_slotId);
  const bool isFought = duel && duel->endIn.Left() > 0;
  if (!isFought) {
    if (_timer) _timer->DisableTimer();
  } else if (_timer) {
    _timer->StartTimer(duel->endIn);
  } else if (!_loading.IsRunning()) {
    // Load calls Update again, which then finds _timer and starts it. Changes during the load
    // don't begin a second one; after a failed load, the next change tries again.
    _loading = Run(Load());
  }
}

engine::Task<> OneVsOneLobbyItemController::Load() {
  const auto clock = co_await ui::LoadPiece(&Owner(), piece);
  if (!clock) co_return;
  _timer = clock->Get<ui::BaseTimer>();
  Update();
}

}  // namespace events::duel
