/*
 * Answers questions about a spin from two hooks of the subclass, its result and its choice, and
 * keeps for single reels a movement that differs from the usual one. Before the reply Spin, Choice
 * and Reward throw, while the pay lines and the reel results come back empty, so early callers
 * need those or DataAreArrived.
 */
#include "SlotMachineSpinParametersAbstract.h"

#include "framework/values/Errors.h"

namespace slot_machine {

using framework::InvalidOperationError;

std::shared_ptr<const app::SlotSpinResult> SlotMachineSpinParametersAbstract::Spin() const {
  if (auto result = GetSpinResult()) return result;
  throw InvalidOperationError("SpinResult is null");
}

std::shared_ptr<const app::SlotSpinChoice> SlotMachineSpinParametersAbstract::Choice() const {
  if (auto choice = GetSpinChoice()) return choice;
  throw InvalidOperationError("The spin has no choices yet");
}

std::vector<app::SlotWinningPayLine> SlotMachineSpinParametersAbstract::GetWinningPayLines() const {
  const auto result = GetSpinResult();
  return result ? result->winningLines : std::vector<app::SlotWinningPayLine>();
}

// Walks both ways from this spin, so each spin of a chain gives the same sum: rewards 10, 0 and 25
// make 35 from any of the three.
int64_t SlotMachineSpinParametersAbstract::FullSpinReward() const {
  int64_t reward = Reward();
  for (auto link = Previous(); link; link = link->Previous()) reward += link->Reward();
  for (auto link = NextReSpin(); link; link = link->NextReSpin()) reward += link->Reward();
  return reward;
}

std::optional<app::ISlotMachineSpinParameters::ReelResult>
SlotMachineSpinParametersAbstract::TryGetSpinResultForReel(int reelNumber) const {
  const auto result = GetSpinResult();
  if (!result) return {};
  return ReelResult{result->GetIndexOnReel(reelNumber), result->GetReelWindowState(reelNumber)};
}

void SlotMachineSpinParametersAbstract::SetReelAnimation(int reelNumber,
                                                         std::shared_ptr<IReelSpinAnimation> animation) {
  // The other overload replaces the whole entry, so the owner has to be stored after it or it
  // would be wiped out at once.
  SetReelAnimation(reelNumber, engine::Ref<IReelSpinAnimation>(animation.get()));
  _movements[reelNumber].owned = std::move(animation);
}

void SlotMachineSpinParametersAbstract::SetReelAnimation(int reelNumber,
                                                         engine::Ref<IReelSpinAnimation> animation) {
  // A null given here freezes the reel. An animation that dies later doesn't: its entry stays
  // unfrozen.
  if (!animation) return SetFrozenReel(reelNumber);
  _movements[reelNumber] = {.animation = std::move(animation)};
}

bool SlotMachineSpinParametersAbstract::NeedSpinReel(int reelNumber) const {
  const auto found = _movements.find(reelNumber);
  return found == _movements.end() || !found->second.isFrozen;
}

engine::Ref<IReelSpinAnimation> SlotMachineSpinParametersAbstract::GetReelAnimation(int reelNumber) const {
  const auto found = _movements.find(reelNumber);
  return found == _movements.end() ? nullptr : found->second.animation;
}

}  // namespace slot_machine
