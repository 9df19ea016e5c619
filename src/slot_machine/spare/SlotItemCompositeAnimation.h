#pragma once

#include <vector>

#include "slot_machine/icons/SlotItemAbstractAnimation.h"

namespace slot_machine {

// Several animations at once. With a duration the icon counts as done after it, while they may go on.
class SlotItemCompositeAnimation : public SlotItemAbstractAnimation {
 public:
  std::vector<engine::Ref<SlotItemAbstractAnimation>> animations;
  float duration = 0;
  DESCRIBE(SlotItemCompositeAnimation, (SlotItemAbstractAnimation), animations, duration)

 protected:
  engine::Task<> Process() override;
  void SetToInitialState() override;
};

}  // namespace slot_machine
