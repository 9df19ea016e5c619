#pragma once

#include "engine/motion/Animator.h"
#include "ui/texts/MultiLabelText.h"

namespace lobby {

// The foot of a slot's tile: play, download, or the level from which the slot opens. A tap on a closed slot
// brings a hint, which goes by itself.
class LobbyItemButtons : public engine::Component {
 public:
  enum class States { Closed, Idle, Download, Lock };
  struct Slot {
    std::string name;
    int level = 0;
    std::function<void(bool showHint)> clickOnLock, downloadSlotBundle;
    std::function<void()> pressPlayButton;
    std::function<bool()> isAwaited;  // the download, by a player who has tapped
  };
  void Reset(Slot slot, bool downloadInProgress);

  void ToIdleState();
  void ToClosedState();  // for a slot that can't be played from here
  void ToLockState(std::function<void()> onUnlockAnimationFinish);
  void ToDownloadState();
  States State() const { return _state; }

  void ShowHint();
  void HideHint();
  bool ShowingHint() const;
  void UpdateDownloadProgress(float progress, bool active);
  void ShowUnlockAnimation();  // only for a slot that has just opened
  bool IsUnlocking() const { return _unlocking.IsRunning(); }

  void Press();  // does what the foot offers

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::SceneObject> downloadButton, downloadBar;  // before a download, and while it runs
  engine::Ref<ui::MultiLabelText> downloadProgressLabel, lockLevelLabel, hint;
  float showHintTime = 2, unlockAnimationLength = 1;  // seconds
  bool keepsHints = false;  // shows a closed slot's hint without a tap, and until the slot opens
  bool isOffered = false;   // by a window: looks open before it is downloaded
  void OnEnable() override;
  DESCRIBE(LobbyItemButtons, (Component), animator, downloadButton, downloadBar, downloadProgressLabel,
           lockLevelLabel, hint, showHintTime, unlockAnimationLength, keepsHints, isOffered, Press)

 private:
  void ShowState();
  void ShowDownloadBar(bool show);  // in place of the button
  engine::Task<> HideHintLater();
  engine::Task<> TellOfStandstill();
  engine::Task<> Unlock();

  States _state = States::Closed;
  Slot _slot;
  std::function<void()> _onUnlockAnimationFinish;
  engine::TaskHandle _waitHint, _standstill, _unlocking;
};
DESCRIBE_ENUM(LobbyItemButtons::States, Closed, Idle, Download, Lock)

}  // namespace lobby
