/*
 * Fills the bet window, opens it and passes the chosen bet on.
 */
#include "AbstractChooseBetWindow.h"

namespace slot_machine {

void ShowChooseBetWindowAction::Play() {
  _window->Init(_offer.bets, _offer.payLinesCount,
                engine::IfAlive(this, &ShowChooseBetWindowAction::OnChosen));
  _window->SetJackpots(_offer.jackpots);
  _window->Open();
  // Set last, so that InProgress stays false if a call above throws.
  _isOpen = true;
}

void ShowChooseBetWindowAction::OnChosen(int bet) {
  // Set first, so the action is already over when the bet is passed on.
  _isChosen = true;
  _setBet(bet);
}

}  // namespace slot_machine
