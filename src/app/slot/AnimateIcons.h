#pragma once

#include <functional>

#include "ExtraSpinAction.h"
#include "ISlotMachine.h"

namespace app {

// Plays the animations of some of the visible icons at once.
class AnimateIcons : public ExtraSpinAction {
 public:
  using Predicate = std::function<bool(const IReelItem& item)>;

  AnimateIcons(engine::Ref<engine::Component> containingObject, engine::Ref<ISlotMachine> machine,
               Predicate predicate, double idleDuration = 0.1, std::function<void()> onComplete = {});
  AnimateIcons(engine::Ref<engine::Component> containingObject, engine::Ref<ISlotMachine> machine, int itemId,
               double idleDuration = 0.1, std::function<void()> onComplete = {});

  // All icons of the hundred in which the id lies.
  static std::shared_ptr<AnimateIcons> AnimateIconsCategory(engine::Ref<engine::Component> containingObject,
                                                            engine::Ref<ISlotMachine> machine, int itemId,
                                                            double idleDuration = 0.1);

 private:
  engine::Task<> Process() override;

  engine::Ref<ISlotMachine> _machine;
  double _idleDuration;  // how long it takes when no icon moves
  std::function<void()> _onComplete;
  Predicate _predicate;
};

}  // namespace app
