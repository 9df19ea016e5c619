#include "ChallengeEventWindow.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/player/UserServices.h"
#include "engine/motion/Tween.h"
#include "framework/log/Log.h"
#include "framework/texts/Locale.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/windows/MessageBox.h"

namespace events::challenge {

using namespace engine;
using framework::Locale;

REGISTER(ChallengeEventWindowWayPoint)
REGISTER(ChallengeEventWindowWay)
REGISTER(ChallengeEventBanner)
REGISTER_EVENT_WINDOW(ChallengeEventWindow, "challenge", ChallengeEventWindow::Open())

void ChallengeEventWindowWayPoint::Show(State state, int step, bool isLast) {
  questView->SetActive(step > 0);
  miniBonusView->SetActive(step < 1 && !isLast);
  mainBonusView->SetActive(step < 1 && isLast);
  stepLabel->SetText(std::to_string(step));
  current->SetActive(state == State::Current);
  completed->SetActive(state == State::Completed);
}

void ChallengeEventWindowWayPoint::LeadTo(const ChallengeEventWindowWayPoint& next) {
  const Vector2 way = (next.Owner().transform.Position() - Owner().transform.Position()).Flat();
  trail->size.x = way.Length();
  trail->Owner().transform.SetAngle(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
}

void ChallengeEventWindowWay::Show(const ChallengeEventMap& map) {
  using enum ChallengeEventWindowWayPoint::State;
  for (int i = 0; i < int(points.size()); ++i)
    points[size_t(i)]->Show(i > map.currentStep    ? Closed
                            : i == map.currentStep ? Current
                                                   : Completed,
                            map.steps[size_t(i)], i + 1 == int(points.size()));
}

void ChallengeEventWindowWay::OnUpdate() {
  for (size_t i = 1; i < points.size(); ++i) points[i - 1]->LeadTo(*points[i]);
}

void ChallengeEventWindow::OnOpen() {
  _level = 0;
  _left = {};
  rewardView->SetActive(false);
  completeView->SetActive(false);
}

// What a reward leads to is seen once that has closed.
void ChallengeEventWindow::Update(const ChallengeEventConfig& now) {
  ShowWay(now.map);
  ShowTask();
  moneyLabel->SetText(ui::Number(now.map.reward4Level));
  levelLabel->SetText(Locale::GetText("level") + " " + std::to_string(now.map.level));
  _next.Stop();
  _next = Run(GoOn());
}

// A new level is higher up: the old path sinks away with the sky, and the new one comes from above.
void ChallengeEventWindow::ShowWay(const ChallengeEventMap& map) {
  constexpr float levelHeight = 7.5f;
  constexpr int highest = 4;  // where the sky ends
  const int last = std::exchange(_level, map.level);
  const bool isFirst = last == 0, isNew = !isFirst && last != map.level;
  const auto rise = [&](SceneObject& object, float to) {
    return Tween::MoveY(object, to, wayChangeAnimLength).SetEase(Ease::InOutQuad);
  };

  if (std::ranges::none_of(ways, [&](const auto& way) { return way->points.size() == map.steps.size(); }))
    framework::Log::Error("Path for map is not found: " + std::to_string(map.steps.size()) + " points");
  if (isNew) traveller->Owner().SetParent(Owner());  // it doesn't leave with the old path
  for (const auto& way : ways) {
    SceneObject& path = way->Owner();
    const bool isShown = way->points.size() == map.steps.size(), wasShown = path.IsActive();
    if (isFirst || isNew) Tween::KillAll(path);
    if (isShown) {
      if (isFirst || isNew) path.transform.SetPosition(Vector2{0, isNew ? levelHeight : 0});
      path.SetActive(true);
      way->Show(map);
      if (isNew) rise(path, 0);
      MoveTraveller(way->points[size_t(map.currentStep)]->Owner(), isFirst ? 0
                                                                   : isNew ? wayChangeAnimLength
                                                                           : 0.6);
    } else if (isNew && wasShown) {
      rise(path, -levelHeight).OnEnd([&path] { path.SetActive(false); });
    } else if (isFirst) {
      path.SetActive(false);
    }
  }

  const float height = -levelHeight * float(std::clamp(map.level, 1, highest) - 1);
  if (isFirst) {
    Tween::KillAll(*sky);
    sky->transform.SetPosition(Vector2{0, height});
  } else if (isNew) {
    rise(*sky, height);
    traveller->SetTrigger("Rise");
    if (riseSound) ui::AudioPlayer::PlayOneShot(riseSound, ui::Channels::Fx);
  }
}

// The traveller belongs to the point, so that both stay together when the screen is turned.
void ChallengeEventWindow::MoveTraveller(SceneObject& point, double seconds) {
  SceneObject& balloon = traveller->Owner();
  if (seconds > 0 && balloon.Parent() == &point) return;
  Tween::KillAll(balloon);
  balloon.SetParent(point, SceneObject::Keep::World);
  if (seconds > 0)
    Tween::Move(balloon, Vector2{}, seconds).SetEase(Ease::InOutQuad);
  else
    balloon.transform.SetPosition(Vector2{});
}

// What the player sees next, when they have seen this: the end, a reward, or the task after a finished one.
Task<> ChallengeEventWindow::GoOn() {
  if (!Now().map.reward) rewardView->SetActive(false);  // the player has taken it on another device
  if (Now().isComplete) {
    completeView->SetActive(true);
  } else if (Now().map.reward) {
    co_await Seconds(rewardDelay);
    rewards->Show(Now().map.reward->All());
    mainRewardView->SetActive(Now().map.IsOnLastStep());
    if (rewardOpenSound) ui::AudioPlayer::PlayOneShot(rewardOpenSound, ui::Channels::Fx);
    rewardView->SetActive(true);
  } else if (Now().map.quest.finished && Now().map.IsOnTask()) {
    const std::pair point(Now().map.level, Now().map.currentStep);
    if (std::exchange(_left, point) == point) co_return;  // the server doesn't let the player go on
    co_await Seconds(questCompleteAnimLength);
    co_await TheEvent().RefreshSoon();
  }
}

// The reward closes when all has landed. Where only the answer got lost, it doesn't open again.
Task<> ChallengeEventWindow::ClaimReward() {
  if (!Now().map.reward) co_return;
  const bool isTaken = co_await TheEvent().Collect(claimButton, Now().map.reward->All());
  if (TheEvent().Running()) rewardView->SetActive(false);
  if (!isTaken) co_await TheEvent().RefreshSoon();
}

// Nobody passes a reward by, unless the server is in trouble.
bool ChallengeEventWindow::HasToClaim() const {
  return !HasFailed() && TheEvent().Running() && Now().map.reward && !Now().isComplete;
}

void ChallengeEventWindow::PushQuestButton() {
  if (!HasToClaim()) BaseChallengeWindow::PushQuestButton();
}

bool ChallengeEventWindow::TryClose() {
  if (rewardView->IsActive() && !HasFailed())
    Claim();
  else if (!HasToClaim())
    Close();
  return true;
}

// The server has given the reward that the player was about to take.
void ChallengeEventWindow::OnEventOver() {
  if (rewardView->IsActive()) {
    app::ServiceProvider::userServices->RefreshUserData();
    ui::MessageBox::Show({"", Locale::GetText("challenge_over"), {Locale::GetText("ok")}});
  }
  Close();
}

}  // namespace events::challenge
