#include "HolidayEventsPresenter.h"
#include "lobby/tutorial/Tutor.h"
#include "lobby/tutorial/Tutorial.h"

namespace events::holiday {

using engine::Task;
using lobby::Tutor;

static constexpr auto reels = "holiday.reels", spins = "holiday.spins", die = "holiday.die";

static Task<> ExplainScene() {
  co_await Tutor::Explain(reels, "holiday_tutor_reels");
  co_await Tutor::Explain(spins, "holiday_tutor_spins");
  co_await Tutor::Explain(die, "holiday_tutor_die");
}
static const lobby::AddTutorial scene{
    {.name = "holidayScene",
     .canStart = [] { return TheEvent().Running() && Tutor::IsQuiet() && Tutor::CanTap(reels); },
     .play = ExplainScene}};

}  // namespace events::holiday
