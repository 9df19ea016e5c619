/*
 * Makes one visual for all windows of the group and moves it on with each update while movement is
 * enabled.
 */
#include "VisualReel.h"

#include "SlotReelWindow.h"
#include "engine/FrameRate.h"
#include "engine/World.h"

namespace slot_machine {

REGISTER(VisualReel)

void VisualReel::OnCreate() {
  if (reelWindows.empty())
    if (const auto window = Owner().Get<SlotReelWindow>()) reelWindows.push_back(window);
  // GetVisual dereferences this, so it can't be called before OnCreate.
  _visual = std::make_unique<ReelWindowVisual>(spinAnimation);
  for (const auto& window : reelWindows) _visual->Attach(*window);
}

void VisualReel::OnUpdate() {
  if (!_visual->IsAtRest()) engine::FrameRate::KeepFull();
  if (_visual->isMoveEnable) _visual->Update(GetWorld().Now().smooth);
}

VisualReel::Place VisualReel::GetVisual(int reelNumber) const {
  // Window 0 is a valid place; what is tested is whether one was found.
  const auto windowIndex = _visual->GetWindowIndexByReelNumber(reelNumber);
  return windowIndex ? Place{_visual.get(), *windowIndex} : Place();
}

}  // namespace slot_machine
