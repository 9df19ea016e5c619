#pragma once

#include "app/slot/ISlotMachine.h"
#include "engine/Component.h"

namespace slot_machine {

// Switches a slot's screen between its loading cover, its reels and a bonus game in their place.
class AbstractGameStateSwitcher : public engine::Component {
 public:
  using State = app::StateSwitcherState;

  State CurrentState() const { return _currentState; }
  virtual void ExitLoadingState() = 0;
  virtual void Switch(bool bonusGame) = 0;
  // An action that lifts the loading cover: keepLoadingVisibleTime after the slot was opened, and a while
  // later.
  virtual std::shared_ptr<app::IAction> HideLoading(float additionalWaitTime) = 0;

  float keepLoadingVisibleTime = 2;
  bool state = false;  // true asks for the bonus game; anybody may set the state
  DESCRIBE(AbstractGameStateSwitcher, (Component), keepLoadingVisibleTime, state)

 protected:
  State _currentState = State::Loading;
};

}  // namespace slot_machine
