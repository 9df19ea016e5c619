#include "ChallengeEventWindow.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"

namespace events::challenge {

using namespace engine;
using framework::Locale;

REGISTER(ChallengeEventWindowWayPoint)
REGISTER(ChallengeEventWindowWay)
REGISTER_EVENT_WINDOW(ChallengeEventWindow, "challenge", ChallengeEventWindow::Open())

void ChallengeEventWindowWayPoint::Show(State state, int step, bool isLast) {
  questView->SetActive(step > 0);
  miniBonusView->SetActive(step < 1 && !isLast);
  mainBonusView->SetActive(step < 1 && isLast);
  stepLabel->SetText(std::to_string(step));
  current->SetActive(state == State::Current);
  completed->SetActive(state == State::Completed);
}

void ChallengeEventWindowWay::Show(const ChallengeEventMap& map) {
  using enum ChallengeEventWindowWayPoint::State;
  for (int i = 0; i < int(points.size()); ++i)
    points[size_t(i)]->Show(i > map.currentStep    ? Closed
                            : i == map.currentStep ? Current
                                                   : Completed,
                            map.steps[size_t(i)], i + 1 == int(points.size()));
  const Vector3 place = points[size_t(map.currentStep)]->Owner().transform.Position();
  if (!traveller) return;
  Tween::KillAll(*traveller);
  Tween::Move(*traveller, place.Flat(), 0.6);
}

void ChallengeEventWindow::OnOpen() {
  _level = 0;
  _isClaiming = false;
  rewardView->SetActive(false);
  completeView->SetActive(false);
}

void ChallengeEventWindow::Update(const ChallengeEventConfig& now) {
  ShowWay(now.map);
  ShowTask();
  moneyLabel->SetText(ui::Number(now.map.reward4Level));
  levelLabel->SetText(Locale::GetText("level") + " " + std::to_string(now.map.level));
  if (_isClaiming) return;
  _next.Stop();
  _next = Run(GoOn());
}

// The last level's path leaves while the new one comes.
void ChallengeEventWindow::ShowWay(const ChallengeEventMap& map) {
  const bool isNew = std::exchange(_level, map.level) != map.level && _level > 1;
  for (const auto& way : ways) {
    const bool isShown = way->points.size() == map.steps.size();
    way->Owner().SetActive(isShown);
    if (!isShown) continue;
    way->Show(map);
    if (!isNew) continue;
    constexpr float height = 9;
    const Vector2 place = way->Owner().transform.Position().Flat();
    way->Owner().transform.SetPosition(place + Vector2{0, height});
    Tween::Move(way->Owner(), place, wayChangeAnimLength).SetEase(Ease::InOutQuad);
  }
}

// What the player sees next, when they have seen this: the end, a reward, or the task after a finished one.
Task<> ChallengeEventWindow::GoOn() {
  if (Now().isComplete) {
    completeView->SetActive(true);
  } else if (Now().map.reward) {
    co_await Seconds(rewardDelay);
    rewards->Show(Now().map.reward->All());
    mainRewardView->SetActive(Now().map.IsOnLastStep());
    if (rewardOpenSound) ui::AudioPlayer::PlayOneShot(rewardOpenSound, ui::Channels::Fx);
    rewardView->SetActive(true);
  } else if (Now().map.quest.finished && Now().map.IsOnTask()) {
    co_await Seconds(questCompleteAnimLength);
    co_await TheEvent().Refresh();
  }
}

// The server's answer shows the next point behind the reward, which closes when all has landed.
Task<> ChallengeEventWindow::ClaimReward() {
  if (!Now().map.reward || std::exchange(_isClaiming, true)) co_return;
  co_await TheEvent().Collect(claimButton, Now().map.reward->All());
  _isClaiming = false;
  rewardView->SetActive(false);
  if (TheEvent().Running()) _next = Run(GoOn());
}

bool ChallengeEventWindow::TryClose() {
  if (rewardView->IsActive())
    Claim();
  else
    Close();
  return true;
}

}  // namespace events::challenge
