#pragma once

#include "ChallengeEvent.h"
#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "ui/rewards/RewardsRow.h"

namespace events::challenge {

// A point of the path: a task with its number, or a reward; done, current or still to come.
class ChallengeEventWindowWayPoint : public engine::Component {
 public:
  enum class State { Closed, Current, Completed };
  void Show(State state, int step, bool isLast);
  void LeadTo(const ChallengeEventWindowWayPoint& next);

  engine::Ref<engine::SceneObject> questView, miniBonusView, mainBonusView;
  engine::Ref<engine::ITextView> stepLabel;
  engine::Ref<engine::SceneObject> current, completed;
  engine::Ref<engine::SpriteRenderer> trail;
  DESCRIBE(ChallengeEventWindowWayPoint, (Component), questView, miniBonusView, mainBonusView, stepLabel,
           current, completed, trail)
};

// The path of levels that have so many points. Another one stands on the board for each length.
class ChallengeEventWindowWay : public engine::Component {
 public:
  void Show(const ChallengeEventMap& map);

  std::vector<engine::Ref<ChallengeEventWindowWayPoint>> points;
  void OnUpdate() override;  // an upright screen has the points elsewhere
  DESCRIBE(ChallengeEventWindowWay, (Component), points)
};

struct ChallengeEventBanner : BaseChallengeBanner<ChallengeEvent> {
  DESCRIBE(ChallengeEventBanner, (BaseChallengeBanner))
};

// Shows the level with its points, lets the player begin the task of the next one, and hands over what lies
// on the others.
class ChallengeEventWindow
    : public BaseChallengeWindow<ui::WindowType::ChallengeEventWindow, ChallengeEvent> {
 public:
  void PushQuestButton() override;
  void Claim() { Play(ClaimReward()); }
  bool TryClose() override;

  std::vector<engine::Ref<ChallengeEventWindowWay>> ways;
  engine::Ref<engine::Animator> traveller;  // who stands on the current point
  engine::Ref<engine::SceneObject> sky;     // each level is higher up in it
  engine::Ref<engine::ITextView> moneyLabel, levelLabel;
  engine::Ref<engine::SceneObject> rewardView, claimButton;
  engine::Ref<ui::RewardsRow> rewards;
  engine::Ref<engine::SceneObject> mainRewardView;  // what the reward of a whole level has besides
  engine::Ref<engine::SceneObject> completeView;
  engine::Ref<engine::AudioClip> rewardOpenSound, riseSound;
  float questCompleteAnimLength = 1, wayChangeAnimLength = 2, rewardDelay = 1;  // seconds
  DESCRIBE(ChallengeEventWindow, (BaseChallengeWindow), ways, traveller, sky, moneyLabel, levelLabel,
           rewardView, claimButton, rewards, mainRewardView, completeView, rewardOpenSound, riseSound,
           questCompleteAnimLength, wayChangeAnimLength, rewardDelay, Claim)

 protected:
  void OnOpen() override;
  void Update(const ChallengeEventConfig& now) override;
  void OnEventOver() override;

 private:
  bool HasToClaim() const;
  void ShowWay(const ChallengeEventMap& map);
  void MoveTraveller(engine::SceneObject& point, double seconds);
  engine::Task<> GoOn();
  engine::Task<> ClaimReward();

  int _level = 0;             // that is shown
  std::pair<int, int> _left;  // the level and step after which the server was asked, once for each
  engine::TaskHandle _next;
};

}  // namespace events::challenge
