#include "PaidChallengeEventWindow.h"

#include "app/shop/IPurchases.h"
#include "engine/During.h"
#include "engine/Finally.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/windows/WindowManager.h"

namespace events::paid_challenge {

using namespace engine;

REGISTER(PaidChallengeEventBanner)
REGISTER_EVENT_WINDOW(PaidChallengeEventWindow, "paidChallenge", PaidChallengeEventWindow::Open())

// The key may have been bought elsewhere.
void PaidChallengeEventWindow::OnOpen() {
  _isUnlocking = false;
  _claimed.reset();
  way->Init();
  rewardView->SetActive(false);
  buyKeyView->SetActive(false);
  if (TheEvent().Running() && !Now().isPaid) TheEvent().RequestConfig();
}

// The niches open before the player's eyes, not below the window that thanks for the key.
void PaidChallengeEventWindow::Update(const PaidChallengeEventConfig& now) {
  ShowTask();
  OnPrices();
  way->Show(now, now.isPaid && !_isUnlocking);
  questPanel->SetActive(!now.isComplete);
  challengeComplete->SetActive(now.isComplete && !now.isPaid);
  allDone->SetActive(now.isComplete && now.isPaid);
  buyKeyButton->SetActive(!now.isPaid);
  if (now.isPaid && !_isUnlocking) CloseKeyView();  // a late payment has come
  _next.Stop();
  _next = Run(GoOn());
}

// The rewards of the steps come by themselves, once for each step: where the server doesn't go on, the player
// tries again by opening the window.
Task<> PaidChallengeEventWindow::GoOn() {
  if (!Now().HasReward()) rewardView->SetActive(false);  // the player has taken it on another device
  if (tutorial->CanStartTutorial()) tutorial->StartTutorial();
  const size_t step = Now().CurrentStep();
  if (!tutorial->InProgress()) way->ScrollTo(step);
  if (!Now().HasReward() || _claimed == step) co_return;
  if (Now().IsOnLastStep()) {
    co_await Seconds(mainRewardAnimLength);
    rewards->Show(Now().StepReward().All());
    if (rewardOpenSound) ui::AudioPlayer::PlayOneShot(rewardOpenSound, ui::Channels::Fx);
    rewardView->SetActive(true);
  } else {
    co_await Seconds(openMainWindowAnimLength);
    Play(ClaimReward(&way->GetPoint(step)));
  }
}

Task<> PaidChallengeEventWindow::ClaimReward(Ref<SceneObject> from) {
  if (!TheEvent().Running() || !Now().HasReward()) co_return;
  const bool isLast = Now().IsOnLastStep();
  _claimed = Now().CurrentStep();
  co_await TheEvent().Collect(from, Now().StepReward().All());
  rewardView->SetActive(false);
  if (isLast) co_await Leave();
}

// --- The key

void PaidChallengeEventWindow::PressBuyKeyButton() {
  const ui::Rewards gold = Now().GetPrevGoldRewards().All();
  goldView->SetActive(!gold.empty());
  noGoldView->SetActive(gold.empty());
  goldRewards->Show(gold);
  buyKeyView->SetActive(true);
}
void PaidChallengeEventWindow::OnPrices() {
  priceLabel->SetText(app::IPurchases::Current().PriceOf(Now().productId));
}

// The gold of the steps behind the player is booked with the payment. It flies once the player has been
// thanked.
Task<> PaidChallengeEventWindow::Unlock() {
  if (_isUnlocking || Now().isPaid) co_return;
  const During unlocking(_isUnlocking);
  std::optional<ui::GivenRewards> gold;
  const Finally arrive([&] {
    if (gold) gold->Arrive();
  });
  const Connection payment = app::IPurchases::Current().OnPurchaseSuccess.Connect(
      [&, key = Now().productId, rewards = Now().GetPrevGoldRewards().All()](const std::string& id) {
        if (id == key) gold.emplace(rewards);
      });
  if (!co_await Buy(Now().productId, "DiscountEvent")) co_return;
  co_await Until([this] {
    const ui::WindowManager& windows = ui::WindowManager::Current();
    return windows.IsWindowTop(GetWindowType()) && !windows.WillOpenWindow(ui::WindowType::ThanksWindow);
  });
  if (gold) gold->Fly(ui::ResourcesAnimationManager::Start(*buyButton));
  buyKeyView->SetActive(false);
  co_await way->PlayUnlockAnimation();
  if (TheEvent().Running()) way->Show(Now(), Now().isPaid);
}

bool PaidChallengeEventWindow::TryClose() {
  if (IsPlaying() || _isUnlocking) return true;
  if (rewardView->IsActive())
    Claim();
  else if (buyKeyView->IsActive())
    CloseKeyView();
  else
    PushQuestButton();
  return true;
}

void PaidChallengeEventWindow::OnClosed() {
  tutorial->StopTutorial();
  BaseChallengeWindow::OnClosed();
}

}  // namespace events::paid_challenge
