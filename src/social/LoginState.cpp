/*
 * Keeps one preference key for each network, whose mere presence means "started", and saves after
 * each change so that the mark outlasts a sudden end of the game.
 */
#include "LoginState.h"

#include "engine/platform/Preferences.h"

namespace social {

using app::SocialNetworkNames;
using engine::Preferences;

static std::string KeyOf(SocialNetworkNames network) { return "LoginStateStarted." + ToStringName(network); }

void LoginState::MarkAsStarted(SocialNetworkNames network) {
  Preferences::SetText(KeyOf(network), "Started");
  Preferences::Save();
}
void LoginState::MarkAsFinished(SocialNetworkNames network) {
  Preferences::Delete(KeyOf(network));
  Preferences::Save();
}
bool LoginState::IsStarted(SocialNetworkNames network) { return Preferences::Has(KeyOf(network)); }

}  // namespace social
