#pragma once

#include "app/accounts/SocialNetworkArgs.h"

// Remembers over the runs that a log-in or log-out has begun. Where the game ends in the middle of one, the
// next run sees that the network and the server may differ on whether the player is in, and logs them out.
namespace social::LoginState {

void MarkAsStarted(app::SocialNetworkNames network);
void MarkAsFinished(app::SocialNetworkNames network);
bool IsStarted(app::SocialNetworkNames network);

}  // namespace social::LoginState
