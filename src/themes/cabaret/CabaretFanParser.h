#pragma once

#include "CabaretFanSelectController.h"
#include "CabaretFrameController.h"

namespace themes::cabaret {

// The peacock opens her fan when a reply asks "cabaret.fan", also when the slot opens with it.
class CabaretFanParser : public app::ExtraSpinActionsParserAbstract, public app::IExtraActionChoose {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  void Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
              std::shared_ptr<const app::SlotState> slotState) override;

  engine::Ref<CabaretFanSelectController> cabaretFanSelectController;
  engine::Ref<CabaretFrameController> cabaretFrameController;
  float bigIoncAnimLength = 1;  // seconds
  DESCRIBE(CabaretFanParser, (ExtraSpinActionsParserAbstract), cabaretFanSelectController,
           cabaretFrameController, bigIoncAnimLength)

 private:
  engine::Task<> Perform(engine::Ref<app::ISlotMachine> machine, std::vector<app::ItemLocation> peacocks);
};

}  // namespace themes::cabaret
