#pragma once

#include "engine/Component.h"

namespace framework {

// A component whose look is refreshed from the game's state. Refreshes that can wait run together at the
// start of the next frame, those with the lowest order first.
class StateUpdater : public engine::Component {
 public:
  void UpdateState(bool priorityCall = false);

  void OnStart() override {
    if (applyOnStart) UpdateState(true);
  }

  bool applyOnStart = false;
  int order = 0;
  DESCRIBE(StateUpdater, (Component), applyOnStart, order)

 protected:
  virtual void OnUpdateState() = 0;

 private:
  struct Queue;
};

}  // namespace framework
