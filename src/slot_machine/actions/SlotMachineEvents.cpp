/*
 * Turns each event of a spin into a pointer to the parser method of the same name and leaves the
 * rest to Raise, which takes it through the stages and queues the actions they return. An event
 * without a spin or parameters passes null for them, so a parser has to expect null there.
 */
#include "SlotMachineEvents.h"

namespace slot_machine {

SlotMachineEvents::SlotMachineEvents(engine::Ref<app::ISlotMachine> slotMachine,
                                     std::vector<const EventHandlers*> stages, IActionQueue& queue)
    : _slotMachine(std::move(slotMachine)), _stages(std::move(stages)), _queue(queue) {}

// All stages get the same info. The lambda holds it and hook by reference, so a stage may call it
// only until Raise returns, not from an action that runs later.
void SlotMachineEvents::Raise(Hook hook, Spin spin, Parameters parameters) const {
  const app::SpinInfo info{_slotMachine, std::move(spin), std::move(parameters)};
  for (const EventHandlers* stage : _stages) {
    // A stage that returns no action leaves no entry in the queue.
    _queue.EnqueueIfNotNull(stage->ProcessEvent([&](Parser& parser, app::IExtraSpinActionsContext& context) {
      return (parser.*hook)(info, context);
    }));
  }
}

void SlotMachineEvents::OnBeforePlayLinesAnimation(Parameters parameters) const {
  Raise(&Parser::OnBeforePlayLinesAnimation, nullptr, std::move(parameters));
}
void SlotMachineEvents::OnEndAllRespins(Spin spin, Parameters parameters) const {
  Raise(&Parser::OnEndAllRespins, std::move(spin), std::move(parameters));
}
void SlotMachineEvents::OnEndRespin(Spin spin, Parameters parameters) const {
  Raise(&Parser::OnEndRespin, std::move(spin), std::move(parameters));
}
void SlotMachineEvents::OnFreeSpinsEnd(Spin spin, Parameters parameters) const {
  Raise(&Parser::OnFreeSpinsEnd, std::move(spin), std::move(parameters));
}
void SlotMachineEvents::OnFreeSpinsStart() const { Raise(&Parser::OnFreeSpinsStart, nullptr, nullptr); }
void SlotMachineEvents::OnSpinEnd(Spin spin, Parameters parameters) const {
  Raise(&Parser::OnSpinEnd, std::move(spin), std::move(parameters));
}
void SlotMachineEvents::OnSpinStart(Parameters parameters) const {
  Raise(&Parser::OnSpinStart, nullptr, std::move(parameters));
}
void SlotMachineEvents::OnStartRespin(Spin spin, Parameters parameters) const {
  Raise(&Parser::OnStartRespin, std::move(spin), std::move(parameters));
}

}  // namespace slot_machine
