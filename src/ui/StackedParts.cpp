#include "StackedParts.h"

#include <utility>

#include "FitText.h"
#include "engine/SceneObject.h"

namespace ui {

using namespace engine;

REGISTER(StackedParts)

void StackedParts::OnCreate() {
  _board = Owner().Get<SpriteRenderer>();
  _fullHeight = _board->size.y;
  _place = Owner().transform.Position();
}

// By then all texts are in the player's language.
void StackedParts::OnLateUpdate() {
  if (!std::exchange(_isDue, false)) return;
  float free = top;
  for (const auto& part : parts) {
    const Rect bounds = FitText::BoundsOf(*part, Owner());
    if (!part->IsActive() || bounds.IsEmpty()) continue;
    const Vector3 place = part->transform.Position();
    part->transform.SetPosition({place.x, place.y + free - bounds.max.y, place.z});
    free -= bounds.Size().y + gap;
  }
  // The upper edge stays where it is on the board, and the board's middle on that of the screen.
  const float upperEdge = _fullHeight / 2, height = upperEdge - (free + gap - bottom);
  _board->size.y = height;
  _board->pivot = {0.5f, 1 - upperEdge / height};
  Owner().transform.SetPosition(_place - Vector3(0, (_fullHeight - height) / 2, 0));
}

}  // namespace ui
