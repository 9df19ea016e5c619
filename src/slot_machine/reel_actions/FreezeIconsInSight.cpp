/*
 * Keeps held icons visible between spins by ignoring requests to hide them, and lets each
 * FreezableIcon play its own closing and opening. The parser calls Show(true) after a state is
 * applied and, as a step followed by a pause, after a spin that names cells.
 */
#include "FreezeIconsInSight.h"

#include "FreezableIcon.h"
#include "app/slot/Actions.h"

namespace slot_machine {

REGISTER(FreezeIconsInSight)
REGISTER(ExtraSpinActionFreezeIconsInSight)

void FreezeIconsInSight::OnShow(app::IReelItem& item, bool show) {
  // Show(false) leaves the copies in sight, but FreezeIcons still remembers it, so copies added
  // later start inactive until the next Show(true).
  if (!show) return;
  item.GameObject().SetActive(true);
  if (const auto icon = item.GameObject().Get<FreezableIcon>()) icon->ShowBackground();
}

std::shared_ptr<app::IAction> FreezeIconsInSight::CreateHideAction(app::IReelItem& item) {
  const auto icon = item.GameObject().Get<FreezableIcon>();
  return icon ? icon->CreateHideAction(hideTime) : nullptr;
}

std::vector<app::ItemLocation> ExtraSpinActionFreezeIconsInSight::FindLocations(
    const app::ISlotMachineSpinParameters& spin) const {
  // The order matters: the spin is only looked into once its data have arrived, and the field is
  // only read if it is there.
  const bool hasSome =
      spin.DataAreArrived() && app::ExtraContainerExtension::ContainsField(spin.Spin().get(), FieldName());
  return hasSome ? GetLocations(spin.Spin()->extra) : std::vector<app::ItemLocation>();
}

void ExtraSpinActionFreezeIconsInSight::ApplyState(const Info& info) {
  ExtraSpinActionFreezeIcons::ApplyState(info);
  freezeIconsComponent->Show(true);
}

void ExtraSpinActionFreezeIconsInSight::AddAditionalActions(const Info& info, Context& context) {
  if (FindLocations(*info.parameters).empty()) return;
  context.AppendAction(std::make_shared<app::AnonymousAction>(
      engine::IfAlive(this, [this] { freezeIconsComponent->Show(true); })));
  context.AppendAction(std::make_shared<app::EmptyAnimation>(delayLength));
}

}  // namespace slot_machine
