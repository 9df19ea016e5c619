/*
 * Offers one method for each moment of a spin, its respins and its free spins. Each of them only
 * picks a hook of the parser, and Raise does the work, so a new event needs a method here and a
 * hook there.
 */
#pragma once

#include <vector>

#include "EventHandlers.h"

namespace slot_machine {

// Tells all stages, in their order, what happens to a spin, and queues what their plug-ins want to show.
class SlotMachineEvents {
 public:
  using Spin = std::shared_ptr<const app::IExtraContainer>;
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;

  SlotMachineEvents(engine::Ref<app::ISlotMachine> slotMachine, std::vector<const EventHandlers*> stages,
                    IActionQueue& queue);

  void OnBeforePlayLinesAnimation(Parameters parameters) const;
  void OnEndAllRespins(Spin spin, Parameters parameters) const;
  void OnEndRespin(Spin spin, Parameters parameters) const;
  void OnFreeSpinsEnd(Spin spin, Parameters parameters) const;
  void OnFreeSpinsStart() const;
  void OnSpinEnd(Spin spin, Parameters parameters) const;
  void OnSpinStart(Parameters parameters) const;
  void OnStartRespin(Spin spin, Parameters parameters) const;

 private:
  using Parser = app::ExtraSpinActionsParserAbstract;
  using Hook = bool (Parser::*)(const app::SpinInfo& info, app::IExtraSpinActionsContext& context);
  // Spin and parameters may be null and reach the parser as they are.
  void Raise(Hook hook, Spin spin, Parameters parameters) const;

  engine::Ref<app::ISlotMachine> _slotMachine;
  // Not owned: the handlers have to outlive this object. None may be null, as Raise uses each
  // without a check.
  std::vector<const EventHandlers*> _stages;
  ActionQueue _queue;
};

}  // namespace slot_machine
