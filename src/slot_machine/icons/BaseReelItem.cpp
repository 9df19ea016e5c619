/*
 * Finds an icon's animation and plays, stops or queries it. The helpers ask GetAnimation afresh at
 * each call, so they act on the override while one is set, and do nothing for an icon without an
 * animation.
 */
#include "BaseReelItem.h"

#include "engine/SceneObject.h"

namespace slot_machine {

REGISTER(SimpleSlotIcon)
REGISTER(SlotReelIconReelInfo)

engine::Ref<app::IStoppableAction> BaseReelItem::GetAnimation() {
  // Comes before the stored animation, so that clearing the override brings the icon's own back.
  if (_overrideItem) return _overrideItem->GetAnimation();
  if (!_animation)
    _animation = _reelItemAnimation ? _reelItemAnimation : Owner().Get<SlotItemAbstractAnimation>();
  return _animation;
}

engine::Ref<app::IStoppableAction> ReelItemExtension::PlayAnimation(app::IReelItem& item) {
  const auto animation = item.GetAnimation();
  if (animation) animation->Play();
  return animation;
}

void ReelItemExtension::StopAnimation(app::IReelItem& item) {
  if (const auto animation = item.GetAnimation()) animation->Stop();
}

bool ReelItemExtension::IsAnimationInProgress(app::IReelItem& item) {
  const auto animation = item.GetAnimation();
  return animation && animation->InProgress();
}

}  // namespace slot_machine
