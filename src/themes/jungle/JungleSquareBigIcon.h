#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace themes::jungle {

// Where one animal fills three reels, it is seen once as a large picture over them, before its lines win:
// "jungle.square".
class JungleSquareBigIcon : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  DESCRIBE(JungleSquareBigIcon, (ExtraSpinActionsParserAbstract))

 private:
  engine::Task<> Show(engine::Ref<app::ISlotMachine> machine, app::ItemLocation middle, int iconId);
};

}  // namespace themes::jungle
