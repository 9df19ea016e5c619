/*
 * Answers a reply that offers the fan choice by appending one action with two parts: the peacocks'
 * performance and the picking of a feather. The parts run side by side, so the feathers can fly
 * out while the fans open. The action lasts until both are done, which means at least until the
 * player has picked.
 */
#include "CabaretFanParser.h"

#include "CabaretBigIcons.h"
#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationAtOnce.h"
#include "slot_machine/machine/SlotMachineExtension.h"

namespace themes::cabaret {

REGISTER(CabaretFanParser)

void CabaretFanParser::Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
                              std::shared_ptr<const app::SlotState>) {
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), CabaretFanSelectController::choice))
    return;
  std::vector<app::ItemLocation> peacocks;
  // The field lists reels; row 0 is the cell where each tall icon is looked up.
  for (const int reel : info.spin->extra.GetIntArray(CabaretFanSelectController::choice))
    peacocks.emplace_back(reel, 0);
  const auto both = std::make_shared<app::SpinAnimationAtOnce>();
  // The machine and the cells are captured by value, because the coroutine runs after this call
  // has returned.
  both->Add(std::make_shared<app::CoroutineAction>(
      [=, this, machine = info.machine] { return Perform(machine, peacocks); }, this));
  both->Add(cabaretFanSelectController->CreateAction(info.machine, peacocks, info.parameters));
  context.AppendAction(both);
}

engine::Task<> CabaretFanParser::Perform(engine::Ref<app::ISlotMachine> machine,
                                         std::vector<app::ItemLocation> peacocks) {
  // A cell without a peacock is passed over silently here; the select controller logs it.
  for (const auto& cell : peacocks)
    if (const auto peacock =
            slot_machine::SlotMachineExtension::GetItem(*machine, cell)->GameObject().Get<CabaretBigIcon3>())
      peacock->PlayMechanicAnimation();
  cabaretFrameController->OnPlayGirlIcon();
  co_await engine::Seconds(bigIoncAnimLength);
}

}  // namespace themes::cabaret
