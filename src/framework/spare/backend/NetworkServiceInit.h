#pragma once

#include <string>

#include "engine/Component.h"

namespace framework {

// Connects the game to its server when its scene begins. The game itself does so with its services.
class NetworkServiceInit : public engine::Component {
 public:
  const std::string& ServerUrl() const;  // another one for testers
  void OnCreate() override;

 private:
  std::string _debugServerUrl;
  std::string _releaseServerUrl;

 public:
  DESCRIBE(NetworkServiceInit, (Component), _debugServerUrl, _releaseServerUrl)
};

}  // namespace framework
