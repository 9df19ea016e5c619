/*
 * Registers a tutorial for the holiday scene that explains the reels, the spins and the die in
 * turn, each step waiting for the one before.
 */
#include "HolidayEventsMiniSlot.h"
#include "engine/World.h"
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

// Whoever has pulled the lever at once takes their prize first.
static bool IsSpinning() {
  const auto slot = engine::World::Current().scenes.Active().Find<HolidayEventsMiniSlotController>();
  return slot && slot->IsSpinning();
}

// The conditions are asked from left to right, so the scene is searched for its slot last, once
// the event runs and the reels can be tapped.
static const lobby::AddTutorial scene{
    {.name = "holidayScene",
     .canStart =
         [] { return TheEvent().Running() && Tutor::IsQuiet() && Tutor::CanTap(reels) && !IsSpinning(); },
     .play = ExplainScene}};

}  // namespace events::holiday
