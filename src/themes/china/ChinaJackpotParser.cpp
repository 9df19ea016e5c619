/*
 * Runs the jackpot label from the last known value to the new one, after a win's celebration if
 * there is one.
 */
#include "ChinaJackpotParser.h"

#include "app/slot/Actions.h"
#include "ui/texts/TextRunnerExtension.h"

namespace themes::china {

REGISTER(ChinaJackpotParser)

static constexpr auto field = "bonus";

bool ChinaJackpotParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return false;
  const auto& extra = info.spin->extra;
  // The celebration may come back null and is then left out; the label still runs.
  if (const int64_t won = extra.GetInt64("winBonus"); won > 0)
    if (auto celebration = slotEmotionsController->ShowJackpotEmotion(won))
      context.AppendAction(std::move(celebration));
  context.AppendAction(std::make_shared<app::AnonymousAction>(
      engine::IfAlive(this, [this, jackpot = extra.GetInt64(field)] { RunTo(jackpot); })));
  return true;
}

void ChinaJackpotParser::ApplyState(const app::SpinInfo& info) {
  if (app::ExtraContainerExtension::ContainsField(info.spin.get(), field))
    RunTo(info.spin->extra.GetInt64(field));
}

void ChinaJackpotParser::RunTo(int64_t jackpot) {
  // The first value has nothing to run from and is set with duration 0. Later, 5000 to 6000 takes
  // one second.
  const int64_t from = _lastJackpot == 0 ? jackpot : _lastJackpot;
  ui::TextRunnerExtension::Animate(jackpotLabel, from, jackpot, nullptr, from == jackpot ? 0.f : 1.f);
  _lastJackpot = jackpot;
}

}  // namespace themes::china
