#pragma once

#include "UIButtonComponent.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "ui/hints/HintView.h"

namespace lobby {

// Advises players who have reached a new level and never raised their bet to do so.
class UIRaiseBetHintController : public UIAbstractBetChangeListener {
 public:
  engine::Ref<ui::HintView> hint;

  void OnStart() override;
  void IncreaseBet() override;
  void DecreaseBet() override {}
  DESCRIBE(UIRaiseBetHintController, (UIAbstractBetChangeListener), hint)

 private:
  engine::Task<> Advise();

  engine::Connection _levelUp;
};

// Shows the same hint when the server has raised the highest bet.
class UIRaiseBetHintSpinParser : public app::NotificationsActionsAbstractParser {
 public:
  engine::Ref<ui::HintView> hint;
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
  DESCRIBE(UIRaiseBetHintSpinParser, (NotificationsActionsAbstractParser), hint)
};

}  // namespace lobby
