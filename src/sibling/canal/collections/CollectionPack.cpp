/*
 * Joins what the server offers with what the player holds into packs, which are copies that the
 * window, the sorter and the tutorials can read on their own. All needs both services to be
 * running and otherwise gives no packs, which callers take for "not known yet". The other methods
 * work only on a pack's own items.
 */
#include "CollectionPack.h"

#include <algorithm>

#include "DwUserCollections.h"

namespace sibling::canal {

int CollectionPack::CountMissing() const {
  return int(std::ranges::count_if(items, [](const CollectionItem& item) { return item.count < 1; }));
}

float CollectionPack::Progress() const {
  // With 2 of 5 items missing this is 0.6; an empty pack gives 0 instead of dividing by zero.
  return items.empty() ? 0 : 1 - float(CountMissing()) / float(items.size());
}

const CollectionItem* CollectionPack::FirstMissing() const {
  const CollectionItem* first = nullptr;
  // The first missing item holds the place until one that can be had turns up, and nothing
  // replaces that one. The pointer leads into items, so it is good only while the pack is.
  for (const CollectionItem& item : items)
    if (item.count < 1 && (!first || (item.isKnown && !first->isKnown))) first = &item;
  return first;
}

std::string CollectionPack::ButtonTag() const {
  // Relic collection 90 gives "collection.1.90"; the level is part of the tag, so equal numbers on
  // both levels stay apart.
  return "collection." + std::to_string(int(type)) + "." + std::to_string(id);
}

// The first time a collection of finds brings a key, later coins.
static CollectionReward BuildRewardForCollection(const DwCollection& collection, DwCollectionType type,
                                                 const DwUserCollection* user) {
  if (type == DwCollectionType::SecondLevel)
    return {.coins = collection.rewardInCoins, .key = CollectionKeyType::Gold, .item = {}};
  CollectionReward reward;
  if (user && user->alreadyCollected)
    reward.coins = collection.rewardInCoins;
  else
    reward.key = CollectionKeyType::Usual;
  const auto relic = DwCollections::Current().FindItem(collection.secondCollectionItemReward);
  if (relic) reward.item = *relic;
  return reward;
}

// A relic may be newer than the drawer that will bring it.
static bool IsKnown(const DwCollectionItem& item, const DwUserCollection* user) {
  // Finds have a slot. A relic has slot 0 and needs a drawer that brings it as well.
  return user && std::ranges::count(user->knownItems, item.id) > 0 &&
         (item.slotId != 0 || DwCollections::Current().GetSource(item.id));
}

std::vector<CollectionPack> CollectionPack::All(DwCollectionType type) {
  const DwUserCollections& user = DwUserCollections::Current();
  const DwCollections& collections = DwCollections::Current();
  std::vector<CollectionPack> packs;
  if (!user.Running() || !collections.Running()) return packs;
  for (const DwCollection& collection : collections.Now().Of(type)) {
    const DwUserCollection* const own = user.Now().Find(type, collection.id);
    CollectionPack pack{.id = collection.id,
                        .type = type,
                        .name = collection.name,
                        .items = {},
                        .reward = BuildRewardForCollection(collection, type, own)};
    for (const DwCollectionItem& item : collection.items)
      pack.items.push_back({item, user.CountOf(item.id), IsKnown(item, own)});
    packs.push_back(std::move(pack));
  }
  return packs;
}

}  // namespace sibling::canal
