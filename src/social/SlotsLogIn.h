#pragma once

#include "app/accounts/ISocialNetworkManager.h"

// The player's way into a social network and out of it. The server knows what the network's account means for
// the game's: it may be new, belong to another player, or the player may have another one already. Then the
// game goes on with that account, or as a new player. Whatever fails on the way, nobody loses theirs.
namespace social::SlotsLogIn {

// No reward when nothing came of it. One at a time: a second one is refused.
engine::Task<app::LoginReward> Login(app::SocialNetworkNames network);
engine::Task<> LogOut(app::SocialNetworkNames network);

}  // namespace social::SlotsLogIn
