#include "IndianaDisposeItemAnimation.h"

#include "IndianaFreeSpinWildIcon.h"
#include "app/slot/Actions.h"
#include "engine/motion/Tween.h"

namespace themes::indiana {

REGISTER(IndianaDisposeItemAnimation)

IndianaDisposeItemAnimation::Action IndianaDisposeItemAnimation::GetAnimationBeforeDispose(
    slot_machine::IReelWindowVisual&, int, const Item& item) {
  if (item->ItemId() != freeWildItemId || IndianaFreeSpinWildIcon::Multiplier() <= 1) return {};
  return std::make_shared<app::CoroutineAction>([=, this] { return SendMultiplier(item); }, this);
}

engine::Task<> IndianaDisposeItemAnimation::SendMultiplier(Item item) {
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
  Run(ShowRubble(stone.transform.WorldPosition()));
  co_await engine::Tween::Scale(stone, 0, crumbleTime).SetEase(engine::Ease::InBack);
  stone.SetActive(false);
  stone.transform.SetScale(1);  // it comes back as another one
  co_await engine::Seconds(delayNextSpin - crumbleTime);
}

engine::Task<> IndianaDisposeItemAnimation::ShowRubble(engine::Vector3 place) {
  constexpr double time = 0.8;
  const engine::Ref<engine::SceneObject> shown = &rubble->Clone(Owner());
  place.z -= 1;
  shown->transform.SetWorldPosition(place);
  shown->SetActive(true);
  co_await engine::Seconds(time);
  shown->Destroy();
}

}  // namespace themes::indiana
