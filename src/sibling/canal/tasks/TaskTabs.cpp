/*
 * Fills the note beside the keeper's door for the chosen task. Set lets a tab switch its own
 * object on or off through CanShowTab, and only a tab that is on goes on to the virtual SetTabData
 * and BuildTaskGoalText. Finds and relics are described from the collections and slots; a slot to
 * be opened is weighed against the player's keys and level as well. Where only gold is short, the
 * server may be asked which finds are missing, and its answer is used only while _helpedTask still
 * holds the id it was asked for.
 */
#include "TaskTabs.h"

#include <algorithm>

#include "DwTasksWindow.h"
#include "TasksWindowLauncher.h"
#include "app/player/User.h"
#include "engine/Answer.h"
#include "framework/texts/Locale.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/collections/DwUserCollections.h"
#include "sibling/canal/collections/GoldKeyUtils.h"
#include "sibling/canal/quests/QuestStartWindowLauncher.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"

namespace sibling::canal {

using framework::Locale;
using enum DwTaskType;

REGISTER(TaskTabInProgress)
REGISTER(TaskTabComplete)
REGISTER(TasksWindowQuestOpenSlotItem)
REGISTER(TaskOpenSlotGoldKeyHelp)
REGISTER(TaskTabOpenSlot)

static const DwCollectionItem* ItemOf(const DwTask& task) {
  // The goal of an OpenSlot task is a slot's id. Looking it up among the items could return an
  // unrelated item that has the same number.
  return task.taskType == OpenSlot ? nullptr : DwCollections::Current().FindItem(task.goal);
}

// --- What all have

void TaskTabBase::Set(const DwTask& task) {
  const bool isForThis = CanShowTab(task);
  Owner().SetActive(isForThis);
  // A tab that isn't for this task keeps its old contents while hidden, so whatever SetTabData
  // shows has to be set anew each time.
  if (isForThis) SetTabData(task);
}

void TaskTabBase::SetTabData(const DwTask& task) {
  if (questDescription) questDescription->SetText(task.Description());
  if (moneyRewardContainer) moneyRewardContainer->SetActive(task.rewardInCoins > 0);
  if (moneyReward) moneyReward->SetText(ui::Number(task.rewardInCoins));
  const DwCollectionItem* const item = ItemOf(task);
  // The sprite is hidden both where there is no item and where ShowNamed returns false; the check
  // of item comes first because Picture is called on it.
  if (itemSprite) itemSprite->Owner().SetActive(item && itemSprite->ShowNamed(item->Picture()));
  if (needToFound) needToFound->SetText(BuildTaskGoalText(task));
}

std::string TaskTabBase::BuildTaskGoalText(const DwTask& task) const {
  if (task.taskType == OpenSlot) {
    const DwSlot* const slot = DwSlots::Current().Find(task.goal);
    return slot ? ui::TextWith("et_open_slot", {{"slot", slot->displayName}}) : "";
  }
  const DwCollectionItem* const item = ItemOf(task);
  const bool isRelic = task.taskType == SecondCollectionItem;
  return item ? ui::TextWith(isRelic ? "ET_GATHER" : "et_need_find", {{"item", item->name}}) : "";
}

// --- Finds and relics

bool TaskTabInProgress::CanShowTab(const DwTask& task) const {
  // This condition, the one of TaskTabComplete and the one of TaskTabOpenSlot exclude one another,
  // so exactly one of the three fits any task.
  return task.taskType != OpenSlot && !task.isCompleted;
}

static std::string CountFor(const DwTask& task) {
  const DwUserCollections& user = DwUserCollections::Current();
  const DwCollection* const source = DwCollections::Current().GetSource(task.goal);
  // A single find that is still sought reads "0 / 1", and so does a relic whose source collection
  // is unknown. Otherwise different finds are counted, not copies: three of one item and one of
  // another, out of five, give "2 / 5".
  if (task.taskType == FirstCollectionItem || !source) return "0 / 1";
  const auto isThere = [&](const DwCollectionItem& item) { return user.CountOf(item.id) > 0; };
  return std::to_string(std::ranges::count_if(source->items, isThere)) + " / " +
         std::to_string(source->items.size());
}

void TaskTabInProgress::SetTabData(const DwTask& task) {
  TaskTabBase::SetTabData(task);
  const DwCollectionItem* const item = ItemOf(task);
  const DwSlot* const slot = item ? DwSlots::Current().Find(item->slotId) : nullptr;
  countLabel->SetText(CountFor(task));
  slotTextHint->SetActive(slot);
  if (slot) slotLabel->SetText(slot->displayName);
  // The words match what OnTaskSelected does: a relic leads to the collections, a find to a quest
  // where its slot is open.
  buttonGoText->SetText(Locale::GetText(task.taskType == SecondCollectionItem ? "get" : "go"));
}

bool TaskTabComplete::CanShowTab(const DwTask& task) const {
  return task.taskType != OpenSlot && task.isCompleted;
}

void TaskTabComplete::SetTabData(const DwTask& task) {
  TaskTabBase::SetTabData(task);
  const bool isRelic = task.taskType == SecondCollectionItem;
  for (const auto& object : completedWithItem) object->SetActive(!isRelic);
  for (const auto& object : completedWithArtifact) object->SetActive(isRelic);
}

std::string TaskTabComplete::BuildTaskGoalText(const DwTask& task) const {
  const DwCollectionItem* const item = ItemOf(task);
  return item ? item->name : "";
}

// --- A slot to be opened

void TasksWindowQuestOpenSlotItem::Set(const std::string& count, bool isCompleted) {
  countLabel->SetText(count);
  checkMark->SetActive(isCompleted);
  // Set takes the mark away, so a caller that wants it has to call ShowInfoMark afterwards, as
  // SetTabData does for the gold keys.
  ShowInfoMark(false);
}

static void ShowKeys(TasksWindowQuestOpenSlotItem& row, int64_t has, int64_t wanted) {
  row.Owner().SetActive(wanted > 0);
  // What the player has is capped at what is wanted: five keys where three are needed read "3 / 3"
  // with a check mark. A kind of key that isn't wanted is hidden by the line before.
  row.Set(std::to_string(std::min(has, wanted)) + " / " + std::to_string(wanted), has >= wanted);
}

void TaskTabOpenSlot::SetTabData(const DwTask& task) {
  using TasksWindowLauncher::OpenSlotButtonActionType;
  TaskTabBase::SetTabData(task);
  const DwSlot* const slot = DwSlots::Current().Find(task.goal);
  const auto* const user = app::User::UserData();
  // This also guards slot and user, which are dereferenced only after the early return below.
  const bool isOpen = !task.isCompleted && slot && user;
  const bool needsKeys =
      isOpen && TasksWindowLauncher::GetButtonActionType(task) != OpenSlotButtonActionType::Play;
  btnComplete->SetActive(task.isCompleted);
  btnPlay->SetActive(isOpen && !needsKeys);
  btnCollect->SetActive(needsKeys);
  // The help is hidden on every refill and comes back only through ShowHelp, which also takes
  // btnCollect away again.
  goldeKeyHelp->Owner().SetActive(false);
  contentGrid->Owner().SetActive(isOpen);
  if (!isOpen) return;
  ShowKeys(*goldKeyContainer, user->keysGold, slot->keysGold);
  ShowKeys(*silverKeyContainer, user->keysSilver, slot->keysSilver);
  levelContainer->Set(ui::TextWith("ET_Get_N_level", {{"level", slot->level}}), user->level >= slot->level);
  contentGrid->Reposition();
  // With 2 of 2 silver and 0 of 1 gold this is true; with 1 of 2 silver it is false, because the
  // silver is sought first-hand in the collections. The level plays no part.
  const bool lacksGoldAlone = user->keysSilver >= slot->keysSilver && user->keysGold < slot->keysGold;
  goldKeyContainer->ShowInfoMark(lacksGoldAlone);
  if (!lacksGoldAlone || GoldKeyUtils::CanCollectGoldKey()) return;
  // The exchange stores the new id and gives back the former one. If they are equal, the task has
  // already been asked for, so a refill shows what has arrived instead of asking again. Otherwise
  // the old answer is cleared before the new request.
  if (std::exchange(_helpedTask, task.id) == task.id) return ShowHelp();
  _needed = {};
  Run(SetUpGoldKeyHelp());
}

// Until the server has told what is missing, and where it has nothing to tell, the button leads to the
// collections.
engine::Task<> TaskTabOpenSlot::SetUpGoldKeyHelp() {
  using Needed = std::shared_ptr<const GoldKeyNeededItems>;
  // Copied before the wait, since the member may change or be reset by OnDisable until the answer
  // is there.
  const int task = _helpedTask;
  const engine::Answer<Needed> answer;
  app::CommandReply::Ask(*app::ServiceProvider::serverConnection, "y_slots.collection.goldTutor", {},
                         app::CommandReply::Read<GoldKeyNeededItems>,
                         std::function<void(Needed)>(answer.Success()), answer.Failure());
  const auto needed = co_await answer;
  if (!needed) framework::Log::Error("No help for a gold key: {0}", answer.Error());
  if (!needed || task != _helpedTask) co_return;
  _needed = **needed;
  ShowHelp();
}

void TaskTabOpenSlot::ShowHelp() {
  // An empty list means that the answer is still pending, has failed or names nothing; btnCollect
  // then stays as SetTabData left it.
  if (_needed.items.empty()) return;
  btnCollect->SetActive(false);
  questDescription->SetText("");
  goldeKeyHelp->Owner().SetActive(true);
  goldeKeyHelp->Set(_needed);
}

void TaskOpenSlotGoldKeyHelp::Set(const GoldKeyNeededItems& needed) {
  _needed = needed;
  const std::vector<int>& items = needed.items;
  for (size_t i = 0; i < icons.size(); ++i) {
    const auto item = i < items.size() ? DwCollections::Current().FindItem(items[i]) : nullptr;
    icons[i]->Owner().SetActive(item && icons[i]->ShowNamed(item->Picture()));
  }
  // Taking the smaller size keeps the unsigned subtraction from wrapping: two items and three
  // icons give 2 - 2 = 0, five items give 5 - 3 = 2 and the text for two more.
  const size_t more = items.size() - std::min(items.size(), icons.size());
  moreItemsText->SetText(more > 0 ? ui::TextWith("tutor_gk_additional", {{"count", int64_t(more)}}) : "");
}

void TaskOpenSlotGoldKeyHelp::OnPlayButtonPress() {
  // The lambda holds its own copy of the finds, so it doesn't depend on this component once the
  // window is closed.
  const auto go = [needed = _needed] {
    QuestStartWindowLauncher::ShowQuestStartForItems(needed.slot, needed.items);
  };
  Owner().FindAbove<DwTasksWindow>()->LeadOn({.speaker = 0, .go = go});
}

}  // namespace sibling::canal
