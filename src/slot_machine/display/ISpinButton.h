#pragma once

#include "engine/Ref.h"

namespace slot_machine {

// The button that starts and stops the machine, as bonus games see it.
class ISpinButton {
 public:
  virtual ~ISpinButton() = default;
  virtual void CallStop() = 0;  // also turns auto-spin off

  // On the object tagged "SpinButtonController"; there may be none.
  static engine::Ref<ISpinButton> FindSpinButtonInScene();
};

}  // namespace slot_machine
