/*
 * Gives each disposed icon an action that waits its turn, starts an effect at its place and hides
 * it partway through. The effect runs as a task of its own, so the action ends once the icon is
 * hidden.
 */
#include "PiratesDisposeItemsAnimation.h"

#include "app/slot/Actions.h"
#include "slot_machine/bonus_room/PooledObject.h"

namespace slot_machine {

REGISTER(PiratesDisposeItemsAnimation)

PiratesDisposeItemsAnimation::Action PiratesDisposeItemsAnimation::GetDisposeAnimation(
    IReelWindowVisual& window, int windowPos, const Item& item) {
  // By default reel 2, row 1 waits 0.1 * 2 + 0.1 * 1 = 0.3 s.
  const double delay =
      disposeXTimeStep * float(window.GetWindow(0).ReelNumber()) + disposeYTimeStep * float(windowPos);
  return std::make_shared<app::CoroutineAction>([=, this] { return Dispose(item, delay); }, this);
}

engine::Task<> PiratesDisposeItemsAnimation::Dispose(Item item, double delay) {
  co_await engine::Seconds(delay);
  Run(ShowEffect(item->GameObject().transform.WorldPosition()));
  co_await engine::Seconds(waitBeforeDispose);
  item->GameObject().SetActive(false);
}

// The cascade goes on while the effect ends.
engine::Task<> PiratesDisposeItemsAnimation::ShowEffect(engine::Vector3 place) {
  if (!_pool) _pool = std::make_shared<framework::Pool>(disposeItemInstance);
  // Held until the wait below is over, so the object stays with this effect for that time.
  const PooledObject effect(_pool);
  effect->transform.SetWorldPosition(place - engine::Vector3{0, 0, 0.6f});
  effect->SetActive(true);
  co_await engine::Seconds(waitBeforeDispose + waitAfterDispose);
}

}  // namespace slot_machine
