/*
 * Moves the events' banners and corners according to which of them have buttons. The banners start
 * tweens only when their layout changes, while the corners go a step each frame.
 */
#include "LobbyBanners.h"

#include <algorithm>

#include "engine/World.h"
#include "engine/touch/CameraAnchor.h"

namespace lobby {

REGISTER(LobbyBanners)
REGISTER(LobbyCorners)

using namespace engine;

// An upright screen has other values.
void LobbyBanners::OnUpdate() {
  const Layout layout{upper->HasBtns(), lower->HasBtns(), apart, width};
  if (std::exchange(_layout, layout) == layout) return;
  constexpr double seconds = 0.4;
  // With apart at 2.8 the upper one goes to 1.4 and the lower to -1.4; one alone goes to 0.
  const Vector2 aside = layout.hasUpper && layout.hasLower ? apart / 2 : Vector2();
  Tween::Move(upper->Owner(), aside, seconds);
  Tween::Move(lower->Owner(), aside * -1, seconds);
  itemsController->SetRoomBefore(layout.hasUpper || layout.hasLower ? width : 0);
}

void LobbyCorners::OnUpdate() {
  constexpr float seconds = 0.4f;
  const float step = float(GetWorld().Now().delta) / seconds;
  const auto move = [&](const LobbyEventButtonsViewController& corner, float side, bool isAlone, float& way) {
    // The way grows or shrinks from where it is, so a corner can turn back halfway without a jump.
    way = std::clamp(way + (isAlone ? step : -step), 0.f, 1.f);
    const float eased = way * way * (3 - 2 * way);
    const auto anchor = corner.Owner().Get<CameraAnchor>();
    // The right corner goes from point 1 with offset -0.95 to point 0.5 with offset 0.
    anchor->point.x = side + (0.5f - side) * eased;
    anchor->offset.x = (side > 0 ? -inset : inset) * (1 - eased);
  };
  const bool hasLeft = left->HasBtns(), hasRight = right->HasBtns();
  move(*left, 0, areInOneRow && !hasRight, _leftWay);
  move(*right, 1, areInOneRow && !hasLeft, _rightWay);
}

}  // namespace lobby
