/*
 * Fills a row of lanterns with the multipliers of a week that starts over after its seventh day.
 * DailyBonusView works out the day and mode of each lantern; the lantern then sets its text at
 * once or lets the coroutine Change do it, and a newer change stops the one before.
 */
#include "DailyBonusView.h"

#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"

namespace events::wheel_of_fortune {

using namespace engine;
using Mode = DailyBonusDayView::ModeEnum;

REGISTER(DailyBonusDayView)
REGISTER(DailyBonusView)

static std::string TextOf(float mult) { return "x" + ui::Decimal(mult); }

// The window asks anew as it opens: an answer that tells the same doesn't end what still moves.
void DailyBonusDayView::Show(float mult, ModeEnum mode) {
  const Mode before = std::exchange(_mode, mode);
  // _mult is the target from the start of a change, so a repeated call is recognised while the old
  // text is still seen.
  if (_animation.IsRunning() && mode == before && mult == _mult) return;
  backAnimator->Play(std::string(NameOf(mode)));
  if (before == Mode::TodayFree && mode == Mode::Today) return AnimateMultipl(mult, 0);
  _animation.Stop();
  _mult = mult;
  multLabel->SetText(TextOf(mult));
}

void DailyBonusDayView::AnimateMultipl(float mult, double delay) {
  _mult = mult;
  _animation.Stop();
  _animation = Run(Change(mult, delay));
}
Task<> DailyBonusDayView::Change(float mult, double delay) {
  co_await Seconds(delay);
  textAnimator->Play("Change");
  co_await Seconds(textOuteAnimLength);
  multLabel->SetText(TextOf(mult));
}

void DailyBonusView::ShowData(const app::IWOFConfiguration& config, bool isNew) {
  constexpr int inRow = 7, middle = 3;
  if (config.coefficients.size() != inRow)
    framework::Log::Error("Wrong days count: {0}", config.coefficients.size());
  // The remainder of a negative number is negative, hence the second one: day 1 and count -3 give
  // -2, then 5.
  const auto dayAfter = [](int day, int count) { return ((day + count) % inRow + inRow) % inRow; };
  const auto multiplierOf = [&](int day) {
    return size_t(day) < config.coefficients.size() ? config.coefficients[size_t(day)] : 1;
  };
  // Once the free spin is taken, the server tells of tomorrow.
  const int today = dayAfter(config.day, config.isAvailable ? 0 : -1);
  // Each lantern first shows the day before its own, then changes in turn: at 0.12 seconds apart,
  // the seventh starts after 0.72.
  const bool movesOn = isNew && config.isAvailable;
  for (int i = 0; i < int(days.size()); ++i) {
    const int day = dayAfter(today, i - middle);
    const Mode mode = i < middle           ? Mode::Yesterday
                      : i > middle         ? Mode::Tomorrow
                      : config.isAvailable ? Mode::TodayFree
                                           : Mode::Today;
    // A spin already taken counts with the multiplier in force, not the table's.
    const float mult = mode == Mode::Today ? config.multiplier : multiplierOf(day);
    days[size_t(i)]->Show(movesOn ? multiplierOf(dayAfter(day, -1)) : mult, mode);
    if (movesOn) days[size_t(i)]->AnimateMultipl(mult, double(multiplyerAnimationDelay) * i);
  }
  const float now = config.isAvailable ? multiplierOf(today) : config.multiplier;
  daysLabel->SetText(ui::TextWith("wof_days", {{"today", ui::Decimal(now)},
                                               {"tomorrow", ui::Decimal(multiplierOf(dayAfter(today, 1)))}}));
}

}  // namespace events::wheel_of_fortune
