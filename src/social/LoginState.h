#pragma once

#include "app/accounts/SocialNetworkArgs.h"

// Remembers over the runs that a log-in has begun. Where the game ends in the middle of one, the next run
// sees that nobody has decided yet what this network's account means for the player.
namespace social::LoginState {

void MarkAsStarted(app::SocialNetworkNames network);
void MarkAsFinished(app::SocialNetworkNames network);
bool IsStarted(app::SocialNetworkNames network);

}  // namespace social::LoginState
