#pragma once

#include "WOFXPayTableView.h"
#include "WOFXRewardView.h"
#include "events/kit/EventWindow.h"
#include "events/wheel_of_fortune/WOFMainView.h"
#include "ui/PressedLook.h"
#include "ui/texts/BaseTimer.h"

namespace sibling {

// The wheel of four colours, with a button for the free turn, another one for turns that are paid, and the
// colours to upgrade.
class WOFXWindow : public events::EventWindow<ui::WindowType::WOFWithUpgrades, WOFXPresenter> {
 public:
  // For buttons.
  void FreeSpin() { Play(TurnFree()); }
  void PayedSpin() { Play(TurnPaid()); }
  void OpenBank();
  void LoginToSocialNet();
  void ShowPayTable();
  void UpgradeColor(int color);
  bool TryClose() override;

  const engine::Color& ColorOf(int color) const;

  engine::Ref<events::wheel_of_fortune::WOFMainView> wheel;
  engine::Ref<engine::SceneObject> closeButton;
  engine::Ref<ui::PressedLook> freeButton, paidButton;
  engine::Ref<engine::SceneObject> freeLabel, adIcon;  // what the free turn costs
  engine::Ref<ui::BaseTimer> timer;                    // or when there is one
  engine::Ref<engine::ITextView> paidLabel;
  engine::Ref<WOFXCircleMarker> upgradesLeft;
  std::vector<engine::Ref<WOFUpgradeItem>> items;       // as the colours follow one another
  engine::Ref<engine::SceneObject> lackOfUpgradesHint;  // where upgrades come from
  engine::Ref<WOFXPayTableView> payTable;
  engine::Ref<WOFXRewardView> reward;
  engine::Ref<engine::AudioClip> upgradeSound;
  void OnDisable() override;
  DESCRIBE(WOFXWindow, (EventWindow), wheel, closeButton, freeButton, paidButton, freeLabel, adIcon, timer,
           paidLabel, upgradesLeft, items, lackOfUpgradesHint, payTable, reward, upgradeSound, FreeSpin,
           PayedSpin, OpenBank, LoginToSocialNet, ShowPayTable)

 protected:
  void OnOpen() override;
  void Update(const WOFXConfig& now) override;
  bool ShowsWaiting() const override { return wheel->IsTurning(); }

 private:
  void SetUsable(bool isUsable);
  void ShowWheel(const WOFXConfig& now, int factor);
  void ShowTurns(const WOFXConfig& now);
  engine::Task<> ShowPrice();
  engine::Task<> TurnFree();
  engine::Task<> TurnPaid();
  engine::Task<> Turn(events::wheel_of_fortune::WheelSpinType type);
  engine::Task<> ShowResult(events::wheel_of_fortune::WOFResult result, std::vector<int64_t> coins);
  engine::Task<> Upgrade(int color);
  engine::Task<> ExplainUpgrades();
  engine::Task<> Connect();

  bool _isPriceKnown = false;  // of a free turn
  engine::TaskHandle _hint;
  engine::Connection _ads;
};

}  // namespace sibling
