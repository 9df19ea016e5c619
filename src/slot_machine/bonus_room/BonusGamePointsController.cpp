/*
 * Keeps the numbers of a bonus game and shows them on labels that may be missing. Every change
 * ends in CountWin, which works out the win again from all the parts, so the order of the changes
 * doesn't matter to the result.
 */
#include "BonusGamePointsController.h"

#include <algorithm>

#include "ui/texts/Number.h"

namespace slot_machine {

REGISTER(BonusGamePointsController)

static void ShowNumber(const engine::Ref<engine::ITextView>& label, int64_t number) {
  if (label) label->SetText(ui::Number(number));
}

void BonusGamePointsController::Setup(int64_t newBet) {
  _bet = newBet;
  // The multiplier starts at 0 but counts as 1, so adding 2 gives 2, and adding 2 more gives 4.
  _points = _multiplier = _coins = 0;
  ShowNumber(bet, _bet);
  ShowNumber(points, 0);
  ShowNumber(multiplier, 1);
  CountWin(0);
}

void BonusGamePointsController::SetPoints(int64_t newPoints) {
  _points = newPoints;
  ShowNumber(points, _points);
  CountWin(0.5);
}

void BonusGamePointsController::SetMultipliyer(int64_t more) {
  _multiplier += more;
  ShowNumber(multiplier, std::max<int64_t>(_multiplier, 1));
  CountWin(0.5);
}

void BonusGamePointsController::AddReward(int64_t coins) {
  _coins += coins;
  CountWin(0.5);
}

void BonusGamePointsController::CountWin(double seconds) {
  // With 5 points, multiplier 4, bet 100 and 50 extra coins this is 5 * 4 * 100 + 50 = 2050. The
  // extra coins are not multiplied.
  const int64_t target = _points * std::max<int64_t>(_multiplier, 1) * _bet + _coins;
  const auto show = [this](int64_t now) { ShowNumber(win, _shownWin = now); };
  // Two counts at once would both write to the label. The new one goes on from the number shown
  // last.
  _counting.Kill();
  if (seconds <= 0) return show(target);
  _counting = engine::Tween::Value<int64_t>(
      *this, [this] { return _shownWin; }, show, target, seconds);
}

engine::Vector3 BonusGamePointsController::PlaceOf(const engine::Ref<engine::ITextView>& label) const {
  // The label is known only by its interface, so its object is reached through the component;
  // without a label the panel's own place serves.
  const auto* shown = dynamic_cast<const Component*>(label.Get());
  return (shown ? shown->Owner() : Owner()).transform.WorldPosition();
}

}  // namespace slot_machine
