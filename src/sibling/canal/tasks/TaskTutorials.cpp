/*
 * Defines the hints that lead a player to the tasks and through their window. Each is a static
 * object that pairs a condition, read from the player, tasks and slots at the time it is asked,
 * with a coroutine that points at a button, lights it or has it tapped. Two remind an idle player,
 * one goes with a finished task, and two follow a missing gold key from the tasks button to the
 * button inside the window.
 */
#include <algorithm>

#include "DwTasksWindow.h"
#include "app/player/User.h"
#include "lobby/tutorial/Tutor.h"
#include "lobby/tutorial/Tutorial.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/collections/GoldKeyUtils.h"
#include "sibling/canal/map/FirstSteps.h"

namespace sibling::canal {

using engine::Task;
using lobby::AddTutorial;
using lobby::Tutor;

static constexpr auto tasksButton = "tasksOpenButton";

// --- Who doesn't know what to do is reminded of the tasks

static bool IsIdle() {
  constexpr double patience = 5;
  // At least one task has to be unfinished. With no tasks at all, all_of is true and nobody is
  // reminded.
  return Tutor::IdleTime() >= patience && FirstSteps::IsRoomForMore() &&
         !std::ranges::all_of(DwTasks::Current().All(), &DwTask::isCompleted) && Tutor::CanTap(tasksButton);
}
static bool IsBeginner() {
  constexpr int lastLevel = 9;
  const auto* const player = app::User::UserData();
  // Level 9 still gets the arrow and level 10 the glow. While there is no user data this is false,
  // which leaves the glow's condition to decide.
  return player && player->level <= lastLevel;
}

static Task<> PointToTasks() { return Tutor::Point(tasksButton); }
static const AddTutorial arrow{{.name = "activeTasksArrow",
                                .canStart = [] { return IsBeginner() && IsIdle(); },
                                .play = PointToTasks,
                                .completes = {},
                                .recurs = true}};

static Task<> LightTasks() { return Tutor::Point(tasksButton, Tutor::Sign::Glow); }
static const AddTutorial glow{{.name = "activeTasks",
                               .canStart = [] { return !IsBeginner() && IsIdle(); },
                               .play = LightTasks,
                               .completes = {},
                               .recurs = true}};

// --- A task is done

static Task<> ShowAward() { return Tutor::Tap("taskCompleted.button"); }
// The button is looked for only while the tasks window is open. Unlike the reminders, this one
// leaves completes and recurs at their defaults.
static const AddTutorial taskComplete{
    {.name = "taskComplete",
     .canStart = [] { return Tutor::IsOpen(DwTasksWindow::type) && Tutor::CanTap("taskCompleted.button"); },
     .play = ShowAward}};

// --- Nothing but a gold key is missing for the next slot. The way to it leads through the tasks.

static bool LacksGoldKey() {
  const auto* const player = app::User::UserData();
  // Running is asked before Now, and the next slot may be null, which ends the check below.
  const DwSlot* const next = DwSlots::Current().Running() ? DwSlots::Current().Now().Next() : nullptr;
  // For a slot that wants 1 gold and 2 silver keys, a player with 0 and 2 fits, but one with 0 and
  // 1 doesn't.
  return player && next && player->keysGold < next->keysGold && player->keysSilver >= next->keysSilver;
}
// It waits neither for idleness nor for a certain level, in contrast to the arrow and the glow on
// the same button.
static const AddTutorial goldKeyInLobby{
    {.name = "GldKeyInLobby",
     .canStart = [] { return FirstSteps::IsRoomForMore() && LacksGoldKey() && Tutor::CanTap(tasksButton); },
     .play = PointToTasks,
     .completes = {},
     .recurs = true}};

static constexpr auto findKey = "goldkey.findkey";

static Task<> PointToKey() { return Tutor::Point(findKey, Tutor::Sign::Glow); }
static const AddTutorial goldKeyInTasks{{.name = "GoldKeyInTasksWindow",
                                         .canStart =
                                             [] {
                                               // The window is checked first, since the button to
                                               // be lit belongs to the help shown there.
                                               return Tutor::IsOpen(DwTasksWindow::type) &&
                                                      GoldKeyUtils::GoldKeyCondition() &&
                                                      Tutor::CanTap(findKey);
                                             },
                                         .play = PointToKey,
                                         .completes = {}}};

}  // namespace sibling::canal
