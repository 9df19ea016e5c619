#pragma once

#include <optional>

#include "IProgressableState.h"
#include "ISpinWinOffers.h"
#include "app/slot/ExtraSpinAction.h"
#include "engine/motion/Animator.h"
#include "slot_machine/sound/SlotEmotionsAudioController.h"
#include "ui/texts/TextRunner.h"

namespace slot_machine {

// Greets a win of five total bets or more, and counts it up. A huge and an epic win grow out of a big one. A
// touch shows the whole win at once, and soon the slot again.
class SpinWinEmotion : public engine::Component, public IProgressableState {
 public:
  using Action = std::shared_ptr<app::IAction>;
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;
  static constexpr int BIG_WIN_COEF = 5, HUGE_WIN_COEF = 10, EPIC_WIN_COEF = 20;  // total bets

  enum Tier { None = -1, Big, Huge, Epic };
  static Tier TierOf(int64_t reward, int64_t bet);

  void Init(engine::Ref<SlotEmotionsAudioController> audioController) {
    _audioController = std::move(audioController);
  }
  // Nothing for a smaller win. There may be no parameters.
  Action TryShowEmotion(int64_t reward, int64_t bet, ISpinWinOffers::Reason reason,
                        const Parameters& spinParameters);
  bool TrySkip();  // false when nothing runs
  void Skip() { TrySkip(); }
  bool InProgress() override { return app::StillPlays(_mainAction); }

  // The animator calls these when its intro is over and when a word strikes.
  void OnAnimationEnd();
  void PlaySound();

  engine::Ref<engine::Animator> animator;
  engine::Ref<ui::TextRunner> rewardLabel;
  engine::Ref<engine::AudioClip> updateSound;       // lasts while coins are counted
  std::vector<float> animationsLength{3, 2.5f, 3};  // seconds for which each tier counts
  engine::Ref<engine::SceneObject> adsSign;         // tells that a video follows
  void OnCreate() override;
  void OnDisable() override;
  DESCRIBE(SpinWinEmotion, (Component), animator, rewardLabel, updateSound, animationsLength, adsSign, Skip,
           OnAnimationEnd, PlaySound)

 private:
  class ShowEmotionAction;
  void StopCoinsSound() const;

  Action _mainAction;
  std::shared_ptr<ShowEmotionAction> _action;
  engine::Ref<SlotEmotionsAudioController> _audioController;
};

}  // namespace slot_machine
