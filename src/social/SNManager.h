#pragma once

#include "app/accounts/SocialNetworkArgs.h"
#include "engine/Ref.h"

namespace social {

// Settings: which social network the game offers first.
class SNManager : public engine::Object {
 public:
  static const SNManager& Current();

  app::SocialNetworkNames DetectCurrentNetwork() const;

  bool autoSelect = true;  // by the player's language
  app::SocialNetworkNames socialNetwork = app::SocialNetworkNames::FB;
  DESCRIBE(SNManager, (), autoSelect, socialNetwork)
};

}  // namespace social
