#include "ClassicSlotMultiplierParser.h"

namespace themes::classic {

REGISTER(ClassicSlotMultiplierParser)

// 0 when nothing is said of it.
static int GetMultiplier(const app::SpinInfo& info) {
  constexpr auto field = "classic.multiplier";
  return app::ExtraContainerExtension::ContainsField(info.spin.get(), field) ? info.spin->extra.GetInt(field)
                                                                             : 0;
}

// The action plays until the multiplier is told to land, and holds back what is queued after it.
bool ClassicSlotMultiplierParser::OnSpinStart(const app::SpinInfo& info,
                                              app::IExtraSpinActionsContext& context) {
  if (info.parameters->IsReSpin()) return false;
  _turning = spinAnimation->CreateAnimation();
  context.AppendAction(_turning);
  return true;
}

bool ClassicSlotMultiplierParser::TryParse(const app::SpinInfo& info,
                                           app::IExtraSpinActionsContext& context) {
  reel->SetSpinResult(GetMultiplier(info));
  return ClassicSpinPlugin::TryParse(info, context);
}

void ClassicSlotMultiplierParser::Rest(bool) {
  if (_turning) std::exchange(_turning, nullptr)->Stop();
}

void ClassicSlotMultiplierParser::ApplyState(const app::SpinInfo& info) {
  if (const int multiplier = GetMultiplier(info)) reel->SetupState(multiplier);
}

}  // namespace themes::classic
