/*
 * Works out whether a gold key is all the player lacks, and which finds lead to one soonest. A
 * relic is the reward of a collection of finds, so MissingFor turns missing relics into the finds
 * their drawers lack. GetMostEasilyArtifactsCollection picks the collection with the shortest such
 * list, and GetTargetItem checks new finds against it.
 */
#include "GoldKeyUtils.h"

#include <algorithm>
#include <optional>

#include "DwUserCollections.h"
#include "app/player/User.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/tasks/DwTasks.h"

namespace sibling::canal {

bool GoldKeyUtils::GoldKeyCondition() {
  if (DwUserCollections::Current().AreKeysArriving()) return false;  // it may be among them
  const auto& tasks = DwTasks::Current().All();
  const app::SlotUserProfile* const user = app::User::UserData();
  if (!user || tasks.size() != 1 || tasks[0].isCompleted || tasks[0].taskType != DwTaskType::OpenSlot)
    return false;
  const DwSlot* const slot = DwSlots::Current().Find(tasks[0].goal);
  // For a slot at 2 gold and 5 silver keys, a player with 1 and 5 passes; with 1 and 4 they don't,
  // as silver is short too.
  return slot && slot->keysGold > user->keysGold && slot->keysSilver <= user->keysSilver;
}

bool GoldKeyUtils::CanCollectGoldKey() {
  return std::ranges::any_of(CollectionPack::All(DwCollectionType::SecondLevel), &CollectionPack::CanCollect);
}

namespace {

// The finds that a collection of relics lacks, drawer by drawer.
std::vector<CollectionItem> MissingFor(const CollectionPack& relics,
                                       const std::vector<CollectionPack>& finds) {
  std::vector<CollectionItem> missing;
  for (const CollectionItem& relic : relics.items) {
    if (relic.count > 0) continue;
    const auto isSource = [&](const CollectionPack& pack) { return pack.reward.item.id == relic.id; };
    const auto source = std::ranges::find_if(finds, isSource);
    if (source == finds.end()) {
      // The blank entry keeps the gap in the list, or this collection would look easier than it
      // is.
      missing.emplace_back();  // nobody knows where it comes from
      continue;
    }
    // Adds nothing when the drawer is full: the relic then only waits for a collect.
    for (const CollectionItem& item : source->items)
      if (item.count < 1) missing.push_back(item);
  }
  return missing;
}

}  // namespace

CollectionPack GoldKeyUtils::GetMostEasilyArtifactsCollection() {
  const auto all = CollectionPack::All(DwCollectionType::SecondLevel),
             finds = CollectionPack::All(DwCollectionType::FirstLevel);
  const CollectionPack* easiest = nullptr;
  size_t fewest = 0;
  for (const CollectionPack& relics : all) {
    const auto missing = MissingFor(relics, finds);
    if (!std::ranges::all_of(missing, &CollectionItem::isKnown)) continue;
    // The first wins a tie: with 4, 2 and 2 missing, the second collection is chosen.
    if (easiest && missing.size() >= fewest) continue;
    easiest = &relics;
    fewest = missing.size();
  }
  return easiest ? *easiest : all.empty() ? CollectionPack() : all.front();
}

std::vector<int> GoldKeyUtils::GetAllGoldKeyItems() {
  std::vector<int> items;
  for (const CollectionItem& item :
       MissingFor(GetMostEasilyArtifactsCollection(), CollectionPack::All(DwCollectionType::FirstLevel)))
    items.push_back(item.id);
  return items;
}

int GoldKeyUtils::GetTargetItem(const std::vector<int>& items, const std::vector<int>& itemsByBuster) {
  const std::vector<int> wanted = GetAllGoldKeyItems();
  // With 7 and 9 wanted, items {7} and itemsByBuster {4, 9} give 9.
  for (const auto* found : {&itemsByBuster, &items})
    for (const int item : *found)
      if (std::ranges::count(wanted, item) > 0) return item;
  return 0;
}

}  // namespace sibling::canal
