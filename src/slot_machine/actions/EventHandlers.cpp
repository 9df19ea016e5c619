/*
 * Passes configurations, states, spins and choices to a machine's plug-ins. Each method packs its
 * data into a SpinInfo with the driver, then calls the plug-ins that have the matching interface.
 * Some plug-ins act at once; others append actions, which are returned to the caller or put on the
 * queue.
 */
#include "EventHandlers.h"

#include "framework/values/Errors.h"

namespace slot_machine {

using app::IExtraSpinActionsContext;
using app::SpinInfo;
using Parser = app::ExtraSpinActionsParserAbstract;

EventHandlers::EventHandlers(engine::Ref<app::ISlotMachine> driver, const Plugins& handlers,
                             IActionQueue& queue)
    : _driver(std::move(driver)), _handlers(handlers), _queue(queue) {
  if (!_driver) throw framework::ArgumentNullError("driver");
}

std::shared_ptr<app::IAction> EventHandlers::ProcessEvent(const OnSlotMachineEvent& handler) const {
  return Collect(_handlers, handler);
}

std::shared_ptr<app::IAction> EventHandlers::GetExtraAction(std::shared_ptr<const app::IExtraContainer> spin,
                                                            Parameters parameters) const {
  const SpinInfo info{_driver, std::move(spin), std::move(parameters)};
  return ProcessEvent(
      [&](Parser& parser, IExtraSpinActionsContext& context) { return parser.TryParse(info, context); });
}

void EventHandlers::ApplyExtraActionConfig(std::shared_ptr<const app::IExtraContainer> configuration) const {
  using app::IExtraActionApplyConfig;
  using app::IExtraActionApplyConfigWithContext;
  // There are no spin parameters here, so plug-ins must expect null in their place.
  const SpinInfo info{_driver, std::move(configuration), nullptr};
  ForEach<IExtraActionApplyConfig>(_handlers,
                                   [&](IExtraActionApplyConfig& parser) { parser.ApplyConfig(info); });
  // The second kind of plug-in is asked after the first has applied the configuration, and what it
  // appends waits in the queue.
  _queue.EnqueueIfNotNull(Collect<IExtraActionApplyConfigWithContext>(
      _handlers, [&](IExtraActionApplyConfigWithContext& parser, IExtraSpinActionsContext& context) {
        return parser.ApplyConfig(info, context);
      }));
}

void EventHandlers::ApplyExtraActionState(std::shared_ptr<const app::IExtraContainer> state) const {
  using app::IExtraActionApplyState;
  const SpinInfo info{_driver, std::move(state), nullptr};
  ForEach<IExtraActionApplyState>(_handlers,
                                  [&](IExtraActionApplyState& parser) { parser.ApplyState(info); });
}

void EventHandlers::MakeChoices(std::shared_ptr<const app::SlotSpinChoice> spinChoice, Parameters parameters,
                                std::shared_ptr<const app::SlotState> slotState) const {
  using app::IExtraActionChoose;
  // Leaves before the driver is touched, so a spin without choices doesn't replace its parameters.
  // The choice itself must not be null.
  if (!spinChoice->ContainsChoices()) return;
  // Set first so that plug-ins asking the driver find this spin; the pointer is moved away on the
  // next line.
  _driver->SetSpinParameters(parameters);
  const SpinInfo info{_driver, std::move(spinChoice), std::move(parameters)};
  std::shared_ptr<app::SpinAnimationInARow> actions;  // of all plug-ins together
  ForEach<IExtraActionChoose>(_handlers, [&](IExtraActionChoose& parser) {
    // Made for the first plug-in that can choose and shared by the rest. With no such plug-in it
    // stays null and nothing is queued.
    if (!actions) actions = std::make_shared<app::SpinAnimationInARow>();
    parser.Choose(info, *actions, slotState);
  });
  _queue.EnqueueIfNotNull(actions);
}

}  // namespace slot_machine
