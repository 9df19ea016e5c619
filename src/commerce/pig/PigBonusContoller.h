#pragma once

#include "PigBonusLook.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/motion/Animator.h"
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

// Keeps the piggy bank beside the reels, and lets it take its part of each bet. It opens the window by itself
// when a sale begins.
class PigBonusContoller : public app::ExtraSpinActionsParserAbstract {
 public:
  void OpenWindow();

  engine::Ref<ui::HintView> pigIsLockedHint;
  void OnStart() override;
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  DESCRIBE(PigBonusContoller, (ExtraSpinActionsParserAbstract), pigIsLockedHint, OpenWindow)

 private:
  void OnConfigUpdate();
  engine::Task<> ShowSale();
  void SetData(engine::SceneObject& button);

  std::optional<PigBonusLook> _look;
  engine::Connection _configUpdate;
  engine::TaskHandle _opening;
};

}  // namespace commerce
