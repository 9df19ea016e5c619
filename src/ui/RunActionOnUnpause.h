#pragma once

#include <functional>

#include "engine/Component.h"

namespace ui {

// Waits for players who have left the game for another app, such as the store. It acts once.
class RunActionOnUnpause : public engine::Component {
 public:
  static void Run(std::function<void()> onUnpause);  // when they come back

  void OnPause(bool paused) override;
  DESCRIBE(RunActionOnUnpause, (Component))

 private:
  std::function<void()> _onUnpauseAction;
};

}  // namespace ui
