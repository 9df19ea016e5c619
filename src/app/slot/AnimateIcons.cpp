/*
 * Picks icons of the machine with a predicate and plays their animations as one group, then calls
 * back and completes. The id and category forms only build a predicate. The choosing happens in
 * Process, so it goes by the icons the machine has when the action plays, not when it was made. If
 * no chosen icon has an animation, a wait of the idle duration takes the group's place.
 */
#include "AnimateIcons.h"

#include "ActionExtension.h"
#include "SpinAnimationAtOnce.h"

namespace app {

using engine::Component;
using engine::Ref;

AnimateIcons::AnimateIcons(Ref<Component> containingObject, Ref<ISlotMachine> machine, Predicate predicate,
                           double idleDuration, std::function<void()> onComplete)
    : ExtraSpinAction(std::move(containingObject)),
      _machine(std::move(machine)),
      _idleDuration(idleDuration),
      _onComplete(std::move(onComplete)),
      _predicate(std::move(predicate)) {}

AnimateIcons::AnimateIcons(Ref<Component> containingObject, Ref<ISlotMachine> machine, int itemId,
                           double idleDuration, std::function<void()> onComplete)
    : AnimateIcons(std::move(containingObject), std::move(machine),
                   Predicate([itemId](const IReelItem& item) { return item.ItemId() == itemId; }),
                   idleDuration, std::move(onComplete)) {}

std::shared_ptr<AnimateIcons> AnimateIcons::AnimateIconsCategory(Ref<Component> containingObject,
                                                                 Ref<ISlotMachine> machine, int itemId,
                                                                 double idleDuration) {
  // Integer division drops the last two digits: id 312 gives category 3, which takes in 300 to
  // 399.
  constexpr int iconsOfCategory = 100;
  const Predicate isOfCategory = [category = itemId / iconsOfCategory](const IReelItem& item) {
    return item.ItemId() / iconsOfCategory == category;
  };
  return std::make_shared<AnimateIcons>(std::move(containingObject), std::move(machine), isOfCategory,
                                        idleDuration);
}

engine::Task<> AnimateIcons::Process() {
  const auto animations = std::make_shared<SpinAnimationAtOnce>();
  for (const auto& item : _machine->GetItems(_predicate))
    if (const auto animation = item->GetAnimation()) animations->Add(Linked(animation));
  if (animations->IsEmpty())
    co_await engine::Seconds(_idleDuration);
  else
    co_await ActionExtension::PlayAndWaitForCompletion(animations);
  // Called while the action still counts as in progress, so whoever waits for it goes on only
  // after the callback.
  if (_onComplete) _onComplete();
  CompleteAction();
}

}  // namespace app
