#pragma once

#include <string>

#include "engine/Component.h"

namespace game {

// Starts the game's services, and opens a scene once they are ready.
class ServicesStart : public engine::Component {
 public:
  std::string nextScene;
  std::string bundle;  // downloaded first when the scene is in one
  void OnStart() override { Run(Start()); }
  DESCRIBE(ServicesStart, (Component), nextScene, bundle)

 private:
  engine::Task<> Start();
};

}  // namespace game
