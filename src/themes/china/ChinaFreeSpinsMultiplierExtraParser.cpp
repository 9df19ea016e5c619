/*
 * Keeps the multiplier plate in step with the spins. A multiplier in the answer is shown through a
 * queued action, so it appears in its turn among the spin's other actions, while a restored state
 * is shown at once. Plate and label change together in Show, where 3 gives "x3" and 0 an empty,
 * hidden plate.
 */
#include "ChinaFreeSpinsMultiplierExtraParser.h"

#include "app/slot/Actions.h"
#include "engine/SceneObject.h"

namespace themes::china {

REGISTER(ChinaFreeSpinsMultiplierExtraParser)

// 0 when nothing is said of it.
static int GetMultiplier(const app::SpinInfo& info) {
  constexpr auto field = "freeSpin.multiplier";
  return app::ExtraContainerExtension::ContainsField(info.spin.get(), field) ? info.spin->extra.GetInt(field)
                                                                             : 0;
}

void ChinaFreeSpinsMultiplierExtraParser::Show(int multiplier) const {
  multiplierLabel->SetText(multiplier > 0 ? "x" + std::to_string(multiplier) : "");
  multiplayerObject->SetActive(multiplier > 0);
}

bool ChinaFreeSpinsMultiplierExtraParser::AppendShow(int multiplier, app::IExtraSpinActionsContext& context) {
  context.AppendAction(std::make_shared<app::AnonymousAction>(
      engine::IfAlive(this, [this, multiplier] { Show(multiplier); })));
  return true;
}

bool ChinaFreeSpinsMultiplierExtraParser::TryParse(const app::SpinInfo& info,
                                                   app::IExtraSpinActionsContext& context) {
  // Zero fails this condition, so an answer without a multiplier hides the plate right away and
  // adds no action.
  if (const int multiplier = GetMultiplier(info)) return AppendShow(multiplier, context);
  Show(0);
  return false;
}

bool ChinaFreeSpinsMultiplierExtraParser::OnFreeSpinsStart(const app::SpinInfo&,
                                                           app::IExtraSpinActionsContext& context) {
  // A plate already in sight keeps its number; otherwise free spins begin with "x1". The append
  // runs only in the second case, and the result tells whether an action was added.
  return !multiplayerObject->IsActive() && AppendShow(1, context);
}

bool ChinaFreeSpinsMultiplierExtraParser::OnFreeSpinsEnd(const app::SpinInfo&,
                                                         app::IExtraSpinActionsContext& context) {
  return AppendShow(0, context);
}

void ChinaFreeSpinsMultiplierExtraParser::ApplyState(const app::SpinInfo& info) { Show(GetMultiplier(info)); }

}  // namespace themes::china
