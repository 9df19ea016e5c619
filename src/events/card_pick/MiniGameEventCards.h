#pragma once

#include "MiniGameEvent.h"
#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"
#include "ui/rewards/RewardsRow.h"

namespace events::card_pick {

// A card that the player can pick. Below it waits the one of the next level.
class MiniGameEventWindowCard : public engine::Component {
 public:
  void ShowClosedCard(const MiniGameEventConfig& now);
  void ShowOpenEnd();  // which was found before
  // Turns the card that was picked, or shows what another one would have brought.
  engine::Task<> OpenCard(MiniGameEventChoiceReward reward, bool isPicked);
  engine::Task<> FlyAway();
  engine::Task<> Shine();
  bool IsOpen() const { return _isOpen; }

  std::vector<engine::Ref<engine::SceneObject>> normalBack, goldenBack;
  engine::Ref<engine::SceneObject> nextNormalBack, nextGoldenBack;
  engine::Ref<engine::SceneObject> endCard;
  engine::Ref<ui::RewardView> rewardView;
  engine::Ref<engine::AudioClip> openCardSound, openEndCardSound;
  // "ToIdle", "PlayShine", "Win", "Loose", "Unselected" and "FlyAway", with the seconds that they take.
  engine::Ref<engine::Animator> animator;
  float winAnimDuration = 0.6f, couldBeAnimDuration = 0.4f, looseAnimDuration = 1.6f,
        flyAwayAnimDuration = 0.45f, shineAnimDuration = 1.6f;
  void ChooseCard();
  DESCRIBE(MiniGameEventWindowCard, (Component), normalBack, goldenBack, nextNormalBack, nextGoldenBack,
           endCard, rewardView, openCardSound, openEndCardSound, animator, winAnimDuration,
           couldBeAnimDuration, looseAnimDuration, flyAwayAnimDuration, shineAnimDuration, ChooseCard)

 private:
  void ShowContent(const MiniGameEventChoiceReward& reward);

  bool _isOpen = false;
};

// The row of cards. They are counted from 1, as the server does.
class MiniGameEventWindowCardContainer : public engine::Component {
 public:
  void ShowLevel(const MiniGameEventConfig& now);
  engine::Task<> ShowSelectedCard(int card, MiniGameEventChoiceReward reward);
  engine::Task<> ShowCouldBeCards(std::vector<MiniGameEventChoiceReward> couldBe);
  engine::Task<> FlyAwayCards();
  engine::SceneObject& GetCard(int card) const { return cards.at(size_t(card) - 1)->Owner(); }
  int NumberOf(const MiniGameEventWindowCard& card) const;

  std::vector<engine::Ref<MiniGameEventWindowCard>> cards;
  DESCRIBE(MiniGameEventWindowCardContainer, (Component), cards)

 private:
  engine::Task<> Idle();

  engine::TaskHandle _idle;
};

}  // namespace events::card_pick
