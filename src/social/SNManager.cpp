/*
 * Finds the network settings among the world's assets and works out, from them or the locale and
 * from the player's recommended network, which network comes first and which are banned.
 */
#include "SNManager.h"

#include "engine/World.h"
#include "engine/content/Settings.h"
#include "framework/texts/Locale.h"
#include "framework/values/Errors.h"

namespace social {

using namespace app;

REGISTER_SETTINGS(SNManager)

const SNManager& SNManager::Current() {
  const auto settings = engine::World::Current().assets.Find<SNManager>("SNManager");
  if (!settings) throw framework::InvalidOperationError("SNManager is null");
  return *settings;
}

SocialNetworkNames SNManager::DetectCurrentNetwork() const {
  if (!autoSelect) return socialNetwork;
  return framework::Locale::CurrentLocale().locale == "ru" ? SocialNetworkNames::VK : SocialNetworkNames::FB;
}

// Each player is offered the networks of one part of the world.
SocialNetworkChoice SNManager::ChooseFor(const SocialNetworkArgs& player) const {
  using enum SocialNetworkNames;
  const auto recommended = player.recommendedNetwork;
  SocialNetworkChoice choice{player, DetectCurrentNetwork(), {OK, VK}};
  if (recommended == VK || recommended == OK) choice.bannedNetworks = {FB};
  // With OK recommended and FB in the settings, FB is banned and the default becomes VK. With VK
  // in the settings and no recommendation, OK and VK are banned and it becomes FB.
  if (choice.bannedNetworks.contains(choice.defaultNetwork))
    choice.defaultNetwork = choice.bannedNetworks.contains(FB) ? VK : FB;
  return choice;
}

}  // namespace social
