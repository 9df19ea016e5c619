#pragma once

#include "sibling/canal/DuskwaterServiceWithServer.h"

namespace sibling::canal {

// A find, which a quest's end may bring, or a relic, which a whole collection of finds brings.
struct DwCollectionItem {
  int id = 0;
  std::string code, name;
  int slotId = 0;  // in which it is found; relics are in none

  std::string Picture() const;  // a question mark for what is newer than the game
  DESCRIBE(DwCollectionItem, (), id, code, name, slotId)
};

enum class DwCollectionType { FirstLevel, SecondLevel };  // of finds, of relics

struct DwCollection {
  int id = 0;
  std::string code, name, description;
  int64_t rewardInCoins = 0;
  int secondCollectionItemReward = 0;  // the relic that it brings; a collection of relics brings none
  std::vector<DwCollectionItem> items;

  bool Has(int itemId) const;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DwCollection, (), id, code, name, description, rewardInCoins, (secondCollectionItemReward, item2),
           items)
};

struct DwCollectionList : events::EventState {
  std::vector<DwCollection> collections, collectionsSecondLevel;

  const std::vector<DwCollection>& Of(DwCollectionType type) const {
    return type == DwCollectionType::FirstLevel ? collections : collectionsSecondLevel;
  }
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DwCollectionList, (EventState))
};

// Knows what can be collected along the canal.
class DwCollections : public DuskwaterServiceWithServer<DwCollectionList> {
 public:
  using DuskwaterServiceWithServer::DuskwaterServiceWithServer;
  static DwCollections& Current() { return app::PresenterOf<DwCollections>(); }

  // None as long as the server hasn't told, and for unknown numbers.
  const DwCollectionItem* FindItem(int itemId) const;           // a find or a relic
  const DwCollection* GetCollectionByItemId(int itemId) const;  // that it belongs to
  const DwCollection* GetSource(int relicId) const;             // that brings it
};

}  // namespace sibling::canal
