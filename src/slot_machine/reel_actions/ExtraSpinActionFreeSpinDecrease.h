#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace slot_machine {

// Counts the free spins on the display down as soon as one starts, not only when its result is there.
class ExtraSpinActionFreeSpinDecrease : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) override;
  DESCRIBE(ExtraSpinActionFreeSpinDecrease, (ExtraSpinActionsParserAbstract))
};

}  // namespace slot_machine
