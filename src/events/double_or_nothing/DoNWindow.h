#pragma once

#include "DoNPresenter.h"
#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"
#include "events/kit/EventWindow.h"
#include "ui/PressedLook.h"
#include "ui/texts/BaseTimer.h"
#include "ui/texts/TextRunner.h"

namespace events::double_or_nothing {

// Announces the event in the lobby.
class DoNStartWindow : public EventWindow<ui::WindowType::DoNStartWindow, DoNPresenter> {
 public:
  static std::string Path() { return "double_or_nothing:DoNStartWindow"; }

  engine::Ref<ui::BaseTimer> timer;
  DESCRIBE(DoNStartWindow, (EventWindow), timer)

 protected:
  void Update(const DoNConfig& now) override { timer->StartTimer(now.endIn); }
};

class DoNCard : public engine::Component {
 public:
  void Show(bool isRed);

  engine::Ref<engine::SceneObject> redView, blackView;
  DESCRIBE(DoNCard, (Component), redView, blackView)
};

// The card that is being drawn, and beside it the last ones.
class DoNCardAnimController : public engine::Component {
 public:
  void Init(std::vector<bool> prevCards);
  engine::Task<> AnimateNewCard(bool isRed, bool win);

  std::vector<engine::Ref<DoNCard>> cards;         // the new one, and the others, the last one first
  engine::Ref<engine::Animator> animator;          // "open", and then "reset" or "lose"
  engine::Ref<engine::SceneObject> winController;  // is seen with a right guess
  float animationLength = 1.5f;                    // seconds
  engine::Ref<engine::AudioClip> flipSound, winSound, loseSound;
  void PlayFlipSound();
  void PlayResultSound();
  DESCRIBE(DoNCardAnimController, (Component), cards, animator, winController, animationLength, flipSound,
           winSound, loseSound, PlayFlipSound, PlayResultSound)

 private:
  void ShowPrevCards();

  std::vector<bool> _prevCards;
  bool _win = false;
};

// The player bets a win on red or black: a right guess doubles it, a wrong one takes it. They can take it and
// go before each card.
class DoNWindow : public EventWindow<ui::WindowType::DoNWindow, DoNPresenter> {
 public:
  static std::string Path() { return "double_or_nothing:DoNWindow"; }
  bool TryClose() override;  // takes the coins

  void ChooseRed() { Play(MakeChoose(true)); }
  void ChooseBlack() { Play(MakeChoose(false)); }
  void Collect() { Play(TakeAndClose()); }
  void TryCollect();  // asks first
  void CancelCollect() { question->SetActive(false); }

  engine::Ref<ui::TextRunner> moneyLabel;
  engine::Ref<engine::ITextView> noteLabel;  // why nothing can be played
  engine::Ref<DoNCardAnimController> doNCardAnimController;
  engine::Ref<ui::PressedLook> getMoneyButton;  // from which the coins fly
  std::vector<engine::Ref<ui::PressedLook>> colours;
  engine::Ref<engine::SceneObject> question;  // whether to stop here
  float loseTime = 0.8f;                      // seconds in which the player sees that it is lost
  DESCRIBE(DoNWindow, (EventWindow), moneyLabel, noteLabel, doNCardAnimController, getMoneyButton, colours,
           question, loseTime, ChooseRed, ChooseBlack, Collect, TryCollect, CancelCollect)

 protected:
  void OnOpen() override;
  void Update(const DoNConfig&) override;
  void OnEventOver() override { Collect(); }  // after the card that is being drawn
  void OnClosed() override;

 private:
  engine::Task<> AskForStake();
  engine::Task<> MakeChoose(bool isRed);
  engine::Task<> TakeAndClose();
  void SetUsable(bool isUsable);

  int64_t _rewardValue = 0;  // at stake
  bool _isNew = true;
};

}  // namespace events::double_or_nothing
