#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace slot_machine {

// Loads the rules of a slot anew after each series of free spins, for slots whose rules change with it.
class ExtraSpinActionUpdateConfiguration : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  DESCRIBE(ExtraSpinActionUpdateConfiguration, (ExtraSpinActionsParserAbstract))
};

}  // namespace slot_machine
