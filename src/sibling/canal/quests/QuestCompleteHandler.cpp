#include <algorithm>

#include "DwItemsCollectedAtQuestEnd.h"
#include "DwQuestCompleteWindow.h"
#include "DwQuestStartWindow.h"
#include "QuestStartWindowLauncher.h"
#include "app/services/Game.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "events/quests/AfterQuest.h"
#include "framework/texts/Locale.h"
#include "lobby/hud/IDisplayFeatures.h"
#include "sibling/canal/collections/DwUserCollections.h"
#include "sibling/canal/collections/GoldKeyUtils.h"
#include "sibling/canal/tasks/DwTasks.h"
#include "sibling/canal/teller/DwFortuneTeller.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/texts/TextWith.h"

namespace sibling::canal {

using engine::Task;
using events::quests::AfterQuest;
using events::quests::SlotXQuest;

// What the player sees at the end of a quest: the crate, and then the park or the next quest.

namespace {

const engine::PerWorld<int> lastShown;  // the quest whose end was shown last

// The way out is held back as long as the end of a quest is about to be shown. Free spins don't hold it.
const struct : lobby::IDisplayFeatures {
  bool AskBeforeLeaving(const std::string&, const std::function<void()>&) const override {
    const auto machine = slot_machine::FindPlayedSlot();
    const auto quest = machine ? machine->CurrentQuest() : nullptr;
    return quest && quest->IsFinished() && quest->Id() != *lastShown && machine->FreeSpinsLeft() <= 0 &&
           !machine->IsReady();
  }
} holdsWayOut;

// What somebody has been waiting for; 0 when it isn't among the finds.
int FindTarget(const QuestEnd& end) {
  const CollectionItems& found = end.found;
  if (GoldKeyUtils::GoldKeyCondition())
    return GoldKeyUtils::GetTargetItem(found.items, found.itemsGivenByBooster);
  for (const DwTask& task : DwTasks::Current().All()) {
    if (task.taskType != DwTaskType::FirstCollectionItem) continue;
    if (task.isCompleted && !std::ranges::count(end.completedTasks, task.id)) continue;
    for (const auto* items : {&found.items, &found.itemsGivenByBooster})
      if (std::ranges::count(*items, task.goal) > 0) return task.goal;
  }
  return 0;
}

// The one that was asked for comes first.
std::vector<QuestCompleteFind> DescribeFinds(const CollectionItems& found, int target) {
  std::vector<QuestCompleteFind> finds;
  const auto addItems = [&](const std::vector<int>& items, bool isGivenByBooster) {
    for (const int id : items) {
      const DwCollectionItem* const item = DwCollections::Current().FindItem(id);
      if (!item) framework::Log::Error("There is no find {0}", id);
      const bool isTarget = id == target;
      if (isTarget) target = 0;
      finds.push_back({item ? item->Picture() : "tasks/unknown_item", isTarget, isGivenByBooster});
    }
  };
  const auto addTokens = [&](const std::vector<int>& tokens, bool isGivenByBooster) {
    for (const int kind : tokens)
      finds.push_back({DwFortuneTeller::Current().PictureOf(kind), false, isGivenByBooster, true});
  };
  addItems(found.items, false);
  addItems(found.itemsGivenByBooster, true);
  std::ranges::stable_partition(finds, &QuestCompleteFind::isFound);
  addTokens(found.tokens, false);
  addTokens(found.tokensGivenByBooster, true);
  return finds;
}

// Who goes from quest to quest in one slot wouldn't hear of it. The server may not have told of these finds
// yet.
const DwCollection* FindFullDrawer(const CollectionItems& found) {
  const auto isThere = [&found](const DwCollectionItem& item) {
    return std::ranges::count(found.items, item.id) > 0 ||
           std::ranges::count(found.itemsGivenByBooster, item.id) > 0 ||
           DwUserCollections::Current().CountOf(item.id) > 0;
  };
  for (const auto* items : {&found.items, &found.itemsGivenByBooster})
    for (const int id : *items) {
      const DwCollection* const drawer = DwCollections::Current().GetCollectionByItemId(id);
      if (drawer && std::ranges::all_of(drawer->items, isThere)) return drawer;
    }
  return nullptr;
}

std::string DescribeEnd(const CollectionItems& found, int target) {
  if (const DwCollectionItem* const item = DwCollections::Current().FindItem(target))
    return ui::TextWith("you_found_item", {{"name", item->name}});
  if (const DwCollection* const drawer = FindFullDrawer(found))
    return ui::TextWith("quest_complete_full", {{"name", drawer->name}});
  return found.IsEmpty() ? "" : framework::Locale::GetText("quest_complete_finds");
}

Task<bool> AskForReplay(int64_t reward, QuestEnd end, int target) {
  const engine::Answer<bool> isReplay;
  DwQuestCompleteWindow::Show({.reward = reward,
                               .message = DescribeEnd(end.found, target),
                               .finds = DescribeFinds(end.found, target),
                               .canReplay = bool(end.nextQuest),
                               .onDecided = isReplay.Success()});
  co_return (co_await isReplay).value_or(false);
}

// Whoever closes the next quest's window goes back to the park.
Task<bool> ShowCompleted(AfterQuest::Machine machine) {
  const auto quest = std::dynamic_pointer_cast<SlotXQuest>(machine->CurrentQuest());
  if (!quest) co_return false;
  *lastShown = quest->Id();
  const QuestEnd end = co_await DwItemsCollectedAtQuestEnd::Learn(quest);
  if (!co_await AskForReplay(quest->Now().reward.money, end, FindTarget(end))) co_return false;
  if (!co_await QuestStartWindowLauncher::AskToPlay(end.nextQuest)) co_return false;
  app::Game::SetupQuest(end.nextQuest);
  machine->UpdateConfiguration();
  co_return true;
}

const AfterQuest completed(AfterQuest::last, ShowCompleted);

}  // namespace

}  // namespace sibling::canal
