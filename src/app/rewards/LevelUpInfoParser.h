/*
 * Joins two roles in one object: the spin's notifications call it as a parser, and others register
 * their processors with it through ILevelUpProcessing.
 */
#pragma once

#include <string_view>
#include <vector>

#include "ILevelUpProcessing.h"
#include "app/slot/NotificationsActionsAbstractParser.h"

namespace app {

// Lets all processors show each new level that a spin's reply tells of.
class LevelUpInfoParser : public engine::Object,
                          public INotificationsActionsParser,
                          public ILevelUpProcessing {
 public:
  static constexpr std::string_view notificationType = "levelUp";

  std::shared_ptr<IAction> TryParse(const INotificationsContainer& notifications,
                                    engine::Ref<ISlotMachine> slotMachine) override;
  void RegisterLevelUpProcessor(std::shared_ptr<ILevelUpProcessor> levelUpProcessor) override;
  void RemoveLevelUpProcessor(const std::shared_ptr<ILevelUpProcessor>& levelUpProcessor) override;

 private:
  // Kept in order of registration, which is also the order of the actions for one level. Ownership
  // is shared, so a processor lives at least until it is removed.
  std::vector<std::shared_ptr<ILevelUpProcessor>> _registeredProcessors;
};

}  // namespace app
