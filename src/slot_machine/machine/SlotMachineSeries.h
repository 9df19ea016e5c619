#pragma once

#include "SlotMachineScreen.h"
#include "slot_machine/actions/ReSpinAction.h"

namespace slot_machine {

// What follows from a spin by itself: its respins, free spins, the next auto-spin, and the player's balance.
class SlotMachineSeries : public SlotMachineScreen {
 public:
  bool IsAutoSpin() const override { return _autoSpin; }
  void SetAutoSpin(bool on);
  engine::Event<bool> OnAutoSpinChange;

  // For themes that give free spins themselves: all at once, or step by step.
  void StartFreeSpins(int count);
  void ContinueFreeSpins();    // those that the last visit has left
  void ShowFreeSpinEmotion();  // once for each series
  void OnFreeSpinsStart();
  void SetFreeSpinsLeft(int count);
  void UpdateFreeSpinCount(const app::ISlotMachineSpinParameters& parameters) override {
    SetFreeSpinsLeft(parameters.FreeSpinsLeft());
  }

  void ParseNotifications(const Parameters& parameters);
  void ApplyUserProfile();  // that the last spin brought
  void OnCloseSlot();  // brings the balance up to the server's when the player leaves in the middle of a spin

  std::vector<engine::Ref<ReSpinAction>> reSpinActions, reSpinActionsForFreeSpin;
  std::vector<engine::Ref<app::NotificationsActionsAbstractParser>> notificationsParsers;
  std::string freeSpinsSpecialTextKey;  // of a text that stands for the number of free spins
  DESCRIBE(SlotMachineSeries, (SlotMachineScreen), reSpinActions, reSpinActionsForFreeSpin,
           notificationsParsers, freeSpinsSpecialTextKey)

 protected:
  virtual Parameters CreateSpinRequest();
  virtual Parameters CreateFreespinRequest();
  Parameters CreateNextRequest();  // of a free spin while there are some

  void MakeRespin(const Parameters& parameters);
  void FinalizeSpinOrStartNext(const Parameters& parameters);
  void RememberUserVersion();  // once a spin has taken its bet
  void CancelPendingSpin() { _pendingSpin.Stop(); }

 private:
  class EmotionAfterFreeSpinsAction;

  std::shared_ptr<app::IAction> GetRespinAction(const Parameters& respin);
  void ApplyUserProfile(const app::ISlotMachineSpinParameters& parameters);

  void StartFreeSpinsIfNeed(const Parameters& parameters);
  engine::Task<> EnqueueFreeSpinEmotion();
  void EndFreeSpins(const Parameters& parameters);
  void StartAutoSpinIfNeed(const app::ISlotMachineSpinParameters& parameters);

  bool CanProcessSpin() const;
  void Pend(engine::Task<> spin);
  engine::Task<> BeginSavedFreeSpins();
  engine::Task<> PendSpin(Parameters parameters);
  engine::Task<> PendSpinOrCancelIfAutospinCancelled(Parameters parameters);

  bool _autoSpin = false;
  bool _freeSpinEmotionEnqued = false;
  uint64_t _userVersion = 0;
  std::shared_ptr<const app::SlotUserProfile> _appliedProfile;  // as the last reply brought it
  int _freeSpinsLeft = 0;                                       // shown to the player and not begun yet
  engine::TaskHandle _pendingSpin;                              // waits until the machine can spin
};

}  // namespace slot_machine
