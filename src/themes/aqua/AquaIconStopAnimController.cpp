/*
 * When a reel stops, plays the stop animation of the icons in it that will be held, and shakes the
 * camera for one chosen reel.
 */
#include "AquaIconStopAnimController.h"

#include "slot_machine/reel_actions/FreezableIcon.h"
#include "slot_machine/reels/IReelWindowVisual.h"

namespace themes::aqua {

REGISTER(AquaIconStopAnimController)

void AquaIconStopAnimController::OnReelStop(
    const std::shared_ptr<app::ISlotMachineSpinParameters>& parameters,
    slot_machine::IReelWindowVisual& visual) {
  const bool isSeries = parameters->IsFreeSpin() || parameters->IsReSpin();
  const auto reels = visual.GetReelNumbers();
  for (const auto& cell : freezeIcons->FindLocations(*parameters)) {
    const auto window = std::ranges::find(reels, cell.reelNumber);
    const bool shakes = cell.reelNumber == reelForCameraShake;
    // Cells of other windows are skipped; a plain spin reacts only on the reel that shakes.
    if (window == reels.end() || !(isSeries || shakes)) continue;
    const auto item = visual.GetItem(int(window - reels.begin()), cell.windowPos);
    if (const auto icon = item->GameObject().Get<slot_machine::FreezableIcon>()) icon->PlayStopAnimation();
    // A second held cell on the same reel doesn't restart a running shake.
    if (shakes && cameraShakeAnimation && !cameraShakeAnimation->InProgress()) cameraShakeAnimation->Play();
  }
}

}  // namespace themes::aqua
