#pragma once

#include <optional>

#include "app/slot/HeldMachine.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace slot_machine {

struct SlotMachineParts;

// Plays one spin: takes the bet, asks the server, turns the reels, and queues all that has come of it.
//
// Whatever goes wrong with a spin, the machine ends it, asks the server for the player's coins and for its
// own state, and goes on from there.
class SpinProcessor {
 public:
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;
  SpinProcessor(SlotMachineDriver& machine, SlotMachineParts& parts) : _machine(machine), _parts(parts) {}

  std::shared_ptr<app::ISpinAction> CreateAction(Parameters spin);  // for the machine's queue
  void ParseNotifications(const app::INotificationsContainer& news) const;

 private:
  class Action;
  using Playing = std::shared_ptr<Action>;

  // Up to the stop of the reels.
  void Begin(const Playing& action);
  bool CanSpin(const app::ISlotMachineSpinParameters& spin) const;
  bool IsForFree(const app::ISlotMachineSpinParameters& spin) const;
  void OfferCoins(const Playing& action) const;
  void StartReels(const Playing& action);
  void ReportSpin() const;
  void PlayStartSound(const app::ISlotMachineSpinParameters& spin) const;
  void OnReply(const Parameters& spin);
  void OnNetworkError(const Playing& action, const std::string& error);
  void OnReelsStopped(const Playing& action);
  void GiveUp(const Playing& action);
  void End(const Playing& action);

  // What has come of the spin.
  void ShowResult(const Parameters& spin);
  void ShowWin(const app::ISlotMachineSpinParameters& spin) const;
  void AnimateIconsOfRespin(const app::ISlotMachineSpinParameters& spin, int firstId) const;
  void Finish(const Parameters& spin);
  void CelebrateSeries(const Parameters& lastSpin) const;

  SlotMachineDriver& _machine;
  SlotMachineParts& _parts;
  std::optional<app::HeldMachine> _asking;  // until the server has answered the spin
  std::shared_ptr<void> _profiles;          // that wait until the reels have stopped, or the player has left
};

}  // namespace slot_machine
