#pragma once

#include "app/slot/ISlotMachineSpinParameters.h"
#include "engine/Component.h"

namespace slot_machine {

// A part of a theme that shows how far a chain of respins has come. ReSpinActionMakeSpinBase tells it of the
// first moment, ExtraSpinActionsSendReSpinEvents of the others.
class ReSpinInfo : public engine::Component {
 public:
  virtual void OnRespin(const app::ISlotMachineSpinParameters& parameters) = 0;  // one starts
  virtual void OnEndRespin() = 0;
  virtual void OnEndAllRespins() = 0;
  virtual void OnBeforePlayLinesAnimation() = 0;
  DESCRIBE(ReSpinInfo, (Component))
};

}  // namespace slot_machine
