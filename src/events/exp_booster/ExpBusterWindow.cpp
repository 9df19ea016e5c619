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

static ExpBusterPresenter& Boosters() { return app::PresenterOf<ExpBusterPresenter>(); }

void ExpBusterWindow::OpenStrongest(std::function<void()> onClose) {
  Show(Boosters().Now().waiting.front(), std::move(onClose));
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
    Close();
  };
  Boosters().Claim(Opened().multiplier, IfAlive(this, onEnd));
}

bool ExpBusterWindow::TryClose() { return Opened().isForced || WindowOf::TryClose(); }

static const PerWorld<bool> wasInLobby;

void ExpBusterController::OnStart() {
  _change = Boosters().OnChange.Connect([this] { TryOpenWindow(); });
  TryOpenWindow();
  *wasInLobby = true;
}

void ExpBusterController::TryOpenWindow() {
  if (!Boosters().Running()) return;
  const auto opens = [](const ExpBusterConfig& booster) {
    return *wasInLobby ? Boosters().GetActiveBuster() <= booster.multiplier
                       : booster.canAutoShowWindow || booster.isForced;
  };
  const auto& waiting = Boosters().Now().waiting;
  const auto booster = std::ranges::find_if(waiting, opens);
  if (booster == waiting.end()) return;
  ui::WindowManager::Current().CancelWindow(ExpBusterWindow::type);  // what it would tell is old by now
  ExpBusterWindow::Show(*booster);
}

}  // namespace events::exp_booster
