#pragma once

#include <functional>
#include <string>

#include "app/slot/NotificationsActionsAbstractParser.h"

namespace slot_machine {

// Lets the server ask for data to be loaded anew after a spin: notifications of the type "commands" name the
// commands. The features that know how say so once:
//
//   SendRequestSpinParser::OnCommand("purchase.configuration", [] { ... });
//
// A command that nobody knows does nothing.
class SendRequestSpinParser : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;

  static void OnCommand(const std::string& command, std::function<void()> sendRequest);

  DESCRIBE(SendRequestSpinParser, (NotificationsActionsAbstractParser))
};

}  // namespace slot_machine
