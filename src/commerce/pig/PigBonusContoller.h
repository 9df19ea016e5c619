#pragma once

#include "PigBonusLook.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "engine/motion/Animator.h"
#include "lobby/hud/BaseUIComponent.h"
#include "ui/hints/HintView.h"
#include "ui/texts/BaseTimer.h"

namespace commerce {

// The piggy bank as a button; each of its looks has one.
class PigBonusButton : public engine::Component {
 public:
  void OpenWindow() { engine::Fire(openWindow); }
  std::function<void()> openWindow;

  engine::Ref<engine::Animator> pigAnimator;  // "deposite" drops a coin into it
  engine::Ref<ui::BaseTimer> timer;           // of a sale
  DESCRIBE(PigBonusButton, (Component), pigAnimator, timer, OpenWindow)
};

// Keeps the piggy bank on the slot's display. It opens its window by itself when a sale begins.
class PigBonusContoller : public lobby::BaseUIComponent {
 public:
  void Init(Presenter presenter) override;
  void OpenWindow();
  void PlayDepositeAnimation();  // unless the pig is full

  engine::Ref<ui::HintView> pigIsLockedHint;
  DESCRIBE(PigBonusContoller, (BaseUIComponent), pigIsLockedHint, OpenWindow)

 private:
  void OnConfigUpdate();
  void SetData(engine::SceneObject& button);

  std::optional<PigBonusLook> _look;
};

// Lets the pig take its part of each bet that is paid.
class PigBonusSpinParser : public app::ExtraSpinActionsParserAbstract {
 public:
  engine::Ref<PigBonusContoller> controller;
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  DESCRIBE(PigBonusSpinParser, (ExtraSpinActionsParserAbstract), controller)
};

// Hears from each spin how much is in the pig.
class PigBonusNotificationParser : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;
  DESCRIBE(PigBonusNotificationParser, (NotificationsActionsAbstractParser))
};

}  // namespace commerce
