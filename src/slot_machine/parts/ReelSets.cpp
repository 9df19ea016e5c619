/*
 * Picks a set of reels and makes it the current one, either at once or through an action that the
 * machine queues.
 */
#include "ReelSets.h"

namespace slot_machine {

const engine::Ref<SlotMachineReels>& ReelSets::Get(bool ofFreeSpins) const {
  const auto& sets = _machine.reelsConfiguration;
  // A machine with one set uses it for free spins, too; without a set at() throws.
  return sets.at(ofFreeSpins && sets.size() > 1 ? 1 : 0);
}

bool ReelSets::SwitchFor(bool freeSpins, const app::SlotReels& strips) {
  if (_machine.reelsConfiguration.size() < 2 || !Switch(Get(freeSpins))) return false;
  _current->SetupReels(strips);
  return true;
}

bool ReelSets::Switch(const engine::Ref<SlotMachineReels>& reels) {
  if (reels == Current()) return false;
  if (_machine.reelsSwitcher) {
    _switch = _machine.reelsSwitcher->GetAction(reels->Owner().name);
    _machine.Enqueue(_switch);
  } else {
    for (const auto& each : _machine.reelsConfiguration) each->ActivateReels(each == reels);
  }
  // Changes at once, even while the queued switch is yet to play.
  _current = reels;
  _current->SetAudioPlayer(_machine.GetAudioPlayer());
  return true;
}

}  // namespace slot_machine
