#pragma once

#include "AbstractIntrigueEventsListener.h"
#include "AbstractSlotMachineReelsEventsListener.h"
#include "IntrigueFXManager.h"
#include "IntrigueIconsAnimation.h"
#include "PayLinesController.h"
#include "SlotReelWindow.h"
#include "VisualReel.h"
#include "app/slot/SlotReels.h"
#include "slot_machine/sound/IAudioPlayerWrapper.h"

namespace slot_machine {

// The reels of a machine, or one of two sets if free spins have reels of their own. The reels start one
// after another, turn until the result has arrived, and land on it.
class SlotMachineReels : public engine::Component, public IReelSpinAnimationState {
 public:
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;

  // Calls back once all reels have stopped; at once when none has to move.
  void StartAnimation(Parameters parameters, const app::SlotReels& reels,
                      std::function<void()> onReelAnimationsComplete, bool autospin);
  void Stop() { _forceStop = true; }  // as soon as the result is there
  // There will be no result: the reels land where they stood before.
  void StopWithoutResult() { _isResultLost = true; }
  bool InProgress() const { return _animationsInProgress != 0; }
  bool CanStop() const { return InProgress() && !_forceStop && _animationsWithIntrigueInProgress == 0; }
  bool IsIntrigue(int reelIndex) const override { return _intrigueReels.at(size_t(reelIndex)); }

  void SetupReels(const app::SlotReels& reels);
  void SetupState(const app::SlotMap& map);  // and shows the icons at once
  void ActivateReels(bool active);
  void SetAudioPlayer(std::shared_ptr<IAudioPlayerWrapper> audioPlayer) {
    _audioPlayer = std::move(audioPlayer);
  }

  int ReelsCount() const { return int(reels.size()); }
  SlotReelWindow& GetReel(int reelNumber) const;
  void RequireIcons(int reelNumber,
                    const std::vector<int>& ids) const;         // one that the reel lacks is an error
  VisualReel::Place GetReelWindowVisual(int reelNumber) const;  // or none
  float GetSpinDuration(const app::ISlotMachineSpinParameters& parameters, bool autospin) const;

  std::vector<engine::Ref<VisualReel>> visualReels;  // in the order in which they start
  std::vector<engine::Ref<SlotReelWindow>> reels;    // by number
  float reelsStartDelay = 0.05f;
  float reelsStopDelay = 0.05f;
  float spinDuration = 4;     // at least
  float reSpinDuration = -1;  // the least for respins; below 0 respins take spinDuration
  float intrugueTime = 5;     // for each reel with suspense, less the duration of the spin
  float autospinDurationCoef = 0.8f;
  bool onlyListedReelsThrill = false;  // else those after them, too
  engine::Ref<PayLinesController> payLines;
  std::vector<engine::Ref<engine::SceneObject>> objectsForThisState;
  engine::Ref<IntrigueFXManager> intrigueFXManager;
  engine::Ref<IntrigueIconsAnimation> intrigueIconsAnimation;
  std::vector<engine::Ref<AbstractSlotMachineReelsEventsListener>> eventsListeners;
  std::vector<engine::Ref<AbstractIntrigueEventsListener>> intrigueEventsListeners;
  engine::Ref<SlotReelSpinAnimation> spinAnimation;  // of the reels that have none of their own

  void OnCreate() override;
  void OnDisable() override;
  DESCRIBE(SlotMachineReels, (Component), visualReels, reels, reelsStartDelay, reelsStopDelay, spinDuration,
           reSpinDuration, intrugueTime, autospinDurationCoef, onlyListedReelsThrill, payLines,
           objectsForThisState, intrigueFXManager, intrigueIconsAnimation, eventsListeners,
           intrigueEventsListeners, spinAnimation)

 private:
  // How many reels with suspense stop up to this one; none if it has none itself.
  int GetIntrigue(const app::ISlotMachineSpinParameters& parameters, int reelNumber) const;

  // What the task of one visual reel knows.
  struct ReelSpin {
    Parameters parameters;
    engine::Ref<VisualReel> reel;
    std::vector<std::shared_ptr<app::IReel>> strips;  // by window
    double waitStart, waitStop;
    bool autospin;

    ReelWindowVisual& Visual() const { return reel->GetVisual(); }
    int ReelNumber() const { return Visual().GetWindow(0).ReelNumber(); }
  };
  engine::Task<> SpinReel(ReelSpin spin);
  engine::Task<> Turn(ReelSpin spin);
  engine::Task<> JumpToResult(ReelSpin spin);
  engine::Task<> WaitForResult(ReelSpin spin, bool isTurning);
  engine::Task<> WaitUnlessStopped(double seconds);
  bool HasToStop() const { return _forceStop || _isResultLost; }
  engine::Ref<IReelSpinAnimation> ChooseAnimation(const ReelSpin& spin) const;
  void ShowResult(const ReelSpin& spin);
  void LightIntrigueIcons(const ReelSpin& spin);
  engine::Task<> LightIntrigueIconsAfter(double seconds, ReelSpin spin);

  engine::Task<> KeepInSuspense(ReelSpin spin);
  void BeginSuspense(const ReelSpin& spin);
  void EndSuspense(int reelNumber);

  std::shared_ptr<IAudioPlayerWrapper> _audioPlayer;
  std::optional<bool> _isActive;
  std::vector<bool> _intrigueReels;  // by reel number: whether the reel keeps the player in suspense now
  bool _forceStop = false;
  bool _isResultLost = false;
  std::function<void()> _onReelAnimationsComplete;
  int _animationsInProgress = 0;
  int _animationsWithIntrigueInProgress = 0;
};

}  // namespace slot_machine
