#pragma once

#include "app/accounts/ISocialNetworkManager.h"

namespace social {

// Settings: which social network the game offers first.
class SNManager : public engine::Object {
 public:
  static const SNManager& Current();

  app::SocialNetworkNames DetectCurrentNetwork() const;
  app::SocialNetworkChoice ChooseFor(const app::SocialNetworkArgs& player) const;

  bool autoSelect = true;  // by the player's language
  app::SocialNetworkNames socialNetwork = app::SocialNetworkNames::FB;
  DESCRIBE(SNManager, (), autoSelect, socialNetwork)
};

}  // namespace social
