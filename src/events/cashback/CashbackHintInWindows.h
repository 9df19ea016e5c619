#pragma once

#include "CashbackPresenter.h"
#include "commerce/promos/CashbackHintInWindowsController.h"
#include "engine/picture/ITextView.h"
#include "ui/popups/PopupAnimation.h"
#include "ui/texts/BaseTimer.h"

namespace events::cashback {

// The player's card in a drawer at the edge of the screen, in windows that sell something with a stamp. It
// opens by a tap, and once by itself while less than three days are left.
class CashbackHintInWindows : public engine::Component {
 public:
  void ShowData(const CashbackConfig& now, bool showTutorial);
  void SwitchHint();
  void ShowInfoWindow();

  std::vector<engine::Ref<engine::SceneObject>> stamps;  // one for each place on the card
  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::SceneObject> timerView, noTimerView;
  engine::Ref<engine::ITextView> estimatedRewardLabel;
  engine::Ref<engine::SceneObject> openBtn, closeBtn;
  engine::Ref<ui::PopupAnimation> popupAnimation;
  // What the drawer says: how it works, that one stamp is missing, or that time runs out.
  engine::Ref<engine::SceneObject> tutorHint, lastStampHint, timeoutHint;
  float hintTime = 5;  // seconds
  void OnDisable() override;
  DESCRIBE(CashbackHintInWindows, (Component), stamps, timer, timerView, noTimerView, estimatedRewardLabel,
           openBtn, closeBtn, popupAnimation, tutorHint, lastStampHint, timeoutHint, hintTime, SwitchHint,
           ShowInfoWindow)

 private:
  void ResetView();
  void Slide(bool open);
  void ShowHint(const engine::Ref<engine::SceneObject>& hint);
  void HideHints();
  engine::Task<> HideHintLater();
  engine::Task<> WarnOfEnd();

  bool _wasWarned = false;  // since the window has opened
  engine::TaskHandle _hint, _warning;
};

// Shows the drawer in a window as long as the window sells something with a stamp.
class CashbackHintController : public commerce::CashbackHintInWindowsController {
 public:
  void SetPurchases(const std::vector<app::BankCard>& purchases) override;
  void Activate() override;
  void Deactivate() override { _isActive = false; }

  bool showTutorial = false;  // here players are told how it works
  void OnStart() override;
  void OnDisable() override;
  DESCRIBE(CashbackHintController, (CashbackHintInWindowsController), showTutorial)

 private:
  void Refresh();
  engine::Task<> LoadPanel();

  bool _hasCashback = false, _isActive = true;
  engine::Ref<engine::SceneObject> _place;  // of the panel; holds its bundle
  engine::Ref<CashbackHintInWindows> _panel;
  engine::Connection _change;
};

}  // namespace events::cashback
