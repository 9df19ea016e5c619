/*
 * Turns the level-up notifications of a spin's reply into one sequence of actions. The initializer
 * makes the parser when the spin notifications are there, registers it with them and offers the
 * same object as levelUpProcessing, where processors sign up. For each new level TryParse asks
 * them in the order of their registration.
 */
#include "LevelUpInfoParser.h"

#include <algorithm>

#include "app/connection/CommandReply.h"
#include "app/services/ServiceInitializer.h"
#include "app/slot/SlotSpinServices.h"
#include "app/slot/SpinAnimationInARow.h"

namespace app {

using framework::ArgumentNullError;

static const ServiceInitializer levelUpProcessingInitializer(
    ServiceProvider::levelUpProcessing, Needs(ServiceProvider::slotSpinNotifications),
    [](engine::Ref<ISlotSpinNotificationHandlers> notifications) {
      const auto parser = std::make_shared<LevelUpInfoParser>();
      notifications->RegisterParser(parser);
      return parser;
    });

void LevelUpInfoParser::RegisterLevelUpProcessor(std::shared_ptr<ILevelUpProcessor> levelUpProcessor) {
  if (!levelUpProcessor) throw ArgumentNullError("levelUpProcessor");
  // Duplicates aren't filtered: a processor registered twice is asked twice, and must be removed
  // twice.
  _registeredProcessors.push_back(std::move(levelUpProcessor));
}

void LevelUpInfoParser::RemoveLevelUpProcessor(const std::shared_ptr<ILevelUpProcessor>& levelUpProcessor) {
  if (!levelUpProcessor) throw ArgumentNullError("levelUpProcessor");
  const auto found = std::ranges::find(_registeredProcessors, levelUpProcessor);
  // A processor that isn't registered is passed over, as erase must not be given end().
  if (found != _registeredProcessors.end()) _registeredProcessors.erase(found);
}

std::shared_ptr<IAction> LevelUpInfoParser::TryParse(const INotificationsContainer& notifications,
                                                     engine::Ref<ISlotMachine> slotMachine) {
  using NotificationsContainerExtensions::GetNotifications;
  const auto sequence = std::make_shared<SpinAnimationInARow>();
  for (const framework::JsonObject& notification : GetNotifications(&notifications, notificationType)) {
    const LevelUpToProcess levelUp{CommandReply::Read<LevelUpData>(notification), slotMachine, notifications};
    // Goes through a copy, so that a processor may register or remove one during its call without
    // breaking the loop.
    for (const auto& processor : std::vector(_registeredProcessors))
      if (auto action = processor->TryProcessLevelUp(levelUp)) sequence->AppendAction(std::move(action));
  }
  // Null tells the caller that no processor had anything to show.
  return sequence->IsEmpty() ? nullptr : sequence;
}

}  // namespace app
