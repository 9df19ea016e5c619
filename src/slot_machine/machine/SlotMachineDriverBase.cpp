/*
 * Sorts queued actions into spins and everything else, and lets spins advance only in frames in
 * which the other queue reports no work. OnCreate has to run first: it builds the plug-in handlers
 * and _events, which the later stages use and without which Enqueue throws.
 */
#include "SlotMachineDriverBase.h"

#include "framework/values/Errors.h"

namespace slot_machine {

void SlotMachineDriverBase::OnCreate() {
  const auto machine = GetSlotMacineInterface();
  _spinStageHandlers.emplace(machine, spinStageActions, *this);
  _finalizationStageHandlers.emplace(machine, finalizationStageActions, *this);
  _configBeforeReelsHandlers.emplace(machine, configPreReelsHandlers, *this);
  // Takes pointers to two of the handlers, so these must be in place already and must not be
  // replaced afterwards.
  _events.emplace(
      machine, std::vector<const EventHandlers*>{&*_spinStageHandlers, &*_finalizationStageHandlers}, *this);
  UpdateSlotGameCommands();
}

void SlotMachineDriverBase::Enqueue(std::shared_ptr<app::IAction> action) {
  if (!_events) throw framework::Error("Queue in slot machine is not inited yet");
  if (!action) return;
  const bool isSpin = dynamic_cast<app::ISpinAction*>(action.get()) != nullptr;
  (isSpin ? _pendedSpins : _actionsToProcess).Enqueue(std::move(action));
}

void SlotMachineDriverBase::OnUpdate() {
  // While the first Update returns true, the second isn't called at all, which is what makes spins
  // wait.
  if (_actionsToProcess.Update() || _pendedSpins.Update()) return;
  const int version = _actionsToProcess.Version() + _pendedSpins.Version();
  // Compares the sum of both versions with that of the last rest, so a long idle time calls
  // OnSlotBecomeIdle once and not in each frame.
  if (std::exchange(_versionAtRest, version) != version) OnSlotBecomeIdle();
}

void SlotMachineDriverBase::Stop() {
  _pendedSpins.Clear();
  _pendedSpins.Update();  // drops a finished one
}

void SlotMachineDriverBase::ApplyConfigActionsBeforeReels(const app::SlotConfigurationResult& data) {
  _configBeforeReelsHandlers->ApplyExtraActionConfig(data.configuration);
  _configBeforeReelsHandlers->ApplyExtraActionState(data.state);
}

void SlotMachineDriverBase::ApplyConfigActions(const app::SlotConfigurationResult& data,
                                               Parameters parameters) {
  _spinStageHandlers->ApplyExtraActionConfig(data.configuration);
  _spinStageHandlers->ApplyExtraActionState(data.state);
  _spinStageHandlers->MakeChoices(data.choices, std::move(parameters), data.state);
  _finalizationStageHandlers->ApplyExtraActionConfig(data.configuration);
  _finalizationStageHandlers->ApplyExtraActionState(data.state);
}

void SlotMachineDriverBase::ProcessSpinStage(Parameters parameters) {
  // Read in a statement of its own: within one call, parameters might be moved from before Spin()
  // is asked.
  auto spin = parameters->Spin();
  _queue.EnqueueIfNotNull(_spinStageHandlers->GetExtraAction(std::move(spin), std::move(parameters)));
}

void SlotMachineDriverBase::ProcessFinalizationStage(Parameters parameters) {
  auto spin = parameters->Spin();
  auto action = _finalizationStageHandlers->GetExtraAction(std::move(spin), std::move(parameters));
  if (!action) return;
  // Queued ahead of the action rather than called now, so it runs when the stage's turn comes, and
  // does nothing if the machine is gone by then.
  _queue.Enqueue(engine::IfAlive(this, [this] { OnBeforeFinalizationStage(); }));
  _queue.Enqueue(std::move(action));
}

void SlotMachineDriverBase::MakeChoices(Parameters parameters) {
  auto choice = parameters->Choice();
  _spinStageHandlers->MakeChoices(std::move(choice), std::move(parameters), nullptr);
}

}  // namespace slot_machine
