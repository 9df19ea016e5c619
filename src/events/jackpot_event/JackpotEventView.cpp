/*
 * Draws the bells and their amounts. JackpotEventRow asks the event for a slot's jackpots, makes a
 * view for each and scales the row by their number; JackpotEventView rolls its label to the new
 * amount and picks a sprite by tier and by whether the bet can win.
 */
#include "JackpotEventView.h"

#include <algorithm>

#include "ui/texts/Number.h"
#include "ui/texts/TextRunnerExtension.h"
#include "ui/widgets/Rows.h"

namespace events::jackpot_event {

REGISTER(JackpotEventView)
REGISTER(JackpotEventRow)

void JackpotEventView::UpdateData(const JackpotEventData& jackpot) {
  constexpr float rollSeconds = 0.25f;  // not all the time, for each step costs a new text
  // A last value of 0 means that nothing was shown yet, so the first amount appears at once. Later
  // ones roll, as from 1030 to 1033.
  const int64_t value = jackpot.Amount(), last = std::exchange(_lastValue, value);
  _type = jackpot.type;
  ShowBell();
  if (last == 0)
    jackpotLabel->SetValue(ui::Number(value));
  else
    ui::TextRunnerExtension::Animate(jackpotLabel, last, value, nullptr, rollSeconds);
}

void JackpotEventView::ShowBell() { bell->sprite = (_isEnabled ? bells : sleepingBells).at(size_t(_type)); }

void JackpotEventView::SetEnabled(bool isEnabled) {
  _isEnabled = isEnabled;
  ShowBell();
  animator->SetBool("Lit", isEnabled);
}
void JackpotEventView::Ring() { animator->SetTrigger("Ring"); }

bool JackpotEventRow::ShowJackpotsOf(const std::string& slot) {
  const auto jackpots = TheEvent().JackpotsOf(slot);
  // Kept in the same order as views, because Find uses a position here as an index there.
  _tiers.clear();
  for (const JackpotEventData* jackpot : jackpots) _tiers.push_back(jackpot->type);
  views = ui::ShowRows(
      Owner(), *model, jackpots,
      [](JackpotEventView& view, const JackpotEventData* jackpot) { view.UpdateData(*jackpot); });
  if (jackpots.empty()) return false;
  // Two jackpots take scales[1]; more than there are scales take 1. The return above keeps the
  // index from falling below 0.
  const float scale = jackpots.size() > scales.size() ? 1 : scales[jackpots.size() - 1];
  Owner().transform.SetScale({scale, scale, 1});
  return true;
}

// Gives null when the slot has no jackpot of that tier.
engine::Ref<JackpotEventView> JackpotEventRow::Find(Tier tier) const {
  const auto found = std::ranges::find(_tiers, tier);
  return found == _tiers.end() ? nullptr : views[size_t(found - _tiers.begin())];
}

}  // namespace events::jackpot_event
