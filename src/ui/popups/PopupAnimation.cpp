/*
 * Slides a panel between two places, one slide at a time: Want notes the goal, Slide moves towards
 * it, and End tells the listeners and starts again if the goal has changed.
 */
#include "PopupAnimation.h"

#include "engine/World.h"

namespace ui {

REGISTER(PopupAnimation)

void PopupAnimation::Want(bool open) {
  _isWanted = open;
  if (!InProgress()) Slide();
}

void PopupAnimation::Slide() {
  // Kept for the end of this slide, as _isWanted may change while it plays.
  const bool opens = _isWanted;
  if (opens) ShowAdditionalObjects(true);
  _slide = engine::Tween::Move(*transformToAnimate, opens ? openedPosition : closedPosition,
                               opens ? openAnimationDuration : closeAnimationDuration)
               .SetEase(opens ? openCurve : closeCurve)
               .OnEnd(engine::IfAlive(this, [this, opens] { End(opens); }));
}

void PopupAnimation::End(bool isOpen) {
  if (!isOpen) ShowAdditionalObjects(false);
  GetWorld().Raise(isOpen ? OnHintOpened : OnHintClosed);
  // A listener may have called Open or Close just now and so started a slide already.
  if (_isWanted != isOpen && !InProgress()) Slide();
}

void PopupAnimation::ShowAdditionalObjects(bool visible) {
  for (const auto& object : additionalObjectsToShow)
    if (object) object->SetActive(visible);
}

}  // namespace ui
