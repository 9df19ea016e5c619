#pragma once

#include "NetworkServiceSettings.h"
#include "engine/Component.h"

namespace framework {

// Connects the game to its server when its scene begins. The game itself does so with its services.
class NetworkServiceInit : public engine::Component {
 public:
  engine::Ref<NetworkServiceSettings> settings;
  void OnCreate() override;
  DESCRIBE(NetworkServiceInit, (Component), settings)
};

}  // namespace framework
