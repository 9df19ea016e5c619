#pragma once

#include <string>

// Links from outside that open the game, as in a mail. There may be a gift or an offer for it.
namespace app::DeepLinkReward {

// Looks for a link now, and whenever the player comes back to the game.
void Process();
void TestLink(const std::string& link);

}  // namespace app::DeepLinkReward

namespace app::LaunchURL {

// The link that opened the game last; empty without one.
std::string GetLaunchURL();

}  // namespace app::LaunchURL
