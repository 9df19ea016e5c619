/*
 * Turns the winning lines of a spin into a celebration and a show of all lines, both queued, and a
 * show line by line that is only prepared. ShowOneByOne starts the latter later, once the machine
 * rests.
 */
#include "WinPresentation.h"

#include "app/slot/SlotMachineExtension.h"

namespace slot_machine {

void WinPresentation::Enqueue(const std::shared_ptr<app::ISlotMachineSpinParameters>& spin) {
  const auto& payLines = _machine.CurrentReels()->payLines;
  if (!payLines) return;
  const auto won = spin->GetWinningPayLines();
  // Even without a win, the icons may have something to show.
  if (won.empty()) return _queue.EnqueueIfNotNull(payLines->GetAdditionalIconsAnimation(_machine));

  _queue.EnqueueIfNotNull(Celebrate(*spin));
  const auto& lines = _machine.GetPayLinesConfiguration(spin->IsFreeSpin());
  _all = _queue.Enqueue(payLines->ShowAllWinningLines(won, _machine, lines));
  // With free spins or auto-spin to follow, there is no rest to fill.
  if (spin->FreeSpinsLeft() == 0 && !_machine.IsAutoSpin())
    _oneByOne = payLines->ShowAllWinningLinesOneByOne(won, _machine, lines);
}

std::shared_ptr<app::IAction> WinPresentation::Celebrate(const app::ISlotMachineSpinParameters& spin) const {
  const bool isWithinSeries = spin.IsFreeSpin() && !spin.NextReSpin() && spin.FreeSpinsLeft() > 0;
  return GetCelebration(_machine.emotionsController, [&](auto& emotions) {
    const int64_t bet = app::SlotMachineExtension::GetBet(_machine);
    const auto bigWin = isWithinSeries ? emotions.OnFreeSpinBigWin(spin.FullSpinReward(), bet) : nullptr;
    // Also the fallback within a series when the win isn't big enough for an emotion.
    return bigWin ? bigWin : emotions.OnAllOfOneKind(spin.GetWinningPayLines(), _machine.ReelsCount());
  });
}

bool WinPresentation::StopAll() {
  if (!ShowsAll()) return false;
  // Unlike SkipAll, it forgets the show.
  std::exchange(_all, nullptr)->Stop();
  return true;
}

void WinPresentation::SkipAll() {
  if (_all) _all->Stop();
}

void WinPresentation::ShowOneByOne() {
  if (_oneByOne && !_oneByOne->InProgress()) _oneByOne->Play();
}

void WinPresentation::StopOneByOne() {
  // Forgotten even if it never played, so ShowOneByOne can't start old lines.
  const auto stopped = std::exchange(_oneByOne, nullptr);
  if (stopped && stopped->InProgress()) stopped->Stop();
}

}  // namespace slot_machine
