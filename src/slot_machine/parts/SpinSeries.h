#pragma once

#include "slot_machine/machine/SlotMachineDriver.h"

namespace slot_machine {

struct SlotMachineParts;

// Decides what follows a spin by itself: its respin, free spins, the next auto-spin, or rest.
class SpinSeries {
 public:
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;
  SpinSeries(SlotMachineDriver& machine, SlotMachineParts& parts) : _machine(machine), _parts(parts) {}

  Parameters CreateNextRequest();  // of a free spin while there are some

  void MakeRespin(const Parameters& spin);
  void StartFreeSpinsIfNeed(const Parameters& spin);
  void StartAutoSpinIfNeed(const app::ISlotMachineSpinParameters& spin);
  void EnqueueFreeSpin();    // it begins once the machine can spin
  void ContinueFreeSpins();  // those that the player's last visit has left
  // The server has none left. Its last answer may have been lost, and what shows a series has yet to go.
  void EndLostFreeSpins(std::shared_ptr<const app::SlotState> state);
  void CancelPendingSpin() const { _pendingSpin.Stop(); }
  void Rest();  // until the player spins again

  void ShowFreeSpinEmotion();  // once for each series
  void OnFreeSpinsStart();
  void SetFreeSpinsLeft(int count);

 private:
  std::shared_ptr<app::IAction> GetRespinAction(const Parameters& respin) const;
  engine::Task<> EnqueueFreeSpinEmotion();
  void EndFreeSpins(const Parameters& spin);
  void TellFreeSpinsEnd(std::shared_ptr<const app::IExtraContainer> result, const Parameters& spin);

  void Pend(engine::Task<> spin);
  bool CanProcessSpin() const;
  engine::Task<> PendSpin(Parameters spin);
  engine::Task<> PendSpinOrCancelIfAutospinCancelled(Parameters spin);
  engine::Task<> PendSavedFreeSpins();

  SlotMachineDriver& _machine;
  SlotMachineParts& _parts;
  bool _freeSpinEmotionEnqued = false;
  bool _isInFreeSpins = false;      // their start was told, and their end not yet
  int _freeSpinsLeft = 0;           // shown to the player and not begun yet
  engine::TaskHandle _pendingSpin;  // waits until the machine can spin
};

}  // namespace slot_machine
