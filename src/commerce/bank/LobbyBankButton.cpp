/*
 * Puts the lobby's bank button among the event buttons as "Bank" and opens the bank with the
 * scene's name: Lobby gives bank.Lobby.offers.
 */
#include "LobbyBankButton.h"

#include "lobby/LobbyEventButtons.h"
#include "ui/FeaturePlace.h"
#include "ui/windows/WindowService.h"

namespace commerce {

REGISTER(LobbyBankButton)
static const ui::PartOfPlace inLobby("LobbyOffers", "bank/lobby-button");

void LobbyBankButton::OnStart() {
  Owner().FindAbove<lobby::LobbyEventButtonsViewController>()->AddBtn("Bank", Owner());
}

void LobbyBankButton::ShowBank() { ui::WindowService::ShowBank("bank." + Owner().Scene()->name + ".offers"); }

}  // namespace commerce
