#pragma once

#include <functional>

#include "IProgressableState.h"
#include "app/slot/ExtraSpinAction.h"
#include "engine/Event.h"
#include "engine/motion/Animator.h"
#include "slot_machine/sound/SlotEmotionsAudioController.h"
#include "ui/texts/TextRunner.h"

namespace slot_machine {

// Counts up what free spins or a bonus game have won. A touch ends the count.
class WinEmotion : public engine::Component, public IProgressableState {
 public:
  class ShowEmotionAction;
  // On what a count is shown and heard.
  struct Look {
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::TextRunner> label;
    engine::Ref<SlotEmotionsAudioController> sounds;
    float animationsLength = 4;
  };

  void Init(engine::Ref<SlotEmotionsAudioController> audioController) {
    _audioController = std::move(audioController);
  }
  std::shared_ptr<app::IAction> TryShowEmotion(int64_t reward);
  bool TrySkip();  // false when nothing runs
  void Skip() { TrySkip(); }
  bool InProgress() override;
  void OnAnimationEnd();  // the animator's intro is over

  engine::Ref<engine::Animator> animator;
  engine::Ref<ui::TextRunner> rewardLabel;
  float animationsLength = 4;  // seconds for which it counts
  DESCRIBE(WinEmotion, (Component), animator, rewardLabel, animationsLength, Skip, OnAnimationEnd)

 protected:
  Look GetLook() const;
  virtual std::shared_ptr<ShowEmotionAction> CreateAction(int64_t reward);

  engine::Ref<ShowEmotionAction> _action;  // that plays; others may wait for their turn
  engine::Ref<SlotEmotionsAudioController> _audioController;
};

// Counts on any animator and label that it is given.
class WinEmotion::ShowEmotionAction : public app::ExtraSpinAction {
 public:
  ShowEmotionAction(Look look, int64_t reward, engine::Ref<engine::Component> containingObject)
      : ExtraSpinAction(std::move(containingObject)), _look(std::move(look)), _reward(reward) {}

  void OnAnimationEnd() { _isIntroOver = true; }
  void Skip();

  std::function<void()> onStart;
  engine::Event<> OnActionEnd;

 protected:
  virtual void PlaySound();
  virtual engine::Task<> AfterCount() { co_return; }
  int64_t Reward() const { return _reward; }
  const engine::Ref<SlotEmotionsAudioController>& Sounds() const { return _look.sounds; }

 private:
  engine::Task<> Process() override;
  void OnComplete() override;

  const Look _look;
  const int64_t _reward;
  bool _isIntroOver = false, _isCounted = false, _isSkipped = false;
};

}  // namespace slot_machine
