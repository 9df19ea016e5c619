/*
 * Wraps three lists of plug-ins and passes them rules, spins and choices at the moments that the
 * machine names. Actions that come back for a spin go into the queue.
 */
#include "SlotMachineStages.h"

namespace slot_machine {

SlotMachineStages::SlotMachineStages(engine::Ref<app::ISlotMachine> machine, const Lists& plugins,
                                     IActionQueue& queue)
    : _queue(queue),
      _beforeReels(machine, plugins.beforeReels, queue),
      _spin(machine, plugins.spin, queue),
      _finalization(machine, plugins.finalization, queue),
      _events(machine, {&_spin, &_finalization}, queue) {}

void SlotMachineStages::ApplyConfigBeforeReels(const app::SlotConfigurationResult& rules) const {
  _beforeReels.ApplyExtraActionConfig(rules.configuration);
  _beforeReels.ApplyExtraActionState(rules.state);
}

void SlotMachineStages::ApplyConfig(const app::SlotConfigurationResult& rules, Parameters nextSpin) const {
  _spin.ApplyExtraActionConfig(rules.configuration);
  _spin.ApplyExtraActionState(rules.state);
  // Choices left open in the loaded state belong to the next spin, so its parameters go along with
  // them.
  _spin.MakeChoices(rules.choices, std::move(nextSpin), rules.state);
  _finalization.ApplyExtraActionConfig(rules.configuration);
  _finalization.ApplyExtraActionState(rules.state);
}

void SlotMachineStages::ProcessSpin(const Parameters& spin) const {
  _queue.EnqueueIfNotNull(_spin.GetExtraAction(spin->Spin(), spin));
}

void SlotMachineStages::FinalizeSpin(const Parameters& spin, std::function<void()> beforeAll) const {
  auto action = _finalization.GetExtraAction(spin->Spin(), spin);
  if (!action) return;
  // Queued just ahead of the action, not called here, so it runs when its turn comes. Without an
  // action the early return leaves it uncalled.
  _queue.Enqueue(std::move(beforeAll));
  _queue.Enqueue(std::move(action));
}

void SlotMachineStages::MakeChoices(const Parameters& spin) const {
  // Passes no state, unlike ApplyConfig, which has a fresh one from the rules.
  _spin.MakeChoices(spin->Choice(), spin, nullptr);
}

}  // namespace slot_machine
