/*
 * Shows the multiplier ladder and the total that applies to the current fall. ApplyConfig must
 * supply one value per step before Select can index them; after that the spin callbacks choose the
 * step, at once for a new spin and through the action queue otherwise. The total is the step's
 * value times the mask's multiplier, plus what IncrementMultiplier has added since link 0.
 */
#include "IndianaMultiplierCounter.h"

#include <algorithm>

#include "IndianaFreeSpinWildIcon.h"
#include "app/slot/Actions.h"
#include "framework/log/Log.h"

namespace themes::indiana {

REGISTER(IndianaMultiplierCounter)

void IndianaMultiplierCounter::ApplyConfig(const app::SpinInfo& info) {
  constexpr auto field = "multipliers";
  if (app::ExtraContainerExtension::ContainsField(info.spin.get(), field))
    _multipliersValues = info.spin->extra.GetIntArray(field);
  // Select reads both lists with one index, so their sizes must agree. On a mismatch every step
  // falls back to 1.
  if (_multipliersValues.size() != steps.size()) {
    framework::Log::Error("Numbers views and multipliersValues in indiana mismatch");
    _multipliersValues.assign(steps.size(), 1);
  }
  Select(0);
}

// Links count from 0; beyond the last step nothing grows.
void IndianaMultiplierCounter::Select(int link) {
  // Link 0 begins a new cascade and drops the additions; later links carry them along.
  if (link == 0) _added = 0;
  // With five steps, link 7 gives min(7, 4) = 4, the last step.
  const size_t step = std::min(size_t(link), steps.size() - 1);
  for (size_t i = 0; i < steps.size(); ++i) {
    steps[i].number->SetText("x" +
                             std::to_string(_multipliersValues[i] * IndianaFreeSpinWildIcon::Multiplier()));
    steps[i].hilite->SetActive(i == step);
  }
  // A step of 3 under a mask of 3 gives 9; with 2 added the total reads "x11".
  _value = int64_t(_multipliersValues[step]) * IndianaFreeSpinWildIcon::Multiplier();
  ShowTotal();
}

void IndianaMultiplierCounter::ShowTotal() { total->SetValue("x" + std::to_string(_value + _added)); }

void IndianaMultiplierCounter::IncrementMultiplier(int64_t add) {
  _added += add;
  ShowTotal();
}

// When all that was queued before has been seen.
bool IndianaMultiplierCounter::SelectLater(int link, app::IExtraSpinActionsContext& context) {
  context.AppendAction(
      std::make_shared<app::AnonymousAction>(engine::IfAlive(this, [this, link] { Select(link); })));
  return true;
}

bool IndianaMultiplierCounter::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // A respin continues the cascade, so it must not send the ladder back to its first step.
  if (!info.parameters->IsReSpin()) Select(0);
  return false;
}

bool IndianaMultiplierCounter::OnStartRespin(const app::SpinInfo& info,
                                             app::IExtraSpinActionsContext& context) {
  // Link 0 is the fall of the spin itself, so respin number 0 selects link 1.
  return SelectLater(app::SlotMachineSpinParametersExtension::GetRespinNumber(*info.parameters) + 1, context);
}

bool IndianaMultiplierCounter::OnEndAllRespins(const app::SpinInfo&, app::IExtraSpinActionsContext& context) {
  return SelectLater(0, context);
}

bool IndianaMultiplierCounter::OnFreeSpinsEnd(const app::SpinInfo&, app::IExtraSpinActionsContext& context) {
  return SelectLater(0, context);
}

}  // namespace themes::indiana
