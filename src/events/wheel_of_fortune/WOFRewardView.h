#pragma once

#include "WOFPresenter.h"
#include "engine/picture/ITextView.h"
#include "ui/PressedLook.h"
#include "ui/widgets/AlignObjects.h"
#include "ui/windows/WindowOf.h"

namespace events::wheel_of_fortune {

struct WOFResultWindowInfo {
  WOFResult result;
  std::vector<int> coinsOfSectors;  // of the whole wheel
};

// Adds up what each arm of the wheel has pointed to, multiplies it, and lets the player take it. Arms that are
// still locked can be unlocked here for the next time.
class WOFRewardView : public ui::WindowOf<ui::WindowType::WOFResult, WOFResultWindowInfo> {
 public:
  static std::string Path() { return "wheel_of_fortune:WOFRewardView"; }
  void Collect();
  void OpenBank();
  void ConnectToSoc();
  bool TryClose() override { return true; }  // the coins are to be taken

  engine::Ref<engine::ITextView> totalRewardLabel, rewardDescriptionMultLabel;
  std::vector<engine::Ref<engine::ITextView>> rewardDescriptionLabels;  // of the main arm, payers', friends'
  engine::Ref<ui::PressedLook> collectButton;
  engine::Ref<engine::SceneObject> unlockBankBtn, unlockSocBtn;
  DESCRIBE(WOFRewardView, (WindowOf), totalRewardLabel, rewardDescriptionMultLabel, rewardDescriptionLabels,
           collectButton, unlockBankBtn, unlockSocBtn, Collect, OpenBank, ConnectToSoc)

 protected:
  void Fill(const WOFResultWindowInfo& info) override;
  void OnClosed() override;

 private:
  void ShowLocks();

  bool _isTaking = false;
  engine::Connections _connections;
};

}  // namespace events::wheel_of_fortune
