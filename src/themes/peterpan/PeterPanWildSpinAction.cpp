/*
 * Remembers the reels named by a spin's "wilds", lets a big item grow on each at the end of the
 * respin, and takes the items away when the next ordinary spin starts. TryParse fills
 * _reelsWithWild, OnEndRespin queues Grow with those reels, and Grow enters what it creates in
 * _createdItems, from which OnSpinStart disposes of it.
 */
#include "PeterPanWildSpinAction.h"

#include "app/slot/Actions.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::peterpan {

REGISTER(PeterPanWildSpinAction)

using slot_machine::SlotMachineDriver;

bool PeterPanWildSpinAction::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  _reelsWithWild.clear();
  if (info.parameters->IsReSpin() || !app::ExtraContainerExtension::ContainsField(info.spin.get(), "wilds"))
    return false;
  const auto wilds = info.spin->extra.GetArray("wilds");
  for (int i = 0; i < wilds.Count(); ++i) {
    const auto cell = wilds.GetIntArray(i);
    const bool isThere = !cell.empty() && cell[0] >= 0 && cell[0] < info.machine->ReelsCount();
    // Only the reel of a cell matters, and each reel is kept once: [[1,0],[1,2],[3,1]] gives reels
    // 1 and 3. Empty cells and reels that the machine doesn't have are passed over.
    if (isThere && !std::ranges::count(_reelsWithWild, cell[0])) _reelsWithWild.push_back(cell[0]);
  }
  return false;
}

bool PeterPanWildSpinAction::OnEndRespin(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  const engine::Ref<SlotMachineDriver> machine = dynamic_cast<SlotMachineDriver*>(info.machine.Get());
  // The reels are copied, since the action runs later and TryParse clears the member at each call.
  const auto grow = [this, machine, reels = _reelsWithWild] { return Grow(machine, reels); };
  context.AppendAction(std::make_shared<app::CoroutineAction>(grow, this));
  return true;
}

engine::Task<> PeterPanWildSpinAction::Grow(engine::Ref<SlotMachineDriver> machine, std::vector<int> reels) {
  ui::AudioPlayer::PlayOneShot(fxSound);
  for (const int reel : reels) {
    const auto wild = machine->CurrentReels()->GetReel(reel).CreateItem(x3itemId);
    wild->GameObject().transform.Move({0, 0, -0.4f});
    slot_machine::ReelItemExtension::PlayAnimation(*wild);
    _createdItems[reel] = wild;
  }
  co_await engine::Seconds(durationFX);
}

bool PeterPanWildSpinAction::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // A respin belongs to the spin before it, so the wilds stay.
  if (info.parameters->IsReSpin()) return false;
  const auto& reels = dynamic_cast<SlotMachineDriver&>(*info.machine).CurrentReels();
  // The map is emptied first, and each item goes back to the reel that created it.
  for (const auto& [reel, wild] : std::exchange(_createdItems, {})) reels->GetReel(reel).DisposeItem(wild);
  return false;
}

}  // namespace themes::peterpan
