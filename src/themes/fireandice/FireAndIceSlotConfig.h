#pragma once

#include "slot_machine/actions/SlotConfigModifier.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace themes::fireandice {

// What plays: the half of fire, that of ice, or both.
enum class FireAndIceSlotState { Undefined, Middle, Fire, Ice };
DESCRIBE_ENUM(FireAndIceSlotState, Undefined, Middle, Fire, Ice)

// The server's words. Without one both halves play; an error for an unknown one.
FireAndIceSlotState ToClientSlotState(const std::string& text);
std::string ToServerSlotState(FireAndIceSlotState state);

// The slot's rules, which change with what plays: both halves have twice the lines, so a spin costs twice as
// much, and each has free spins with reels of its own.
struct FireAndIceSlotConfigWrapper : app::SlotConfiguration {
  explicit FireAndIceSlotConfigWrapper(const app::SlotConfiguration& rules);
  void PlayIn(FireAndIceSlotState state);

  // How many free spins the wheel of a half can bring.
  struct Range {
    int from = 0, to = 0;
    DESCRIBE(Range, (), from, to)
  };
  Range fire, ice;

 private:
  app::SlotPayLines _lines, _linesFreeSpin;  // of one half
  std::shared_ptr<app::SlotReels> _fireReels, _iceReels;
};

class FireAndIceSlotConfigModifier : public slot_machine::SlotConfigModifier {
 public:
  void ModifyConfig(app::SlotConfigurationResult& result) override;

  engine::Ref<slot_machine::SlotMachineDriver> slotMachine;
  DESCRIBE(FireAndIceSlotConfigModifier, (SlotConfigModifier), slotMachine)
};

}  // namespace themes::fireandice
