/*
 * Reads the square from a spin and queues a coroutine that lays one big icon over the middle cell,
 * plays its animation once and takes it away. TryParse answers false when there is nothing to
 * show.
 */
#include "JungleSquareBigIcon.h"

#include "app/slot/Actions.h"
#include "engine/Finally.h"
#include "framework/values/Errors.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/SlotMachineExtension.h"

namespace themes::jungle {

REGISTER(JungleSquareBigIcon)

bool JungleSquareBigIcon::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  constexpr auto field = "jungle.square";
  constexpr int firstBigIcon = 11;
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return false;
  const auto square = info.spin->extra.GetObject(field);
  const int icon = square.GetInt("icon");
  // The field may be there without a square. This comes before the check of the reels, which
  // therefore need not be three in that case.
  if (icon == -1) return false;
  const auto reels = square.GetIntArray("reels");
  if (reels.size() != 3) throw framework::FormatError("A square covers three reels");
  // For reels 0, 1, 2 the icon is placed on reel 1, row 1.
  const app::ItemLocation middle(reels[1], 1);
  context.AppendAction(std::make_shared<app::CoroutineAction>(
      [=, this, machine = info.machine] { return Show(machine, middle, icon + firstBigIcon); }, this));
  return true;
}

engine::Task<> JungleSquareBigIcon::Show(engine::Ref<app::ISlotMachine> machine, app::ItemLocation middle,
                                         int iconId) {
  namespace Cells = slot_machine::SlotMachineExtension;
  const auto icon = Cells::CreateItem(*machine, middle, iconId);
  // Runs however the coroutine ends, also if it is dropped in the middle of the animation, so the
  // big icon does not stay on the reels. Either object may be gone by then, hence the test.
  const engine::Finally remove([=] {
    if (machine && icon) Cells::DisposeItem(*machine, middle, icon);
  });
  icon->GameObject().transform.Move({0, 0, -0.45f});  // before the icons and what divides their reels
  icon->GameObject().SetActive(true);
  const auto animation = slot_machine::ReelItemExtension::PlayAnimation(*icon);
  // An icon without an animation ends the wait at once and is removed.
  co_await engine::Until([&] { return !animation || !animation->InProgress(); });
}

}  // namespace themes::jungle
