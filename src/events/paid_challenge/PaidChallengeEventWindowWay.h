#pragma once

#include "PaidChallengeEvent.h"
#include "engine/sound/AudioClip.h"
#include "lobby/tutorial/TutorialElement.h"
#include "ui/rewards/RewardsRow.h"
#include "ui/widgets/DiagonalScroll.h"

namespace events::paid_challenge {

// A step of the stair: its number, what lies on it for everybody, and the niche with the gold behind a lock.
class PaidChallengeEventWindowWayPoint : public engine::Component {
 public:
  void Show(int number, const PaidChallengeEventQuest& quest, bool isBehind, bool isPaid, bool isLast);
  void Unlock() { lockAnimator->SetTrigger("Unlock"); }

  engine::Ref<engine::ITextView> stepLabel;
  engine::Ref<engine::SceneObject> current, completed;
  engine::Ref<ui::RewardsRow> reward, paidReward;
  engine::Ref<engine::SceneObject> rewardCheck, paidRewardCheck;  // the player has got it
  engine::Ref<engine::SceneObject> chest;                         // on the last step
  engine::Ref<engine::Animator> lockAnimator;
  DESCRIBE(PaidChallengeEventWindowWayPoint, (Component), stepLabel, current, completed, reward, paidReward,
           rewardCheck, paidRewardCheck, chest, lockAnimator)
};

// The stair, which climbs from step to step and can be dragged along its slope.
class PaidChallengeEventWindowWay : public engine::Component {
 public:
  void Init() { scroll->Init(); }  // whenever its window opens
  void Show(const PaidChallengeEventConfig& now, bool isPaid);
  void ScrollTo(size_t step) { scroll->ScrollToPosition(PositionOf(step)); }
  void PlaceAt(size_t step) { scroll->SetPos(PositionOf(step)); }
  engine::Task<> GlideToBegin(double seconds);
  engine::SceneObject& GetPoint(size_t step) const { return _points.at(step)->Owner(); }
  engine::Task<> PlayUnlockAnimation();  // from the top down

  engine::Ref<PaidChallengeEventWindowWayPoint> pointPrefab;
  engine::Ref<engine::SceneObject> root;
  engine::Ref<ui::DiagonalScroll> scroll;
  engine::Ref<engine::SceneObject> beam;  // sweeps over the stair while it opens the niches
  engine::Ref<engine::AudioClip> unlockSound;
  float xOffset = 3.5, yOffset = 3.5;  // from one step to the next
  DESCRIBE(PaidChallengeEventWindowWay, (Component), pointPrefab, root, scroll, beam, unlockSound, xOffset,
           yOffset)

 private:
  float PositionOf(size_t step) const { return -xOffset * float(step); }

  std::vector<engine::Ref<PaidChallengeEventWindowWayPoint>> _points;
};

// Shows whoever comes for the first time what waits at the top, and explains the rewards.
class PaidChallengeEventWindowTutorialController : public lobby::TutorialElement {
 public:
  bool IsReady() const override;
  bool CanStartTutorial() const override;
  void StartTutorial() override;
  void StopTutorial() override;
  void MakeStep();  // the player has read

  std::vector<engine::Ref<engine::SceneObject>> steps;  // one while the stair glides by, and those to be read
  engine::Ref<PaidChallengeEventWindowWay> way;
  float scrollAnimDuration = 2, delay = 1;  // seconds
  DESCRIBE(PaidChallengeEventWindowTutorialController, (TutorialElement), steps, way, scrollAnimDuration,
           delay, MakeStep)

 private:
  void ShowStep(size_t step);
  engine::Task<> ShowWay();

  bool _wasStarted = false;
  size_t _step = 0;
  engine::TaskHandle _glide;
};

}  // namespace events::paid_challenge
