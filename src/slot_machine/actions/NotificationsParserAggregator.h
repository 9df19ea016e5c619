/*
 * Declares a parser that looks like a single one to its caller but passes the work on to its
 * handlers.
 */
#pragma once

#include <vector>

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "app/slot/NotificationsActionsAbstractParser.h"

namespace slot_machine {

// Stands for a group of notification parsers, whose actions play one after another.
class NotificationsParserAggregator : public app::NotificationsActionsAbstractParser,
                                      public app::IExtraActionApplyConfigWithContext {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
  bool ApplyConfig(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  // Asked in this order, which is also the order in which their actions play. ApplyConfig passes
  // over those without IExtraActionApplyConfigWithContext.
  std::vector<engine::Ref<app::NotificationsActionsAbstractParser>> handlers;
  DESCRIBE(NotificationsParserAggregator, (NotificationsActionsAbstractParser), handlers)
};

}  // namespace slot_machine
