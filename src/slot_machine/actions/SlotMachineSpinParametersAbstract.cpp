#include "SlotMachineSpinParametersAbstract.h"

#include "framework/values/Errors.h"

namespace slot_machine {

using framework::InvalidOperationError;

class FrozenReelAnimationAction : public app::IStoppableAction {
 public:
  void Play() override {}
  void Stop() override {}
  bool InProgress() override { return false; }
};

std::shared_ptr<app::IStoppableAction> FrozenReelAnimation::Create(IReelWindowVisual&, int,
                                                                   IReelSpinAnimationState&) {
  return std::make_shared<FrozenReelAnimationAction>();
}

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

bool SlotMachineSpinParametersAbstract::NeedSpinReel(int reelNumber) const {
  const auto found = _overrideAnimation.find(reelNumber);
  return found == _overrideAnimation.end() ||
         (found->second && !dynamic_cast<const FrozenReelAnimation*>(found->second.Get()));
}

engine::Ref<IReelSpinAnimation> SlotMachineSpinParametersAbstract::GetReelAnimation(int reelNumber) const {
  const auto found = _overrideAnimation.find(reelNumber);
  return found == _overrideAnimation.end() ? nullptr : found->second;
}

void SlotMachineSpinParametersAbstract::SetReelAnimation(int reelNumber,
                                                         engine::Ref<IReelSpinAnimation> animation) {
  _overrideAnimation[reelNumber] = std::move(animation);
}

}  // namespace slot_machine
