/*
 * Adds the bonus game to a spin's actions when the spin carries the game's field, once for each
 * spin.
 */
#include "BaseBonusGameChooser.h"

#include "app/slot/SlotMachineExtension.h"

namespace slot_machine {

void BaseBonusGameChooser::Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
                                  std::shared_ptr<const app::SlotState> slotState) {
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), BonusGameField())) return;
  // A repeated call for the spin handled last adds nothing.
  if (_taken.lock() == info.spin) return;
  BonusData things;
  GetWorld().Guard([&] { things = CheckBonusGameData(info.spin->extra); });  // the room may fail without them
  const auto data =
      CreateDataProvider(app::SlotMachineExtension::GetBet(*info.machine), std::move(things), info);
  AddExtra(slotState.get(), *data);
  context.AppendAction(MakeBonusGameSequence(this, *bonusGame, data, info, emotionsController));
  // Set last, so a call that throws earlier doesn't mark the spin as handled.
  _taken = info.spin;
}

}  // namespace slot_machine
