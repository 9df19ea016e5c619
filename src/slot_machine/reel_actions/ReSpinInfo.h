#pragma once

#include "app/slot/ISlotMachineSpinParameters.h"
#include "engine/Component.h"

namespace slot_machine {

// Follows a chain of respins: a part of a theme that shows how far it has come. ReSpinActionMakeSpinBase tells
// of the first moment, ExtraSpinActionsSendReSpinEvents of the others.
class ReSpinInfo : public engine::Component {
 public:
  virtual void OnRespin(const app::ISlotMachineSpinParameters& parameters) = 0;  // one starts
  virtual void OnEndRespin() = 0;
  virtual void OnEndAllRespins() = 0;
  virtual void OnBeforePlayLinesAnimation() = 0;
  DESCRIBE(ReSpinInfo, (Component))
};

}  // namespace slot_machine
