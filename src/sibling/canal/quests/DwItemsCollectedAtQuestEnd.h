#pragma once

#include "engine/Task.h"
#include "events/quests/SlotXQuest.h"

namespace sibling::canal {

// What a quest has brought, by the numbers of the finds and of the fortune teller's tokens.
struct CollectionItems {
  std::vector<int> items, itemsGivenByBooster;
  std::vector<int> tokens, tokensGivenByBooster;
  void OnRead(const framework::JsonObject& news);
  DESCRIBE(CollectionItems, (), (items, ids), itemsGivenByBooster, (tokens, zoltanTokens),
           (tokensGivenByBooster, zoltanTokensByBooster))

  bool IsEmpty() const { return *this == CollectionItems(); }
  bool operator==(const CollectionItems&) const = default;
};

struct QuestEnd {
  CollectionItems found;
  std::vector<int> completedTasks;                        // by these finds
  std::shared_ptr<events::quests::SlotXQuest> nextQuest;  // in the same slot; none when it isn't known
};

// Learns what the end of a quest has brought. The spin that ended it has told that; when its answer got lost,
// it is seen from what the player has now and hadn't before.
namespace DwItemsCollectedAtQuestEnd {
engine::Task<QuestEnd> Learn(std::shared_ptr<const events::quests::SlotXQuest> quest);
}

}  // namespace sibling::canal
