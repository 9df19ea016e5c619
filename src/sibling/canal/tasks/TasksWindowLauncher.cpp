/*
 * Decides which tasks are shown, which of them comes first, how far each is and where it leads.
 * FindVisible filters through CanShowTask, and GetHighlightedTask picks from the list it is given,
 * using the selection that SaveLastSelectedTask has stored. Progress and the button's action
 * compare the player's finds, keys and level with a collection or slot. OnTaskSelected builds on
 * the same comparison to open a slot, a quest or the collections.
 */
#include "TasksWindowLauncher.h"

#include <algorithm>

#include "ITasksDebug.h"
#include "app/player/User.h"
#include "engine/World.h"
#include "lobby/tiles/PlayLockAnimationData.h"
#include "notifications/NotificationToken.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/collections/DwCollectionsWindow.h"
#include "sibling/canal/collections/DwUserCollections.h"
#include "sibling/canal/map/DwLobbyMap.h"
#include "sibling/canal/quests/QuestStartWindowLauncher.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/screen/ScreenLock.h"

namespace sibling::canal::TasksWindowLauncher {

using engine::Task;
using engine::World;
using enum DwTaskType;

// --- Keys and level

static const DwSlot* TargetOf(const DwTask& task) {
  // Only an OpenSlot task has a slot's id as its goal. Callers check the type first, and so must
  // whoever calls GetButtonActionType; a slot that isn't known still comes back as null.
  if (task.taskType != OpenSlot)
    throw framework::ArgumentError("Call valid only for tasks with OpenSlot type.", "task");
  return DwSlots::Current().Find(task.goal);
}

OpenSlotButtonActionType GetButtonActionType(const DwTask& task) {
  const DwSlot* const slot = TargetOf(task);
  const auto* const user = app::User::UserData();
  if (!slot || !user) return OpenSlotButtonActionType::Play;
  // Gold goes before silver, so a player who lacks both is sent to the gold keys. The level isn't
  // looked at: Play means that no key is missing, or that the slot or user is unknown.
  if (user->keysGold < slot->keysGold) return OpenSlotButtonActionType::CollectionsWindowArtifactsTab;
  if (user->keysSilver < slot->keysSilver) return OpenSlotButtonActionType::CollectionsWindow;
  return OpenSlotButtonActionType::Play;
}

// --- Which tasks

// The park shows first how a slot opens.
bool CanShowTask(const DwTask& task) {
  const DwSlot* const slot = task.taskType == OpenSlot ? TargetOf(task) : nullptr;
  if (!slot) return true;
  // In the park, while the slot's name is among the lock animations, a completed task is held
  // back, though elsewhere it would be shown. Once the name is removed, the line below lets it
  // appear with its reward.
  if (!slot_machine::FindPlayedSlot() && lobby::PlayLockAnimationData::Contains(slot->name))
    return !task.isCompleted && !slot->isAvailable;
  return task.isCompleted || !slot->isAvailable;
}

std::vector<DwTask> FindVisible() {
  // These are copies, so a pointer that GetHighlightedTask takes from this list is valid only as
  // long as the list itself.
  std::vector<DwTask> visible;
  std::ranges::copy_if(DwTasks::Current().All(), std::back_inserter(visible), CanShowTask);
  return visible;
}

namespace {

// It outlives the tasks: the next one may be for the same collection.
struct Selection {
  // 0 means that nothing has been selected yet.
  int task = 0;
  // 0 unless the last task was a find whose collection is known.
  int collection = 0;
};

}  // namespace

static const engine::PerWorld<Selection> lastSelected;

static int CollectionOf(const DwTask& task) {
  // Relics and slots give 0 here. A relic is matched to its collection by its source instead, in
  // the last search of TryGetLastTaskOrSimilarTask.
  if (task.taskType != FirstCollectionItem) return 0;
  const DwCollection* const collection = DwCollections::Current().GetCollectionByItemId(task.goal);
  return collection ? collection->id : 0;
}

void SaveLastSelectedTask(const DwTask& task) { *lastSelected = {task.id, CollectionOf(task)}; }

static const DwTask* TryGetLastTaskOrSimilarTask(const std::vector<DwTask>& tasks) {
  const auto find = [&](const auto& fits) {
    const auto found = std::ranges::find_if(tasks, fits);
    return found == tasks.end() ? nullptr : &*found;
  };
  const Selection last = *lastSelected;
  if (last.task == 0) return nullptr;
  if (const auto* same = find([&](const DwTask& task) { return task.id == last.task; })) return same;
  // Without this return, 0 would match the first relic or slot in the list, as CollectionOf gives
  // 0 for those too.
  if (last.collection == 0) return nullptr;
  if (const auto* next = find([&](const DwTask& task) { return CollectionOf(task) == last.collection; }))
    return next;
  return find([&](const DwTask& task) {
    const DwCollection* const source = DwCollections::Current().GetSource(task.goal);
    return task.taskType == SecondCollectionItem && source && source->id == last.collection;
  });
}

const DwTask* GetHighlightedTask(const std::vector<DwTask>& tasks) {
  // The whole list is searched for a completed task before any momentous one counts, so a
  // completed task at the end beats a momentous one at the front. Among equals the earlier wins.
  for (const auto flag : {&DwTask::isCompleted, &DwTask::isMomentous})
    if (const auto found = std::ranges::find(tasks, true, flag); found != tasks.end()) return &*found;
  if (const DwTask* const last = TryGetLastTaskOrSimilarTask(tasks)) return last;
  return tasks.empty() ? nullptr : &tasks.front();
}

// --- How they look

static const DwCollection* CollectionBehind(const DwTask& task) {
  const DwCollections& collections = DwCollections::Current();
  return task.taskType == SecondCollectionItem ? collections.GetSource(task.goal)
                                               : collections.GetCollectionByItemId(task.goal);
}

// The relic at a collection's end counts as one more item.
static float PartOfCollection(const DwTask& task) {
  const DwCollection* const collection = CollectionBehind(task);
  if (!collection || collection->items.empty()) return 0;
  const auto isThere = [](const DwCollectionItem& item) {
    return DwUserCollections::Current().CountOf(item.id) > 0;
  };
  // With two of five finds this gives 2 / 5 for a find and 2 / 6 for the relic. A relic with all
  // five stays at 5 / 6 until its task is completed. The check for an empty collection above keeps
  // the divisor from being zero.
  const auto all = collection->items.size() + (task.taskType == SecondCollectionItem);
  return float(std::ranges::count_if(collection->items, isThere)) / float(all);
}

static float PartOfKeys(const DwTask& task) {
  const DwSlot* const slot = TargetOf(task);
  const auto* const user = app::User::UserData();
  if (!slot || !user) return 0;
  const bool wantsGold = slot->keysGold > 0, wantsSilver = slot->keysSilver > 0;
  // Each part counts wholly or not at all, so two of three silver keys add nothing. A reached
  // level with the silver still missing gives 1 / 2 where no gold is wanted. The level is always a
  // part, which keeps the divisor at 1 or more.
  const int done = (user->level >= slot->level) + (wantsGold && user->keysGold >= slot->keysGold) +
                   (wantsSilver && user->keysSilver >= slot->keysSilver);
  return float(done) / float(1 + wantsGold + wantsSilver);
}

float CalcTaskProgress(const DwTask& task) {
  if (task.isCompleted) return 1;
  return task.taskType == OpenSlot ? PartOfKeys(task) : PartOfCollection(task);
}

std::string GetTabItemCode(const DwTask& task) {
  if (task.taskType == OpenSlot) return "tasks/lock_item";
  const DwCollections& collections = DwCollections::Current();
  const DwCollection* const collection = collections.GetCollectionByItemId(task.goal);
  const DwCollectionItem* item = nullptr;
  // A find is shown by the relic that its collection brings. Where that isn't known, or for a
  // relic itself, the goal's own picture is taken.
  if (collection && task.taskType == FirstCollectionItem)
    item = collections.FindItem(collection->secondCollectionItemReward);
  if (!item) item = collections.FindItem(task.goal);
  return item ? item->Picture() : "tasks/unknown_item";
}

// --- Where they lead

void TryShowNotificationAsk(int taskId) {
  constexpr int taskOfNotifications = 102;
  framework::Log::Trace("try show notifications ASK : {0}", taskId);
  // The task runs under DwTasks, so it isn't bound to the window that called. For other ids
  // nothing but the trace remains.
  if (taskId == taskOfNotifications)
    DwTasks::Current().Run(notifications::NotificationToken::AskForPermissions());
}

// Unless the player is on the way into one.
static void HighlightSlotZonesInLobby() {
  const auto map = World::Current().Root().Find<DwLobbyMap>();
  if (map && !ui::ScreenLock::IsLocked()) map->PlayGlow();
}

// Any quest brings experience.
static void AutoStartAnyQuest() {
  std::vector<const DwSlot*> open;
  for (const DwSlot& slot : DwSlots::Current().All())
    if (slot.isAvailable && !slot.isVip) open.push_back(&slot);
  // This return has to precede open.front(), which needs at least one slot. Shuffling and taking
  // the front then picks an open slot at random.
  if (open.empty()) return HighlightSlotZonesInLobby();
  std::ranges::shuffle(open, World::Current().random);
  if (slot_machine::FindPlayedSlot()) return QuestStartWindowLauncher::ShowQuestStart(open.front()->id);
  QuestStartWindowLauncher::ShowQuestStartForItems(open.front()->id, {}, HighlightSlotZonesInLobby);
}

// In the park, where it would have opened by itself, an earlier try has failed.
static Task<> Open(int slotId) {
  // From within a slot the player is only taken to the park. There, IsOpening keeps a second
  // opening from starting beside one under way.
  if (slot_machine::FindPlayedSlot())
    slot_machine::BackButtonHandler::TryGoToLobby();
  else if (!DwSlots::Current().IsOpening())
    co_await DwSlots::Current().OpenSlot(slotId);
}

static void GetKeysFor(const DwTask& task) {
  const DwSlot* const slot = TargetOf(task);
  if (!slot) return;
  // This has to come before the switch: a slot with all its keys would give Play there, and a
  // quest would start instead of the slot opening.
  if (slot->CanOpen()) return void(DwSlots::Current().Run(Open(slot->id)));
  switch (GetButtonActionType(task)) {
    case OpenSlotButtonActionType::Play:
      return AutoStartAnyQuest();
    case OpenSlotButtonActionType::CollectionsWindow:
      // The window is told how many keys the slot wants in all, not how many are still missing.
      return DwCollectionsWindow::Open({.silverKeys = slot->keysSilver});
    case OpenSlotButtonActionType::CollectionsWindowArtifactsTab:
      return DwCollectionsWindow::Open({.goldKeys = slot->keysGold});
  }
}

void OnTaskSelected(const DwTask& task) {
  if (task.taskType == OpenSlot) return GetKeysFor(task);
  if (task.taskType == SecondCollectionItem) return DwCollectionsWindow::Open({.relic = task.goal});
  // Slots and relics have returned by now, so testers complete only the remaining kind by choosing
  // it.
  if (ITasksDebug::Current().CompletesChosenTasks()) return ITasksDebug::Current().CompleteTask(task);
  const DwCollectionItem* const item = DwCollections::Current().FindItem(task.goal);
  const DwSlot* const slot = item ? DwSlots::Current().Find(item->slotId) : nullptr;
  // An unknown item, an unknown slot and one that is still closed all end in the collections,
  // since no quest can be offered for them.
  if (slot && slot->isAvailable)
    QuestStartWindowLauncher::ShowQuestStart(slot->id);
  else
    DwCollectionsWindow::Open();
}

}  // namespace sibling::canal::TasksWindowLauncher
