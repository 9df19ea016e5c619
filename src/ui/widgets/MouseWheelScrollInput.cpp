/*
 * Tracks whether the pointer is over the background item and, while it is, turns each wheel event
 * into one step of the scroll bar or, without a bar, of the scroll.
 */
#include "MouseWheelScrollInput.h"

#include "engine/touch/Touches.h"

namespace ui {

REGISTER(MouseWheelScrollInput)

void MouseWheelScrollInput::OnEnable() {
  // While disabled it hears no PointerOut, so the old value may no longer hold.
  _isBackgroundButtonOver = false;
  if (!backgroundUIItem) return;
  _connections += backgroundUIItem->PointerIn.Connect([this] { _isBackgroundButtonOver = true; });
  _connections += backgroundUIItem->PointerOut.Connect([this] { _isBackgroundButtonOver = false; });
  _connections += engine::Touches::Wheeled().Connect([this](float notches) {
    if (_isBackgroundButtonOver) Turn(notches);
  });
}

// Just the sign counts: 3 notches move as far as 1. Up lowers the value of the scroll.
void MouseWheelScrollInput::Turn(float notches) {
  if (notches == 0) return;
  const bool isUp = notches > 0;
  if (scrollBar)
    if (isUp)
      scrollBar->StepUp();
    else
      scrollBar->StepDown();
  else
    scroll->SetValue(scroll->Value() + (isUp ? -scrollWheelFactor : scrollWheelFactor));
}

}  // namespace ui
