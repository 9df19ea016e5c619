#pragma once

#include "DwCollections.h"

namespace sibling::canal {

// How many of an item the player has.
struct DwUserCollectionItem {
  int id = 0;
  int64_t itemsCollected = 0;
  DESCRIBE(DwUserCollectionItem, (), id, (itemsCollected, cnt))
};

// How far the player has come with a collection.
struct DwUserCollection {
  int id = 0;
  std::vector<DwUserCollectionItem> collectedItems;
  bool alreadyCollected = false;  // its reward was taken once
  std::vector<int> knownItems;    // that can be found by now
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DwUserCollection, (), id, (collectedItems, items), (alreadyCollected, alreadyCollect), knownItems)
};

struct DwUserCollectionList : events::EventState {
  std::vector<DwUserCollection> collections, collectionsSecondLevel;

  const DwUserCollection* Find(DwCollectionType type, int id) const;
  int64_t CountOf(int itemId) const;  // of a find or a relic
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DwUserCollectionList, (EventState), collections, (collectionsSecondLevel, collections2))
};

struct CollectionPack;

// Knows what the player has found. Quests bring more, so the park asks anew each time it opens.
class DwUserCollections : public DuskwaterServiceWithServer<DwUserCollectionList> {
 public:
  using DuskwaterServiceWithServer::DuskwaterServiceWithServer;
  static DwUserCollections& Current() { return app::PresenterOf<DwUserCollections>(); }

  int64_t CountOf(int itemId) const;

  // Gives one of each item away for what they bring together, which flies from there. The callback hears
  // whether it came to that.
  void Collect(const CollectionPack& pack, const ui::ResourcesAnimationManager::Start& from,
               std::function<void(bool isCollected)> onEnd);
  bool AreKeysArriving() const { return _profile.IsRunning(); }  // of the last one

  // What a quest has brought for a task since the last time that somebody asked; 0 for nothing. It is the
  // server that knows.
  engine::Task<int> TakeNewFind();

  void OnPlayerChanged() override;

 private:
  engine::TaskHandle _profile;
  State _seen;  // when somebody last asked for a new find
};

}  // namespace sibling::canal
