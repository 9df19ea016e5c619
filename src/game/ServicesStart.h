#pragma once

#include <string>

#include "app/NetworkStateProvider.h"
#include "engine/Component.h"
#include "engine/TextMesh.h"

namespace game {

// Starts the game's services, and opens a scene once they are ready. When the server keeps the player
// waiting, they read why.
class ServicesStart : public engine::Component {
 public:
  std::string nextScene;
  engine::Ref<engine::TextMesh> trouble;
  void OnStart() override { Run(Start()); }
  DESCRIBE(ServicesStart, (Component), nextScene, trouble)

 private:
  engine::Task<> Start();
  engine::Task<> LosePatience();
  void ShowTrouble(app::InternetState state);

  engine::Connection _stateChanged;
};

}  // namespace game
