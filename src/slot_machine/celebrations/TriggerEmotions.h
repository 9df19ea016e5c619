#pragma once

#include "IProgressableState.h"
#include "app/slot/ExtraSpinAction.h"
#include "engine/motion/Animator.h"
#include "slot_machine/sound/SlotEmotionsAudioController.h"

namespace slot_machine {

// Announces what begins now, and goes by itself or with a touch.
class NoDataEmotion : public engine::Component, public IProgressableState {
 public:
  void Init(engine::Ref<SlotEmotionsAudioController> audioController) {
    _audioController = std::move(audioController);
  }
  std::shared_ptr<app::IAction> TryShowEmotion();
  bool InProgress() override;
  bool TrySkip();  // false when nothing runs
  void Skip() { TrySkip(); }

  // The animator calls these: when the sound is due, and when all has been seen.
  void StartSound() { PlaySound(); }
  virtual void OnAnimationEnd();

  engine::Ref<engine::Animator> animator;
  DESCRIBE(NoDataEmotion, (Component), animator, Skip, StartSound, OnAnimationEnd)

 protected:
  virtual std::string StartTrigger() const = 0;
  virtual void PlaySound() {}

  engine::Ref<SlotEmotionsAudioController> _audioController;

 private:
  class ShowEmotionAction;
  engine::Ref<ShowEmotionAction> _action;  // that plays; others may wait for their turn
};

class NoDataEmotion::ShowEmotionAction : public app::ExtraSpinAction {
 public:
  explicit ShowEmotionAction(NoDataEmotion& emotion) : ExtraSpinAction(&emotion), _emotion(emotion) {}
  void OnAnimationEnd() { _isSeen = true; }
  bool IsSeen() const { return _isSeen; }

 private:
  engine::Task<> Process() override;

  NoDataEmotion& _emotion;  // on which this runs
  bool _isSeen = false;
};

class FreeSpinsEmotion : public NoDataEmotion {
 public:
  DESCRIBE(FreeSpinsEmotion, (NoDataEmotion))

 protected:
  std::string StartTrigger() const override { return "FreeSpins"; }
  void PlaySound() override {
    if (_audioController) _audioController->PlayFreeSpins();
  }
};

class BonusGameEmotion : public NoDataEmotion {
 public:
  DESCRIBE(BonusGameEmotion, (NoDataEmotion))

 protected:
  std::string StartTrigger() const override { return "Bonus_game"; }
  void PlaySound() override {
    if (_audioController) _audioController->PlayBonusGame();
  }
};

}  // namespace slot_machine
