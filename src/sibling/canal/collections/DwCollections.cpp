/*
 * Reads the collections of finds and relics from the server's answer and looks items and drawers
 * up by number. A relic is tied to the drawer that brings it through secondCollectionItemReward,
 * which GetSource follows backwards. The lookups return pointers into the current state, so they
 * are not to be kept beyond a change of it.
 */
#include "DwCollections.h"

#include <algorithm>

#include "app/connection/RequireMembers.h"
#include "engine/picture/Sprite.h"

namespace sibling::canal {

using framework::JsonObject;

static const events::AddEvent<DwCollections> collections(app::PresenterInitializer::behindAll,
                                                         {.configuration = "y_slots.collection.all",
                                                          .answer = ""});

std::string DwCollectionItem::Picture() const {
  const std::string name = "finds/" + code;
  return engine::World::Current().assets.Find<engine::Sprite>(name) ? name : "tasks/unknown_item";
}

bool DwCollection::Has(int itemId) const { return std::ranges::count(items, itemId, &DwCollectionItem::id); }

void DwCollection::OnRead(const JsonObject&) {
  // An empty collection would have nothing missing and so count as complete; it is logged and
  // refused instead.
  if (!items.empty()) return;
  framework::Log::Error("Bad collection id:{0} code:{1} name:{2}", id, code, name);
  throw framework::ArgumentError("Items array is empty", "items");
}

void DwCollectionList::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"collections", "collections2"});
  collections = ReadKnown<DwCollection>(reply.GetArray("collections"));
  collectionsSecondLevel = ReadKnown<DwCollection>(reply.GetArray("collections2"));
  endIn = always;
}

const DwCollection* DwCollections::GetCollectionByItemId(int itemId) const {
  if (!Running()) return nullptr;
  // Finds are searched before relics, and the first collection with the number wins.
  for (const auto* level : {&Now().collections, &Now().collectionsSecondLevel})
    for (const DwCollection& collection : *level)
      if (collection.Has(itemId)) return &collection;
  return nullptr;
}

const DwCollectionItem* DwCollections::FindItem(int itemId) const {
  const DwCollection* const collection = GetCollectionByItemId(itemId);
  // The search can't fail, as the collection was chosen for having this item.
  return collection ? &*std::ranges::find(collection->items, itemId, &DwCollectionItem::id) : nullptr;
}

const DwCollection* DwCollections::GetSource(int relicId) const {
  // Collections without a relic carry 0 there, so looking for 0 would wrongly match one of them.
  if (!Running() || relicId == 0) return nullptr;
  const auto& all = Now().collections;
  const auto source = std::ranges::find(all, relicId, &DwCollection::secondCollectionItemReward);
  return source == all.end() ? nullptr : &*source;
}

}  // namespace sibling::canal
