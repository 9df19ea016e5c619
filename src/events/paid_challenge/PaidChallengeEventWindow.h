#pragma once

#include "PaidChallengeEventWindowWay.h"

namespace events::paid_challenge {

struct PaidChallengeEventBanner : challenge::BaseChallengeBanner<PaidChallengeEvent> {
  DESCRIBE(PaidChallengeEventBanner, (BaseChallengeBanner))
};

// Shows the stair with the rewards of each step, hands over what the player has earned, and sells the key to
// the gold.
class PaidChallengeEventWindow
    : public challenge::BaseChallengeWindow<ui::WindowType::PaidChallengeEventWindow, PaidChallengeEvent> {
 public:
  void Claim() { Play(ClaimReward(claimButton)); }  // that of the last step, which the player takes
  void PressBuyKeyButton();
  void CloseKeyView() { buyKeyView->SetActive(false); }
  void BuyKey() { Run(Unlock()); }
  bool TryClose() override;

  engine::Ref<PaidChallengeEventWindowWay> way;
  engine::Ref<PaidChallengeEventWindowTutorialController> tutorial;
  engine::Ref<engine::SceneObject> questPanel;
  engine::Ref<engine::SceneObject> challengeComplete, allDone;  // the gold is left, or nothing
  engine::Ref<engine::SceneObject> rewardView, claimButton;
  engine::Ref<ui::RewardsRow> rewards;
  engine::Ref<engine::SceneObject> buyKeyButton, buyKeyView, buyButton;
  engine::Ref<engine::SceneObject> goldView, noGoldView;  // what the key brings at once, or only later
  engine::Ref<ui::RewardsRow> goldRewards;
  engine::Ref<engine::ITextView> priceLabel;
  engine::Ref<engine::AudioClip> rewardOpenSound;
  float mainRewardAnimLength = 2, openMainWindowAnimLength = 1.5;  // seconds
  DESCRIBE(PaidChallengeEventWindow, (BaseChallengeWindow), way, tutorial, questPanel, challengeComplete,
           allDone, rewardView, claimButton, rewards, buyKeyButton, buyKeyView, buyButton, goldView,
           noGoldView, goldRewards, priceLabel, rewardOpenSound, mainRewardAnimLength,
           openMainWindowAnimLength, Claim, PressBuyKeyButton, CloseKeyView, BuyKey)

 protected:
  void OnOpen() override;
  void Update(const PaidChallengeEventConfig& now) override;
  void OnPrices() override;
  void OnClosed() override;

 private:
  engine::Task<> GoOn();
  engine::Task<> ClaimReward(engine::Ref<engine::SceneObject> from);
  engine::Task<> Unlock();

  bool _isUnlocking = false;
  std::optional<size_t> _claimed;  // the last step whose reward was asked for
  engine::TaskHandle _next;
};

}  // namespace events::paid_challenge
