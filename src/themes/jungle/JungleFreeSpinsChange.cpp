/*
 * Builds the actions that turn icons into wilds during a respin. The special wild moves first, if
 * there is one; then the drumming character and all the replacements run side by side. When the
 * spin lacks the field, the sequence is returned empty.
 */
#include "JungleFreeSpinsChange.h"

#include "app/slot/Actions.h"
#include "app/slot/AnimateIcons.h"
#include "app/slot/SpinAnimationAtOnce.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/motion/Animator.h"
#include "slot_machine/machine/SlotMachineExtension.h"

namespace themes::jungle {

REGISTER(JungleFreeSpinsChange)

std::shared_ptr<app::IAction> JungleFreeSpinsChange::Create(engine::Ref<app::ISlotMachine> machine,
                                                            Respin respin) {
  constexpr auto field = "jungle.mowgli";
  const auto result = respin->Spin();
  const auto steps = std::make_shared<app::SpinAnimationInARow>();
  if (!app::ExtraContainerExtension::ContainsField(result.get(), field)) return steps;

  if (specialWildIconId >= 0)
    steps->AppendAction(std::make_shared<app::AnimateIcons>(this, machine, specialWildIconId));
  // One step of the row that holds many actions at once, so the delays in Change all count from
  // the same moment.
  const auto drumming = steps->Enqueue(std::make_shared<app::SpinAnimationAtOnce>());
  drumming->Add(std::make_shared<app::EnableGameObject>(character, 0, characterAnimLength, this));
  for (const auto& cell : app::ExtraSpinActionsParserExtension::GetLocations(result->extra.GetArray(field)))
    drumming->Add(std::make_shared<app::CoroutineAction>([=, this] { return Change(machine, cell); }, this));
  return steps;
}

engine::Task<> JungleFreeSpinsChange::Change(engine::Ref<app::ISlotMachine> machine, app::ItemLocation cell) {
  // With the default delays reel 0 changes after 0.3 s and reel 4 after 0.7 s.
  co_await engine::Seconds(delayBeforeReplace + reelDelay * float(cell.reelNumber));
  const auto wild = slot_machine::SlotMachineExtension::ReplaceItem(*machine, cell, wildIconId);
  const auto animator = wild->GameObject().Get<engine::Animator>();
  // The wild is already in place here; without an animator there is just nothing to wait for.
  if (!animator) co_return;
  animator->SetTrigger("Show");
  co_await engine::Seconds(wildIconShowAnimLength);
}

}  // namespace themes::jungle
