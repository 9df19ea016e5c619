/*
 * Registers the wheel's two buttons and its part of the lobby.
 */
#include "WOFButton.h"

#include "ui/FeaturePlace.h"

namespace events::wheel_of_fortune {

REGISTER(WOFButton)
REGISTER(WOFLobbyButton)
static const ui::PartOfPlace inLobby("LobbyFeatures", "lobby/wheel");

}  // namespace events::wheel_of_fortune
