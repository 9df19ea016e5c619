#include "AbstractChooseBetWindow.h"

namespace slot_machine {

void ShowChooseBetWindowAction::Play() {
  _inProgress = true;
  _window->Init(_offer.bets, _offer.payLinesCount,
                engine::IfAlive(this, &ShowChooseBetWindowAction::OnChosen));
  _window->SetJackpots(_offer.jackpots);
  _window->Open();
}

void ShowChooseBetWindowAction::OnChosen(int bet) {
  _setBet(bet);
  _inProgress = false;
}

}  // namespace slot_machine
