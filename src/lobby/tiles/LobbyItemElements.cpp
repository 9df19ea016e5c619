/*
 * Hides a slot's title while its tile has active jackpots, at setup and again whenever the
 * jackpots report a change.
 */
#include "LobbyItemElements.h"

namespace lobby {

REGISTER(LobbyItemTitle)

void LobbyItemTitle::Setup(const app::SlotAvailabilityInfo&, bool, bool) {
  const auto jackpots = Owner().Find<ILobbyItemJackpots>();
  if (!jackpots) return;
  const auto makeRoom = [this, jackpots] { slotTitle->SetEnabled(!jackpots->HasActiveJackpots()); };
  _jackpotViewChange = jackpots->OnJackpotViewChange.Connect(makeRoom);
  makeRoom();
}

}  // namespace lobby
