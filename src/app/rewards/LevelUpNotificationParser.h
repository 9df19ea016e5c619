#pragma once

#include "LevelUpNotificationHandler.h"

namespace app {

// Lets the player have what a new level brings: higher bets, new slots, a journey.
class LevelUpNotificationParser : public LevelUpNotificationHandler {
 public:
  static constexpr int TARGET_LEVEL = 5;  // from which a player counts as won over

  std::shared_ptr<IAction> TryProcessLevelUp(const LevelUpToProcess& item) override;

  // For levels that are gained elsewhere.
  static void TrackGameEvents(const LevelUpData& data);
  static void ProvideLevelUpReward(const LevelUpData& data, ISlotMachine& slotMachine, bool showHint);
  static void ApplyNewBetsIfNeeded(const LevelUpData& data, ISlotMachine& slotMachine);
  static bool HasBetsOfQuest(const ISlotMachine& slotMachine);  // which no level raises
  // Opens the new slots; may have no action.
  static std::shared_ptr<IAction> CreateNewSlotAvailableWindowIfAny(std::shared_ptr<const LevelUpData> data,
                                                                    bool hasQuest);

  DESCRIBE(LevelUpNotificationParser, (LevelUpNotificationHandler))
};

}  // namespace app
