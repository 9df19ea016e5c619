#pragma once

#include <optional>
#include <string_view>

#include "Game.h"

namespace backend {

// The people of the social networks, as backend/people.json tells of them, and whose they are in the game. A
// player's record["social"][NETWORK] is {"id", "rewarded"} of their account there.
namespace People {

// An error for somebody whom the network doesn't know.
const Json& Get(const Game& game, std::string_view network, std::string_view id);
// The player's account there; null for none.
const Json& IdOf(const Player& player, std::string_view network);
bool IsGuest(const Player& player);  // without any account
// The player to whom somebody's account belongs; none for who is new to the game. Who has played elsewhere is
// there from the first question on.
std::optional<Player> FindPlayerOf(Game& game, std::string_view network, std::string_view id, Moment now);
// An error unless the network has given it to that person.
void CheckToken(const Game& game, std::string_view network, std::string_view id, std::string_view token);

}  // namespace People

}  // namespace backend
