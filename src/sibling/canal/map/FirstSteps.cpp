#include "FirstSteps.h"

#include "app/player/User.h"
#include "engine/World.h"
#include "framework/analytics/TrackGameEvent.h"
#include "lobby/LobbyPromoController.h"
#include "lobby/tutorial/Tutor.h"
#include "lobby/tutorial/Tutorial.h"
#include "sibling/canal/tasks/DwTasks.h"

// The keeper leads newcomers from the park to their first spin. Who doesn't come so far begins anew the next
// time: only the spin completes all of it, with the tutorial of the waybill on the way.

namespace sibling::canal {

using engine::Task;
using lobby::AddTutorial;
using lobby::Tutor;
using lobby::Tutorial;

// A new find, and the coins of a task that is done, come before any hint.
bool FirstSteps::IsRoomForMore() {
  if (!Tutor::IsIn("ParkScene") || !Tutor::IsQuiet() || !Tutor::IsCompleted("SpinBbtnTutor")) return false;
  const auto promos = engine::World::Current().scenes.Active().Find<lobby::LobbyPromoController>();
  return promos && !promos->IsShowingFirst();
}

static constexpr auto firstZone = "zone.Indians", spin = "SpinButtonController";

// Nobody else speaks before the first spin.
static Task<> ShowFirstZone() {
  DwTasks::Current().MarkAllAsNotNew();
  co_await Tutor::Enter("tutorial/guide");
  co_await Tutor::Say("ET_TUT_ZONE_OPEN_PH1");
  co_await Tutor::Say("ET_TUT_ZONE_OPEN_PH2");
  co_await Tutor::Tap(firstZone, "first_steps_play");
}
static const AddTutorial zoneOpen{{.name = "ZoneOpen",
                                   .priority = Tutorial::first,
                                   .canStart =
                                       [] {
                                         return !app::User::HasSpun() && Tutor::IsIn("ParkScene") &&
                                                Tutor::IsQuiet() && Tutor::CanTap(firstZone);
                                       },
                                   .play = ShowFirstZone,
                                   .completes = {}}};

// Who has been given coins first has found the button by their light. It completes the first steps wherever
// they are by then: one long series may be all that they see of the slot.
static bool CanShowSpin() {
  return app::User::HasSpun() || (Tutor::IsIn("Indians") && Tutor::IsQuiet() && Tutor::CanTap(spin));
}
static Task<> ShowSpin() {
  if (!app::User::HasSpun()) co_await Tutor::Tap(spin, "ET_TUT_PRESS_SPIN");
  framework::TrackGameEvent::LogTutorialComplete();
}
static const AddTutorial spinButton{{.name = "SpinBbtnTutor",
                                     .priority = Tutorial::first,
                                     .canStart = CanShowSpin,
                                     .play = ShowSpin,
                                     .completes = {"ZoneOpen", "SpinBbtnTutor", "questStartWndTut"}}};

}  // namespace sibling::canal
