#pragma once

#include <vector>

#include "engine/Component.h"

namespace slot_machine {

// Shows other icons in place of some while a reel spins.
class ReelItemSubstitution : public engine::Component {
 public:
  virtual int TryFindSubstituteForItem(int itemId) = 0;  // the id itself when there is none
  DESCRIBE(ReelItemSubstitution, (Component))
};

// Several one after another, each for what the one before has made of the icon.
class ReelItemSubstitutionAggregator : public ReelItemSubstitution {
 public:
  int TryFindSubstituteForItem(int itemId) override {
    for (const auto& handler : handlers) itemId = handler->TryFindSubstituteForItem(itemId);
    return itemId;
  }

  std::vector<engine::Ref<ReelItemSubstitution>> handlers;
  DESCRIBE(ReelItemSubstitutionAggregator, (ReelItemSubstitution), handlers)
};

// Icons that a spin has changed come by as they were before: a sign or a hole belongs to its result alone.
class ReelItemOrigins : public ReelItemSubstitution {
 public:
  struct Change {
    int origin = 0;
    std::vector<int> changed;  // ids of what a spin makes of it
    DESCRIBE(Change, (), origin, changed)
  };
  std::vector<Change> changes;

  int TryFindSubstituteForItem(int itemId) override;
  DESCRIBE(ReelItemOrigins, (ReelItemSubstitution), changes)
};

}  // namespace slot_machine
