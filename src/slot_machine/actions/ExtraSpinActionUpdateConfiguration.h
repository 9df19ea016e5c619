#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace slot_machine {

// For slots whose rules change with each series of free spins: asks for them again after one.
class ExtraSpinActionUpdateConfiguration : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  DESCRIBE(ExtraSpinActionUpdateConfiguration, (ExtraSpinActionsParserAbstract))
};

}  // namespace slot_machine
