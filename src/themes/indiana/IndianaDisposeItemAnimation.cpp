/*
 * Provides two actions for an icon that is disposed of: a free-spin mask flies its multiplier to
 * the counter, and any icon shrinks away while rubble shows in its place. Both run as coroutines
 * that hold their own copy of the item handle.
 */
#include "IndianaDisposeItemAnimation.h"

#include "IndianaFreeSpinWildIcon.h"
#include "app/slot/Actions.h"
#include "engine/motion/Tween.h"
#include "slot_machine/actions/SlotUtils.h"

namespace themes::indiana {

REGISTER(IndianaDisposeItemAnimation)

IndianaDisposeItemAnimation::Action IndianaDisposeItemAnimation::GetAnimationBeforeDispose(
    slot_machine::IReelWindowVisual&, int, const Item& item) {
  if (item->ItemId() != freeWildItemId || IndianaFreeSpinWildIcon::Multiplier() <= 1) return {};
  return std::make_shared<app::CoroutineAction>([=, this] { return SendMultiplier(item); }, this);
}

engine::Task<> IndianaDisposeItemAnimation::SendMultiplier(Item item) {
  // Read once, so that the number that flies is the number added, even if it changes meanwhile.
  const int multiplier = IndianaFreeSpinWildIcon::Multiplier();
  co_await flyingFX->StartRewardAnimationFX(multiplier, item->GameObject().transform.WorldPosition(),
                                            multiplierCounter->GetTotalPosition());
  multiplierCounter->IncrementMultiplier(multiplier);
}

IndianaDisposeItemAnimation::Action IndianaDisposeItemAnimation::GetDisposeAnimation(
    slot_machine::IReelWindowVisual&, int, const Item& item) {
  return std::make_shared<app::CoroutineAction>([=, this] { return Crumble(item); }, this);
}

engine::Task<> IndianaDisposeItemAnimation::Crumble(Item item) {
  engine::SceneObject& stone = item->GameObject();
  const auto place = stone.transform.WorldPosition() - engine::Vector3{0, 0, 1};
  // Not awaited, so the rubble plays while the stone shrinks.
  Run(slot_machine::SlotUtils::ShowEffect(rubble, &Owner(), place, 0.8));
  co_await engine::Tween::Scale(stone, 0, crumbleTime).SetEase(engine::Ease::InBack);
  stone.SetActive(false);
  stone.transform.SetScale(1);  // it comes back as another one
  // The rest of the delay: 0.45 - 0.25 = 0.2 seconds by default. delayNextSpin should not be below
  // crumbleTime.
  co_await engine::Seconds(delayNextSpin - crumbleTime);
}

}  // namespace themes::indiana
