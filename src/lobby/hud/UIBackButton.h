#pragma once

#include "MainUI.h"
#include "lobby/loading/SceneLoader.h"

namespace lobby {

// The way back to the lobby, which the scene loader on its object knows.
class UIBackButton : public engine::Component {
 public:
  engine::Ref<MainUI> ui;

  void TryGoToLobby();
  DESCRIBE(UIBackButton, (Component), ui, TryGoToLobby)
};

}  // namespace lobby
