#pragma once

#include "MiniGameEventCards.h"
#include "MiniGameEventPopups.h"
#include "engine/touch/Grid.h"
#include "engine/touch/ScrollArea.h"
#include "events/kit/EventWindow.h"
#include "ui/texts/BaseTimer.h"
#include "ui/widgets/Pages.h"

namespace events::card_pick {

// A step of the ladder.
class MiniGameEventLevelsMapLevelView : public engine::Component {
 public:
  void Show(int level, const MiniGameEventConfig& now);

  engine::Ref<engine::ITextView> label;
  engine::Ref<engine::SceneObject> golden, completed, current;
  DESCRIBE(MiniGameEventLevelsMapLevelView, (Component), label, golden, completed, current)
};

// What the game has brought so far, one below the other.
class MiniGameEventWindowRewardContainer : public engine::Component {
 public:
  using Rewards = std::vector<MiniGameEventChoiceReward>;
  void UpdateRewards(const Rewards& rewards);
  // One more flies here, to those of its kind.
  engine::Task<> AddNewReward(engine::Ref<engine::SceneObject> from, MiniGameEventChoiceReward added,
                              Rewards rewards);
  void OnLateUpdate() override;

  engine::Ref<ui::RewardView> rewardPrefab;
  engine::Ref<engine::Grid> rewardsContainer;
  engine::Ref<engine::ScrollArea> rewardsScroll;
  engine::Ref<engine::AudioClip> rewardFlySound;
  float scrollTime = 0.3f, animationDuration = 0.6f;  // seconds, of the flight
  DESCRIBE(MiniGameEventWindowRewardContainer, (Component), rewardPrefab, rewardsContainer, rewardsScroll,
           rewardFlySound, scrollTime, animationDuration)

 private:
  std::vector<engine::Ref<ui::RewardView>> _views;
};

// Where the game is played. It leads from one level to the next, and tells how a game or the event has ended
// in windows of their own.
class MiniGameEventWindow : public EventWindow<ui::WindowType::MiniGameEventWindow, MiniGameEvent> {
 public:
  void TapCard(const MiniGameEventWindowCard& card);
  void Hurry() { _isInHurry = true; }  // the player has seen enough
  void CollectAndQuit() { Play(Collect()); }
  void ShowTutorial() { tutorial->Open(); }
  bool TryClose() override;

  engine::Ref<engine::SceneObject> activeView, inactiveView;  // with a game to play, and without
  engine::Ref<ui::BaseTimer> timerToStart;                    // until there is one
  engine::Ref<MiniGameEventWindowCardContainer> cardContainer;
  engine::Ref<MiniGameEventWindowRewardContainer> rewardContainer;
  std::vector<engine::Ref<MiniGameEventLevelsMapLevelView>> levels;
  engine::Ref<engine::ITextView> topHint;
  engine::Ref<engine::SceneObject> goldLevelAnim;
  engine::Ref<engine::SceneObject> collectBtn, closeBtn;
  engine::Ref<ui::Pages> tutorial;
  engine::Ref<engine::AudioClip> openWindowSound, cardFlipSound, goldLevelSound;
  float waitAfterCardsOpen = 1, goldLevelAnimLength = 1.6f;  // seconds
  DESCRIBE(MiniGameEventWindow, (EventWindow), activeView, inactiveView, timerToStart, cardContainer,
           rewardContainer, levels, topHint, goldLevelAnim, collectBtn, closeBtn, tutorial, openWindowSound,
           cardFlipSound, goldLevelSound, waitAfterCardsOpen, goldLevelAnimLength, Hurry, CollectAndQuit,
           ShowTutorial)

 protected:
  void OnOpen() override;
  void Update(const MiniGameEventConfig& now) override;
  void OnEventOver() override;

 private:
  using State = MiniGameEvent::State;

  void ShowLevel(const MiniGameEventConfig& now);
  engine::Task<> PickCard(int card);
  engine::Task<> Win(ui::GivenRewards rewards);
  engine::Task<> ShowLostGame();
  engine::Task<> Lose();
  engine::Task<> Collect();
  engine::Task<> ShowGoldLevel();
  engine::Task<> EndEvent();

  State _last;  // while the event runs
  engine::Connection _change;
  int _level = 0;  // that is shown
  bool _isInHurry = false;
  engine::TaskHandle _gold;
};

}  // namespace events::card_pick
