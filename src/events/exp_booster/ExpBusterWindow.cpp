/*
 * Offers a waiting booster in a window and decides when that window opens by itself. The
 * controller picks a booster whenever the event's offer calls it, and ClaimBonus has the presenter
 * start it.
 */
#include "ExpBusterWindow.h"

#include <algorithm>

#include "engine/World.h"
#include "ui/FeaturePlace.h"
#include "ui/windows/WindowManager.h"

namespace events::exp_booster {

using namespace engine;

REGISTER(ExpBusterController)
REGISTER_EVENT_WINDOW(ExpBusterWindow, "", ExpBusterWindow::Show({.multiplier = 2, .time = 1800}))
static const ui::PartOfPlace inLobby("Lobby", "exp-booster/lobby");

void ExpBusterWindow::OpenStrongest(std::function<void()> onClose) {
  Show(TheEvent().Now().waiting.front(), std::move(onClose));
}

void ExpBusterWindow::Fill(const ExpBusterConfig& booster) {
  view->Show(booster);
  btnsController->SetActive(booster.isForced);
  choiceController->SetActive(!booster.isForced);
}

void ExpBusterWindow::ClaimBonus() {
  Shield(true);
  const auto onEnd = [this](bool isRunning) {
    if (isRunning) view->Launch();
    // The window closes whether or not the booster has started, so the shield needn't be lowered.
    Close();
  };
  TheEvent().Claim(Opened().multiplier, IfAlive(this, onEnd));
}

bool ExpBusterWindow::TryClose() { return Opened().isForced || WindowOf::TryClose(); }

static const PerWorld<bool> wasInLobby;

// The player may just have started one in a slot.
void ExpBusterController::OnStart() {
  _offer = TheEvent().OfferBy([this] { OpenWindow(); });
}

void ExpBusterController::OpenWindow() {
  // Noted before the check for a running event, so a first lobby without boosters uses up the
  // first time too.
  const bool isFirstLobby = !std::exchange(*wasInLobby, true);
  if (!TheEvent().Running()) return;
  const auto opens = [=](const ExpBusterConfig& booster) {
    // In later lobbies, with x5 running, x8 or x5 may open but x3 may not; with none running the
    // value is 0 and any fits.
    return isFirstLobby ? booster.canAutoShowWindow || booster.isForced
                        : TheEvent().GetActiveBuster() <= booster.multiplier;
  };
  const auto& waiting = TheEvent().Now().waiting;
  // The strongest comes first in the list, so this finds the strongest that may open.
  const auto booster = std::ranges::find_if(waiting, opens);
  if (booster == waiting.end()) return;
  ui::WindowManager::Current().CancelWindow(ExpBusterWindow::type);  // what it would tell is old by now
  ExpBusterWindow::Show(*booster);
}

}  // namespace events::exp_booster
