#include "WideBackdrop.h"

#include <algorithm>

#include "engine/World.h"
#include "engine/picture/Camera.h"

namespace ui {

REGISTER(WideBackdrop)

void WideBackdrop::OnStart() {
  _picture = Owner().Get<engine::SpriteRenderer>();
  _size = _picture->LocalBounds().Size();
}

// A camera can come to see more without a change of the screen.
void WideBackdrop::OnUpdate() {
  const auto camera = engine::Camera::Showing(GetWorld(), Owner().layer);
  if (!camera) return;
  const float scale = Owner().transform.WorldScale().x, width = camera->View().Size().x * part;
  if (scale > 0) _picture->size = {std::max(_size.x, width / scale), _size.y};
}

}  // namespace ui
