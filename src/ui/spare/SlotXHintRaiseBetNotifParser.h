#pragma once

#include "app/slot/NotificationsActionsAbstractParser.h"
#include "ui/hints/HintView.h"

namespace ui {

// Shows its hint when the server advises a higher bet.
class SlotXHintRaiseBetNotifParser : public app::NotificationsActionsAbstractParser {
 public:
  engine::Ref<HintView> hint;
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
  DESCRIBE(SlotXHintRaiseBetNotifParser, (NotificationsActionsAbstractParser), hint)
};

}  // namespace ui
