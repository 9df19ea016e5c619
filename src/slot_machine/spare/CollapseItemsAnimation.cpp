/*
 * Moves a disappearing icon by the length of its window and then, if so set, deactivates it. The
 * slide is a coroutine wrapped in an action; disposal is an empty action of zero length.
 */
#include "CollapseItemsAnimation.h"

#include <algorithm>

#include "app/slot/Actions.h"
#include "engine/motion/Tween.h"

namespace slot_machine {

REGISTER(CollapseItemsAnimation)

using engine::Vector3;

CollapseItemsAnimation::Action CollapseItemsAnimation::GetDisappearAnimation(IReelWindowVisual& window, int,
                                                                             const Item& item) {
  const auto& layout = window.GetWindow(0).Layout();
  // The distance from row 0 to the row just past the last one, so with 3 rows it is position 3
  // less position 0. Each icon moves by the same amount, whatever its row.
  const Vector3 way(layout.CalcLocalPosition(window.GetWindow(0).WindowSize()) - layout.CalcLocalPosition(0));
  return std::make_shared<app::CoroutineAction>([this, item, way] { return Collapse(item, way); }, this);
}

// The icon is gone already: there is nothing left to hide.
CollapseItemsAnimation::Action CollapseItemsAnimation::GetDisposeAnimation(IReelWindowVisual&, int,
                                                                           const Item&) {
  return std::make_shared<app::EmptyAnimation>(0);
}

// Both parameters are taken by value because the coroutine still needs them after its caller has
// returned.
engine::Task<> CollapseItemsAnimation::Collapse(Item item, Vector3 way) {
  constexpr float shortest = 0.05f;
  engine::SceneObject& icon = item->GameObject();
  // A duration under 0.05 seconds, zero included, is raised to 0.05.
  co_await engine::Tween::Move(icon, icon.transform.Position() + way, std::max(duration, shortest))
      .SetEase(easing);
  if (deactivateAtEnd) icon.SetActive(false);
}

}  // namespace slot_machine
