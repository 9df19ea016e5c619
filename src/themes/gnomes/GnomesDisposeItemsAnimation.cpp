/*
 * Shrinks each crystal away after a wait that grows with its reel and row, so that a wave runs
 * over the window.
 */
#include "GnomesDisposeItemsAnimation.h"

#include "app/slot/Actions.h"
#include "engine/motion/Tween.h"

namespace themes::gnomes {

REGISTER(GnomesDisposeItemsAnimation)

GnomesDisposeItemsAnimation::Action GnomesDisposeItemsAnimation::GetDisposeAnimation(
    slot_machine::IReelWindowVisual& window, int windowPos, const Item& item) {
  // With the default step, reel 2, row 1 waits 0.1 * 3 = 0.3 seconds, just as reel 1, row 2 does.
  const double delay = disposeStep * float(window.GetWindow(0).ReelNumber() + windowPos);
  return std::make_shared<app::CoroutineAction>([=, this] { return Dispose(item, delay); }, this);
}

engine::Task<> GnomesDisposeItemsAnimation::Dispose(Item item, double delay) {
  co_await engine::Seconds(delay);
  engine::SceneObject& crystal = item->GameObject();
  co_await engine::Tween::Scale(crystal, 0, waitBeforeDispose).SetEase(engine::Ease::InBack);
  // Hidden first, so that the full scale set next isn't seen.
  crystal.SetActive(false);
  crystal.transform.SetScale(1);  // it comes back as another one
  co_await engine::Seconds(waitAfterDispose);
}

}  // namespace themes::gnomes
