#pragma once

#include "app/accounts/SocialNetworkArgs.h"
#include "engine/Ref.h"

namespace app {

// Settings: which social network the game offers first.
class SNManager : public engine::Object {
 public:
  static const SNManager& Current();

  SocialNetworkNames DetectCurrentNetwork() const;

  bool autoSelect = true;  // by the player's language
  SocialNetworkNames socialNetwork = SocialNetworkNames::FB;
  DESCRIBE(SNManager, (), autoSelect, socialNetwork)
};

}  // namespace app
