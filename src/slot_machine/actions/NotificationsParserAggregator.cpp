/*
 * Hands notifications and rule changes on to the handlers through ForEach, so one that throws is
 * reported and the others still have their turn.
 */
#include "NotificationsParserAggregator.h"

#include "Plugins.h"

namespace slot_machine {

REGISTER(NotificationsParserAggregator)

std::shared_ptr<app::IAction> NotificationsParserAggregator::TryParse(
    const app::INotificationsContainer& notifications, engine::Ref<app::ISlotMachine> slotMachine) {
  std::shared_ptr<app::SpinAnimationInARow> result;
  ForEach<app::NotificationsActionsAbstractParser>(handlers, [&](auto& child) {
    auto action = child.TryParse(notifications, slotMachine);
    if (!action) return;
    // Made with the first action, so a group that has nothing to play gives null and not an empty
    // row.
    if (!result) result = std::make_shared<app::SpinAnimationInARow>();
    result->AppendAction(std::move(action));
  });
  return result;
}

bool NotificationsParserAggregator::ApplyConfig(const app::SpinInfo& info,
                                                app::IExtraSpinActionsContext& context) {
  bool appended = false;
  // The |= calls the later handlers too once one has answered true.
  ForEach<app::IExtraActionApplyConfigWithContext>(
      handlers, [&](auto& child) { appended |= child.ApplyConfig(info, context); });
  return appended;
}

}  // namespace slot_machine
