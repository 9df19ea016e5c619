#pragma once

#include "app/slot/IAction.h"
#include "engine/motion/Animator.h"

namespace slot_machine {

// Changes a slot's set of reels before the player's eyes. Its animator has a trigger for each set, named like
// the set's object.
class ReelConfigurationSwitcher : public engine::Component {
 public:
  std::shared_ptr<app::IAction> GetAction(const std::string& triggerName);

  engine::Ref<engine::Animator> reelsSwitcher;
  float duration = 1;  // seconds
  DESCRIBE(ReelConfigurationSwitcher, (Component), reelsSwitcher, duration)

 private:
  engine::Task<> Switch(std::string triggerName);
};

}  // namespace slot_machine
