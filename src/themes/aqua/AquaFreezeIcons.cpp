/*
 * Keeps held icons visible in their bubbles and plays the effects around them. The action finds
 * the held cells in the spin's extra data, has the icons shown and adds a pause; the listener asks
 * it for the same cells when a reel stops.
 */
#include "AquaFreezeIcons.h"

#include "AquaFreezableIcon.h"
#include "app/slot/Actions.h"
#include "slot_machine/reels/IReelWindowVisual.h"

namespace themes::aqua {

REGISTER(AquaFreezeIcons)
REGISTER(AquaExtraSpinActionFreezeIcons)
REGISTER(AquaIconStopAnimController)

void AquaFreezeIcons::OnShow(app::IReelItem& item, bool show) {
  // Hiding needs nothing here, since the bubble bursts through CreateHideAction.
  if (!show) return;
  item.GameObject().SetActive(true);
  if (const auto icon = item.GameObject().Get<AquaFreezableIcon>()) icon->ShowBackground();
}

std::shared_ptr<app::IAction> AquaFreezeIcons::CreateHideAction(app::IReelItem& item) {
  const auto icon = item.GameObject().Get<AquaFreezableIcon>();
  // An icon without the bubble component has no action, so callers have to expect null.
  return icon ? icon->CreateHideAction(hideTime) : nullptr;
}

std::vector<app::ItemLocation> AquaExtraSpinActionFreezeIcons::FindLocations(
    const app::ISlotMachineSpinParameters& spin) const {
  // The order matters: the spin's result is looked at only once its data have arrived.
  const bool hasSome =
      spin.DataAreArrived() && app::ExtraContainerExtension::ContainsField(spin.Spin().get(), FieldName());
  return hasSome ? GetLocations(spin.Spin()->extra) : std::vector<app::ItemLocation>();
}

void AquaExtraSpinActionFreezeIcons::ApplyState(const Info& info) {
  ExtraSpinActionFreezeIcons::ApplyState(info);
  freezeIconsComponent->Show(true);
}

void AquaExtraSpinActionFreezeIcons::AddAditionalActions(const Info& info, Context& context) {
  if (FindLocations(*info.parameters).empty()) return;
  // The icons are shown first, then an empty animation holds the sequence for delayLength seconds.
  // IfAlive skips the call if this component is gone by then.
  context.AppendAction(std::make_shared<app::AnonymousAction>(
      engine::IfAlive(this, [this] { freezeIconsComponent->Show(true); })));
  context.AppendAction(std::make_shared<app::EmptyAnimation>(delayLength));
}

void AquaIconStopAnimController::OnReelStop(
    const std::shared_ptr<app::ISlotMachineSpinParameters>& parameters,
    slot_machine::IReelWindowVisual& visual) {
  const bool isSeries = parameters->IsFreeSpin() || parameters->IsReSpin();
  const auto reels = visual.GetReelNumbers();
  for (const auto& cell : freezeIcons->FindLocations(*parameters)) {
    const auto window = std::ranges::find(reels, cell.reelNumber);
    const bool shakes = cell.reelNumber == reelForCameraShake;
    // In free spins and respins each held cell in this window plays its animation, in a plain spin
    // only those on reelForCameraShake.
    if (window == reels.end() || !(isSeries || shakes)) continue;
    // The window counts its own reels: if it shows only reel 2, the cell (2, 1) is found at index
    // 0, row 1.
    const auto item = visual.GetItem(int(window - reels.begin()), cell.windowPos);
    if (const auto icon = item->GameObject().Get<AquaFreezableIcon>()) icon->PlayStopAnimation();
    // Several held cells on this reel start the shake only once.
    if (shakes && cameraShakeAnimation && !cameraShakeAnimation->InProgress()) cameraShakeAnimation->Play();
  }
}

}  // namespace themes::aqua
