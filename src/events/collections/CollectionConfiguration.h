#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "framework/json/Json.h"
#include "framework/values/DateTime.h"

namespace events::collections {

struct CollectionCard {
  std::string code;
  std::string name;
  std::string description;
  int year = 0;
  bool isCollected = false;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(CollectionCard, (), code, name, description, year, isCollected)
};

// Cards that belong together. Whoever has them all gets its reward once.
struct CollectionData {
  static constexpr framework::DateTime noDate{std::chrono::local_days{std::chrono::year{1} / 1 / 1}};

  const std::vector<CollectionCard>& GetCards() const { return cards; }

  std::string code;
  std::string name;
  std::string description;
  int64_t rewardInCoins = 0;
  int x2ExpTime = 0;  // seconds of doubled experience
  std::string unlockedSlot;
  framework::DateTime starts = noDate;
  framework::DateTime finish = noDate;
  bool isCollected = false;
  bool isClaimed = false;
  std::vector<CollectionCard> cards;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(CollectionData, (), code, name, description, rewardInCoins, x2ExpTime, unlockedSlot, starts,
           finish, isCollected, isClaimed, cards)
};

struct CollectionConfiguration {
  const CollectionData* GetCollection(std::string_view code) const;  // none, and logged, when unknown

  int packsToUnlock = 0;           // that wait to be opened
  int levelDisplayCollection = 0;  // from which players see collections
  std::vector<CollectionData> collections;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(CollectionConfiguration, (), (packsToUnlock, collectionPacks), levelDisplayCollection, collections)
};

}  // namespace events::collections
