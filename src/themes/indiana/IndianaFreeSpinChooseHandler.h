#pragma once

#include "IndianaFreeSpinChoose.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace themes::indiana {

// Celebrates free spins, lets the player choose a mask for them, and keeps it in sight until they end:
// "indiana.freeSpin".
class IndianaFreeSpinChooseHandler : public app::ExtraSpinActionsParserAbstract,
                                     public app::IExtraActionChoose,
                                     public app::IExtraActionApplyState {
 public:
  void Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
              std::shared_ptr<const app::SlotState> slotState) override;
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;

  engine::Ref<IndianaFreeSpinChoose> indianaFreeSpinChoose;
  float animationLength = 1.2f;  // seconds for which the chosen mask is shown at least
  DESCRIBE(IndianaFreeSpinChooseHandler, (ExtraSpinActionsParserAbstract), indianaFreeSpinChoose,
           animationLength)

 private:
  engine::Task<> Offer(app::SpinInfo info, std::vector<IndianaFreeSpinOption> options);

  std::weak_ptr<const app::IExtraContainer> _offered;  // the choices that were shown last
};

}  // namespace themes::indiana
