#include "LobbyBanners.h"

namespace lobby {

REGISTER(LobbyBanners)

using namespace engine;

// An upright screen has other values.
void LobbyBanners::OnUpdate() {
  const Layout layout{upper->HasBtns(), lower->HasBtns(), apart, width};
  if (std::exchange(_layout, layout) == layout) return;
  constexpr double seconds = 0.4;
  const Vector2 aside = layout.hasUpper && layout.hasLower ? apart / 2 : Vector2();
  Tween::Move(upper->Owner(), aside, seconds);
  Tween::Move(lower->Owner(), aside * -1, seconds);
  itemsController->SetRoomBefore(layout.hasUpper || layout.hasLower ? width : 0);
}

}  // namespace lobby
