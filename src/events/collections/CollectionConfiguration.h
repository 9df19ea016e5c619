#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "framework/json/Json.h"
#include "framework/values/DateTime.h"

namespace app {

struct CollectionCard {
  explicit CollectionCard(const framework::JsonObject& data);

  std::string code;
  std::string name;
  std::string description;
  int year = 0;
  bool isCollected = false;
};

// Cards that belong together. Whoever has them all gets its reward once.
struct CollectionData {
  explicit CollectionData(const framework::JsonObject& data);

  const std::vector<CollectionCard>& GetCards() const { return cards; }

  std::string code;
  std::string name;
  std::string description;
  int64_t rewardInCoins = 0;
  int x2ExpTime = 0;  // seconds of doubled experience
  std::string unlockedSlot;
  framework::DateTime starts;
  framework::DateTime finish;
  bool isCollected = false;
  bool isClaimed = false;
  std::vector<CollectionCard> cards;
};

struct CollectionConfiguration {
  explicit CollectionConfiguration(const framework::JsonObject& data);

  const CollectionData* GetCollection(std::string_view code) const;  // none, and logged, when unknown

  int packsToUnlock = 0;           // that wait to be opened
  int levelDisplayCollection = 0;  // from which players see collections
  std::vector<CollectionData> collections;
};

}  // namespace app
