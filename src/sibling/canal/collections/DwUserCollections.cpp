/*
 * Keeps the player's collection progress as the server last told it and counts items in it.
 * Collect asks the server to trade a pack for its reward, then shows the reward and refreshes the
 * player's data. TakeNewFind compares the present counts with those in _seen, the state kept from
 * its previous call.
 */
#include "DwUserCollections.h"

#include <algorithm>

#include "CollectionPack.h"
#include "app/connection/RequireMembers.h"
#include "app/player/UserServices.h"
#include "engine/UntilOrAfter.h"
#include "sibling/canal/tasks/DwTasks.h"
#include "sibling/canal/tasks/DwTasksWindow.h"

namespace sibling::canal {

using framework::JsonObject;

static const events::AddEvent<DwUserCollections> userCollections(
    app::PresenterInitializer::behindAll, {.configuration = "y_slots.collection.progress", .answer = ""});

void DwUserCollection::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"items", "knownItems"});
}

void DwUserCollectionList::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"collections", "collections2"});
  endIn = always;
}

const DwUserCollection* DwUserCollectionList::Find(DwCollectionType type, int id) const {
  const auto& all = type == DwCollectionType::FirstLevel ? collections : collectionsSecondLevel;
  const auto found = std::ranges::find(all, id, &DwUserCollection::id);
  return found == all.end() ? nullptr : &*found;
}

// Stops at the first entry with this id, first level before second, so finds and relics must not
// share ids.
int64_t DwUserCollectionList::CountOf(int itemId) const {
  for (const auto* level : {&collections, &collectionsSecondLevel})
    for (const DwUserCollection& collection : *level)
      for (const DwUserCollectionItem& item : collection.collectedItems)
        if (item.id == itemId) return item.itemsCollected;
  return 0;
}
static int64_t CountIn(const DwUserCollections::State& state, int itemId) {
  return state ? state->CountOf(itemId) : 0;
}
int64_t DwUserCollections::CountOf(int itemId) const { return CountIn(GetState(), itemId); }

static ui::ESlotResources FlightOf(CollectionKeyType key) {
  return key == CollectionKeyType::Gold ? ui::ESlotResources::DWGoldKey : ui::ESlotResources::DWSilverKey;
}

// A relic may be what somebody has asked for.
static void ShowCompletedTasks() {
  const auto show = [](const auto&) {
    const auto isRelic = [](const DwTask& task) {
      return task.isCompleted && task.taskType == DwTaskType::SecondCollectionItem;
    };
    if (std::ranges::any_of(DwTasks::Current().All(), isRelic)) DwTasksWindow::Open();
  };
  DwTasks::Current().RequestConfig(show, nullptr);
}

// The server may have given all, though its answer got lost: what it tells next is right in any case.
void DwUserCollections::Collect(const CollectionPack& pack, const ui::ResourcesAnimationManager::Start& from,
                                std::function<void(bool isCollected)> onEnd) {
  // The answer may come after pack and from are gone, so the lambda holds its own copies.
  const auto onDone = [=, this, reward = pack.reward](const JsonObject& reply) {
    ShowCompletedTasks();
    if (reply) {
      ui::FlyRewards(from, {{app::ResourceType::Coins, reward.coins}});
      if (reward.key != CollectionKeyType::None)
        ui::ResourcesAnimationManager::PlayAnimation(FlightOf(reward.key), from);
      // AreKeysArriving is true as long as this runs, and GoldKeyCondition says no meanwhile.
      _profile = app::ServiceProvider::userServices->RefreshUserData();
    }
    engine::Fire(onEnd, bool(reply));
  };
  const int level = pack.type == DwCollectionType::FirstLevel ? 1 : 2;
  Do("y_slots.collection.collect", {{"id", pack.id}, {"lvl", level}}, onDone);
}

engine::Task<int> DwUserCollections::TakeNewFind() {
  const auto isFound = [](const DwTask& task) {
    return task.isCompleted && task.taskType == DwTaskType::FirstCollectionItem;
  };
  // _seen moves on even if the next line ends the call, so a later call compares with this moment.
  const State before = std::exchange(_seen, GetState());
  if (std::ranges::none_of(DwTasks::Current().All(), isFound)) co_return 0;
  constexpr double patience = 3;
  const engine::TaskHandle asking = Run(Refresh());
  // The refresh may take longer. Then _seen still lacks the find, and the next call can report it.
  co_await engine::UntilOrAfter(patience, [&asking] { return !asking.IsRunning(); });
  _seen = GetState();
  // The tasks are read anew, as they may have changed during the wait. With 2 of item 14 before
  // and 3 now, a completed task for 14 yields 14.
  for (const DwTask& task : DwTasks::Current().All())
    if (isFound(task) && CountIn(_seen, task.goal) > CountIn(before, task.goal)) co_return task.goal;
  co_return 0;
}

void DwUserCollections::OnPlayerChanged() {
  // Otherwise the next player's counts would be compared with this one's.
  _seen = nullptr;
  DuskwaterServiceWithServer::OnPlayerChanged();
}

}  // namespace sibling::canal
