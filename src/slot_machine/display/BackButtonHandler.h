#pragma once

#include <functional>

#include "engine/Component.h"
#include "engine/Event.h"

namespace slot_machine {

// What the back key does where nothing else wants it: it skips a celebration, does nothing during a bonus
// game, goes from a slot to the lobby, and offers to quit from there. Whatever opens over the screen
// subscribes to Touches::OnBack and is asked before. Who presses twice means one step, whatever the first
// press has closed.
class BackButtonHandler : public engine::Component {
 public:
  // Presses the lobby button of the scene; false when there is none.
  static bool TryGoToLobby();
  static void GoToLobbyOrQuit();
  static void OpenQuitWindow();
  // Does something else in place of going to the lobby, until it is given nothing.
  static void OverrideGoToLobby(std::function<void()> goToLobby);

  void OnEnable() override;
  void OnDisable() override { _backKey.Drop(); }
  DESCRIBE(BackButtonHandler, (Component))

 private:
  bool OnBack();

  engine::Connection _backKey;
  double _enabledAt = 0;
};

}  // namespace slot_machine
