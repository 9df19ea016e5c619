#pragma once

#include "ReSpinInfo.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace slot_machine {

// Tells a ReSpinInfo how far a chain of respins has come, each time when the player sees it.
class ExtraSpinActionsSendReSpinEvents : public app::ExtraSpinActionsParserAbstract {
 public:
  using Info = app::SpinInfo;
  using Context = app::IExtraSpinActionsContext;

  bool TryParse(const Info&, Context&) override { return false; }
  bool OnEndRespin(const Info&, Context& context) override { return Send(&ReSpinInfo::OnEndRespin, context); }
  bool OnEndAllRespins(const Info&, Context& context) override {
    return Send(&ReSpinInfo::OnEndAllRespins, context);
  }
  bool OnBeforePlayLinesAnimation(const Info&, Context& context) override {
    return Send(&ReSpinInfo::OnBeforePlayLinesAnimation, context);
  }

  engine::Ref<ReSpinInfo> reSpinInfo;  // or none
  DESCRIBE(ExtraSpinActionsSendReSpinEvents, (ExtraSpinActionsParserAbstract), reSpinInfo)

 private:
  bool Send(void (ReSpinInfo::*event)(), Context& context) const;
};

}  // namespace slot_machine
