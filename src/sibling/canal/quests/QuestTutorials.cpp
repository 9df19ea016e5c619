/*
 * Registers the hints around a quest: two on the start window, for the play button and the
 * booster, and two on the completion window, for what a booster brought and for playing again.
 * Each is a static AddTutorial that pairs a canStart test with the steps to play. Their names link
 * them: the booster hint waits until the play hint is completed, and the hint about a booster's
 * finds completes the booster hint as well. The tests read the present state of windows, tasks and
 * boosters and change nothing.
 */
#include <algorithm>

#include "DwBoosters.h"
#include "DwQuestCompleteWindow.h"
#include "DwQuestStartWindow.h"
#include "app/player/User.h"
#include "engine/World.h"
#include "lobby/tutorial/Tutor.h"
#include "lobby/tutorial/Tutorial.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/collections/DwCollections.h"
#include "sibling/canal/tasks/DwTasks.h"
#include "slot_machine/machine/PlayedSlot.h"

namespace sibling::canal {

using engine::Task;
using lobby::AddTutorial;
using lobby::Tutor;

// --- Before a quest

static constexpr auto play = "questStart.playButton", magnet = "questStart.booster";

// The first find is for somebody whom the player hasn't heard asking for it.
static Task<> ShowPlay() {
  const auto& tasks = DwTasks::Current().All();
  // The tasks are sorted by id, so this is the one of its kind with the lowest number.
  const auto task = std::ranges::find(tasks, DwTaskType::FirstCollectionItem, &DwTask::taskType);
  const DwCollectionItem* const item =
      task == tasks.end() ? nullptr : DwCollections::Current().FindItem(task->goal);
  const DwCharacter* const character = item ? DwCharacters::Current().Find(task->characterId) : nullptr;
  // If the task, its find or its character is missing, there are no names to fill in, and the
  // plain hint is shown.
  if (!character) return Tutor::Tap(play, "ET_TUT_QUEST_START_HINT");
  return Tutor::Tap(play, "quest_tutor_wanted", {{"name", character->name}, {"item", item->name}},
                    "questStart.find");
}
static const AddTutorial questStart{
    {.name = "questStartWndTut",
     .canStart = [] { return Tutor::IsOpen(DwQuestStartWindow::type) && Tutor::CanTap(play); },
     .play = ShowPlay,
     .completes = {}}};  // the first spin does

static bool HasMagnet() {
  const DwBoosters& boosters = DwBoosters::Current();
  const auto* const player = app::User::UserData();
  // Running is tested before Now is read. The level is inclusive: with availableFromLevel 5 a
  // player at level 5 passes, as long as one booster is left.
  return player && boosters.Running() && player->level >= boosters.Now().availableFromLevel &&
         boosters.Now().boostersInfo.availableBusters > 0;
}
// Two steps in a row: the hint for the play button comes after the booster has been tapped.
static Task<> ShowMagnet() {
  co_await Tutor::Tap(magnet, "ET_TUT_QUEST_START_BOOSTER_HINT");
  co_await Tutor::Tap(play, "ET_TUT_QUEST_START_BOOSTER_PLAY_HINT");
}
static const AddTutorial questStartBooster{{.name = "questStartBooster",
                                            .canStart =
                                                [] {
                                                  // The play hint has to be completed first, so a
                                                  // newcomer learns the button before the booster.
                                                  // Both hints point into the same window.
                                                  return Tutor::IsOpen(DwQuestStartWindow::type) &&
                                                         Tutor::IsIn("ParkScene") &&
                                                         Tutor::IsCompleted("questStartWndTut") &&
                                                         HasMagnet() && Tutor::CanTap(magnet);
                                                },
                                            .play = ShowMagnet}};

// --- After a quest

// Whether one of the finds in the open crate is so.
static bool HasCrate(bool QuestCompleteFind::* quality) {
  // A closed window gives false, just like an open one without such a find. Whoever negates the
  // result must test IsOpen as well, as questEndWithReplay does.
  if (!Tutor::IsOpen(DwQuestCompleteWindow::type)) return false;
  const auto window = engine::World::Current().Root().Find<DwQuestCompleteWindow>();
  // The pointer to member is itself the test for each find. An empty crate gives false.
  return window && std::ranges::any_of(window->Finds(), quality);
}

static Task<> ShowWhatMagnetBrings() {
  return Tutor::Explain("questComplete.items", "ET_TUT_QUEST_END_WITH_BOOSTER");
}
// Who has seen what a booster brings needs no hint to use one, so questStartBooster counts as
// completed too, even if it was not played.
static const AddTutorial questEndBooster{{.name = "questEndBooster",
                                          .priority = 10,
                                          .canStart =
                                              [] {
                                                return HasCrate(&QuestCompleteFind::isGivenByBooster) &&
                                                       Tutor::CanTap("questComplete.gatherButton");
                                              },
                                          .play = ShowWhatMagnetBrings,
                                          .completes = {"questEndBooster", "questStartBooster"}}};

// What somebody asks for and this slot may still bring.
static const DwCollectionItem* FindWanted() {
  // The slot is found by the name of the machine in play. Without a machine there is no slot, and
  // so nothing is wanted.
  const auto machine = slot_machine::FindPlayedSlot();
  const DwSlot* const slot = machine ? DwSlots::Current().Find(machine->Name()) : nullptr;
  if (!slot) return nullptr;
  for (const DwTask& task : DwTasks::Current().All()) {
    if (task.taskType != DwTaskType::FirstCollectionItem || task.isCompleted) continue;
    const DwCollectionItem* const item = DwCollections::Current().FindItem(task.goal);
    // With several open tasks for this slot the one with the lowest id decides.
    if (item && item->slotId == slot->id) return item;
  }
  return nullptr;
}
static Task<> ShowNextQuest() {
  // Looked up afresh, since the tasks may have changed after canStart. The placeholder covers the
  // case that nothing is wanted any more.
  const DwCollectionItem* const wanted = FindWanted();
  return Tutor::Tap("questComplete.replayButton", "ET_TUT_QUEST_END_WITH_REPLAY",
                    {{"item", wanted ? wanted->name : "no_item"}});
}
static const AddTutorial questEndWithReplay{{.name = "questEndWithReplay",
                                             .canStart =
                                                 [] {
                                                   // Another round is suggested when no find in the
                                                   // crate has isFound set and this slot still holds
                                                   // one that somebody wants.
                                                   return Tutor::IsOpen(DwQuestCompleteWindow::type) &&
                                                          !HasCrate(&QuestCompleteFind::isFound) &&
                                                          FindWanted() &&
                                                          Tutor::CanTap("questComplete.replayButton");
                                                 },
                                             .play = ShowNextQuest}};

}  // namespace sibling::canal
