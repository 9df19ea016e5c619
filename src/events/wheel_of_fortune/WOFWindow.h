#pragma once

#include "DailyBonusView.h"
#include "WOFMainView.h"
#include "events/kit/EventWindow.h"
#include "framework/texts/ToolkitTextLocalizeView.h"
#include "ui/PressedLook.h"
#include "ui/texts/BaseTimer.h"

namespace events::wheel_of_fortune {

// "Next free turn in 11:59:59"
class WOFTimerView : public ui::BaseTimer {
 public:
  DESCRIBE(WOFTimerView, (BaseTimer))

 protected:
  void OnLabelUpdate() override;
};

// The great wheel, close up. One button turns it: for nothing, for a video, for a spin that was paid before,
// or it sells one.
class WOFWindow : public EventWindow<ui::WindowType::WOF, WOFPresenter> {
 public:
  // For buttons.
  void Spin();
  void OpenBank();
  void LoginToSoc();
  bool TryClose() override;                                  // not while it turns
  void TestMakeSpin() { Begin(Turn(WheelSpinType::free)); }  // for testers, whose wheel is always ready

  engine::Ref<DailyBonusView> dailyBonus;
  engine::Ref<WOFMainView> mainView;
  engine::Ref<engine::SceneObject> closeButton;
  engine::Ref<ui::PressedLook> spinButton;
  engine::Ref<engine::ITextView> spinLabel;                       // what a spin costs
  engine::Ref<engine::SceneObject> adIcon;                        // it costs a video
  engine::Ref<engine::ITextView> paidSpins;                       // how many are left
  engine::Ref<framework::ToolkitTextLocalizeView> freeSpinLabel;  // today's is still to come
  engine::Ref<WOFTimerView> timer;                                // else when the next one is
  engine::Ref<engine::SceneObject> goodLuckLabel;                 // in place of these while the wheel turns
  void OnDisable() override;
  DESCRIBE(WOFWindow, (EventWindow), dailyBonus, mainView, closeButton, spinButton, spinLabel, adIcon,
           paidSpins, freeSpinLabel, timer, goodLuckLabel, Spin, OpenBank, LoginToSoc)

 protected:
  void OnOpen() override;
  void Update(const WOFConfig& now) override;
  bool ShowsWaiting() const override { return mainView->IsTurning(); }

 private:
  void SetUsable(bool isUsable);
  void Begin(engine::Task<> task);  // nothing else can be done meanwhile
  void ShowSpin(const WOFConfig& now);
  engine::Task<> ShowPrice();
  engine::Task<> SpinOnce();
  engine::Task<> Turn(WheelSpinType type);
  engine::Task<> ShowResult(WOFResult result, std::vector<int> coinsOfSectors);

  bool _isNew = false;         // it shows nothing yet
  bool _isPriceKnown = false;  // of today's spin
  engine::Connection _ads;
};

}  // namespace events::wheel_of_fortune
