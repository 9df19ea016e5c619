/*
 * Remembers at a press where the list and the finger are, then measures the finger's way sideways
 * in each frame. Beyond the threshold it cancels the press and scrolls the list back.
 */
#include "ToolkitScrollDragAndDropDokatka.h"

#include <cmath>

#include "engine/World.h"

namespace ui {

REGISTER(ToolkitScrollDragAndDropDokatka)

void ToolkitScrollDragAndDropDokatka::OnCreate() {
  // OnUpdate uses both without a check, so it must not run when one is absent.
  if (!uiItem || !scroll) return SetEnabled(false);
  _pressed = uiItem->Pressed.Connect([this] {
    _rememberScrollPos = scroll->Value();
    _pressedAt = uiItem->ScreenPosition().x;
  });
}

void ToolkitScrollDragAndDropDokatka::OnUpdate() {
  const float way = std::abs(uiItem->ScreenPosition().x - _pressedAt);
  // With 0.05 and a screen 1000 wide, the finger has to go more than 50.
  if (!uiItem->IsPressed() || way <= dragTresholdNormalized * GetWorld().screen.x) return;
  uiItem->CancelPress();
  scroll->ScrollTo(_rememberScrollPos, duration);
}

}  // namespace ui
