#pragma once

#include <functional>

#include "ActionQueue.h"
#include "Plugins.h"

namespace slot_machine {

// A stage of a machine's plug-ins: asks them what they want to show.
class EventHandlers {
 public:
  using OnSlotMachineEvent = std::function<bool(app::ExtraSpinActionsParserAbstract& parser,
                                                app::IExtraSpinActionsContext& context)>;
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;

  // The list belongs to the caller, who may change it.
  EventHandlers(engine::Ref<app::ISlotMachine> driver, const Plugins& handlers, IActionQueue& queue);

  // Return what the plug-ins append, for the caller to queue; nothing when no plug-in has anything.
  std::shared_ptr<app::IAction> ProcessEvent(const OnSlotMachineEvent& handler) const;
  std::shared_ptr<app::IAction> GetExtraAction(std::shared_ptr<const app::IExtraContainer> spin,
                                               Parameters parameters) const;

  // Ask the plug-ins and queue what they append.
  void ApplyExtraActionConfig(std::shared_ptr<const app::IExtraContainer> configuration) const;
  void ApplyExtraActionState(std::shared_ptr<const app::IExtraContainer> state) const;
  void MakeChoices(std::shared_ptr<const app::SlotSpinChoice> spinChoice, Parameters parameters,
                   std::shared_ptr<const app::SlotState> slotState) const;

 private:
  engine::Ref<app::ISlotMachine> _driver;
  const Plugins& _handlers;
  ActionQueue _queue;
};

}  // namespace slot_machine
