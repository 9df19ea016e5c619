/*
 * Declares a plug-in that holds plug-ins, so that a group fits wherever a single one is expected.
 * Its parser hooks share one signature, which lets a single private method serve them all.
 */
#pragma once

#include "Plugins.h"

namespace slot_machine {

// Stands among a machine's plug-ins for a group of them, whose actions play as one block.
class SpinActionsParserAggregator : public app::ExtraSpinActionsParserAbstract,
                                    public app::IExtraActionApplyState,
                                    public app::IExtraActionApplyConfigWithContext,
                                    public app::IExtraActionChoose {
 public:
  using Context = app::IExtraSpinActionsContext;
  using Info = app::SpinInfo;

  // True means that a block was appended to the context. The same holds for the hooks down to
  // OnFreeSpinsEnd.
  bool TryParse(const Info& info, Context& context) override;
  bool OnSpinStart(const Info& info, Context& context) override;
  bool OnBeforePlayLinesAnimation(const Info& info, Context& context) override;
  bool OnStartRespin(const Info& info, Context& context) override;
  bool OnEndRespin(const Info& info, Context& context) override;
  bool OnSpinEnd(const Info& info, Context& context) override;
  bool OnEndAllRespins(const Info& info, Context& context) override;
  bool OnFreeSpinsStart(const Info& info, Context& context) override;
  bool OnFreeSpinsEnd(const Info& info, Context& context) override;

  void ApplyState(const Info& info) override;
  // True if at least one handler has returned true.
  bool ApplyConfig(const Info& info, Context& context) override;
  void Choose(const Info& info, Context& context, std::shared_ptr<const app::SlotState> slotState) override;

  Plugins handlers;
  DESCRIBE(SpinActionsParserAggregator, (ExtraSpinActionsParserAbstract), handlers)

 private:
  using Hook = bool (ExtraSpinActionsParserAbstract::*)(const Info& info, Context& context);
  // Runs one hook on the handlers. A further hook of this signature needs only an override that
  // passes its member pointer.
  bool Forward(Hook hook, const Info& info, Context& context) const;
};

}  // namespace slot_machine
