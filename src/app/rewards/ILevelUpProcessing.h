#pragma once

#include <memory>

#include "LevelUpData.h"
#include "app/services/ServiceProvider.h"
#include "app/slot/ISlotMachine.h"

namespace app {

// The player has reached a new level, and must be told so at this slot machine.
struct LevelUpToProcess {
  std::shared_ptr<const LevelUpData> levelUpData;
  engine::Ref<ISlotMachine> slotMachine;
  const INotificationsContainer& notifications;  // all notifications of the same reply
};

class ILevelUpProcessor {
 public:
  virtual ~ILevelUpProcessor() = default;
  // May return an action that shows it.
  virtual std::shared_ptr<IAction> TryProcessLevelUp(const LevelUpToProcess& levelUpToProcess) = 0;
};

class ILevelUpProcessing {
 public:
  virtual ~ILevelUpProcessing() = default;
  virtual void RegisterLevelUpProcessor(std::shared_ptr<ILevelUpProcessor> levelUpProcessor) = 0;
  virtual void RemoveLevelUpProcessor(const std::shared_ptr<ILevelUpProcessor>& levelUpProcessor) = 0;
};

namespace ServiceProvider {
inline constexpr Service<ILevelUpProcessing> levelUpProcessing{"levelUpProcessing"};
}

}  // namespace app
