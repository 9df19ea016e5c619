#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace themes::classic {

// What goes along with the reels: it begins with each spin and comes to rest with it, also when the spin has
// failed.
class ClassicSpinPlugin : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnSpinEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  void OnEnable() override;
  void OnDisable() override { _spinFailed = {}; }
  DESCRIBE(ClassicSpinPlugin, (ExtraSpinActionsParserAbstract))

 protected:
  virtual void Rest(bool hasWon) = 0;
  static bool IsPaid(const app::SpinInfo& info) {
    return !info.parameters->IsFreeSpin() && !info.parameters->IsReSpin();
  }

 private:
  bool _hasWon = false;
  engine::Connection _spinFailed;
};

}  // namespace themes::classic
