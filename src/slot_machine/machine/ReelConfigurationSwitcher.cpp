/*
 * Wraps a change of reels in a coroutine action that sets an animator trigger and then lasts for
 * duration seconds.
 */
#include "ReelConfigurationSwitcher.h"

#include "app/slot/Actions.h"
#include "engine/TypeInfo.h"

namespace slot_machine {

REGISTER(ReelConfigurationSwitcher)

std::shared_ptr<app::IAction> ReelConfigurationSwitcher::GetAction(const std::string& triggerName) {
  return std::make_shared<app::CoroutineAction>([this, triggerName] { return Switch(triggerName); }, this);
}

// Takes the name by value, so that the coroutine's frame has its own copy.
engine::Task<> ReelConfigurationSwitcher::Switch(std::string triggerName) {
  reelsSwitcher->SetTrigger(triggerName);
  co_await engine::Seconds(duration);
}

}  // namespace slot_machine
