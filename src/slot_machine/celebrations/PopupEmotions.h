#pragma once

#include "IProgressableState.h"
#include "TriggerEmotions.h"
#include "app/slot/SlotSpinResult.h"
#include "engine/picture/ITextView.h"
#include "ui/popups/TopRightPopupsManager.h"

namespace slot_machine {

// A celebration in the corner of the screen, while the game goes on. It holds nothing back, and the next one
// comes only after it is gone.
class PopupEmotion : public engine::Component, public IProgressableState {
 public:
  using Action = std::shared_ptr<app::IAction>;
  using Popups = engine::Ref<ui::TopRightPopupsManager>;

  bool InProgress() override { return false; }
  void OnAnimationEnd();  // the animator calls this when all has been seen

  DESCRIBE(PopupEmotion, (Component), OnAnimationEnd)

 protected:
  bool IsPending() const;
  Action Show(Popups popups, engine::Ref<engine::Animator> animator, std::string openTrigger);

 private:
  class ShowPopupAction;
  std::weak_ptr<ShowPopupAction> _popup;
};

// On the animated object of a popup: passes on what its animator tells.
class EmotionAnimatorEventListener : public engine::Component {
 public:
  void OnAnimationEnd() const { OnAnimationEndEvent.Fire(); }
  void PlaySound() const { PlaySoundEvent.Fire(); }

  engine::Event<> OnAnimationEndEvent;
  engine::Event<> PlaySoundEvent;
  DESCRIBE(EmotionAnimatorEventListener, (Component), OnAnimationEnd, PlaySound)
};

// Greets a large win of a free spin while others follow.
class BigWinEmotion : public PopupEmotion {
 public:
  Action TryShowEmotion(Popups popups, int64_t reward, int64_t bet);

  engine::Ref<engine::Animator> bigWinPrefab, hugeWinPrefab, epicWinPrefab;
  void OnCreate() override;
  DESCRIBE(BigWinEmotion, (PopupEmotion), bigWinPrefab, hugeWinPrefab, epicWinPrefab)

 private:
  std::vector<engine::Ref<engine::Animator>> _instances;  // by tier
  engine::Connections _connections;
};

// Greets a line with the same icon on each reel.
class AllOfOneKindEmotion : public PopupEmotion {
 public:
  Action TryShowEmotion(Popups popups, const std::vector<app::SlotWinningPayLine>& lines, int reelsCount);

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::ITextView> label;  // tells how many there are; none is possible
  DESCRIBE(AllOfOneKindEmotion, (PopupEmotion), animator, label)
};

}  // namespace slot_machine
