/*
 * Turns the result of the spin before into one burst-and-fall animation for each reel of the
 * respin. FindBurstingCells collects the cells, SetupParameters sorts them by reel and hands each
 * reel a builder with its rows. The builders share one SyncAnimation, through which the reels keep
 * step.
 */
#include "ReSpinDisposeWinningItemsAndFillGaps.h"

#include <algorithm>

namespace slot_machine {

REGISTER(ReSpinDisposeWinningItemsAndFillGaps)

using app::ItemLocation;
using framework::InvalidOperationError;

namespace {

// Where the reels of a cascade wait for each other: it ends when all that began have come so far.
class SyncAnimation : public app::IStoppableAction {
 public:
  // Play and Stop must pair up, as one Play without its Stop keeps InProgress true for all reels.
  void Play() override { ++_count; }
  void Stop() override { --_count; }
  bool InProgress() override { return _count > 0; }

 private:
  int _count = 0;
};

}  // namespace

void ReSpinDisposeWinningItemsAndFillGaps::SetupParameters(SlotMachineSpinParametersOverride& newParameters,
                                                           const Machine& machine, const Spin& respin) {
  const auto previous = respin.Previous();
  if (!previous) throw InvalidOperationError("Is respin?");
  const auto cells = FindBurstingCells(*previous->Spin());
  DisposeAnimationParameters cascade{.component = this,
                                     .animationProvider = animationProvider,
                                     .duration = duration,
                                     .curve = curve,
                                     .delayBetweenItems = delayBetweenItems,
                                     .synchronization = std::make_shared<SyncAnimation>(),
                                     .reelThinner = reelThinner,
                                     .burstSound = burstSound};
  for (int reel = 0; reel < machine.ReelsCount(); ++reel) {
    // Lines may cross in a cell, so a row is taken once: (0,0), (0,2), (0,2), (3,1) give reel 0
    // the rows 0 and 2, reel 3 the row 1, and the others an empty list.
    std::vector<int> rows;
    for (const auto& cell : cells)
      if (cell.reelNumber == reel && !std::ranges::count(rows, cell.windowPos))
        rows.push_back(cell.windowPos);
    newParameters.SetReelAnimation(
        reel, std::make_shared<DisposeItemsAndFillGapsAnimationBuilder>(cascade, std::move(rows)));
    cascade.burstSound = nullptr;  // the first reel plays it for all
  }
}

std::vector<ItemLocation> ReSpinDisposeWinningItemsAndFillGaps::FindBurstingCells(
    const app::SlotSpinResult& spin) const {
  std::vector<ItemLocation> cells;
  if (!cellsKey.empty()) {
    if (const auto listed = spin.extra ? spin.extra.GetArray(cellsKey) : nullptr)
      cells = app::ExtraSpinActionsParserExtension::GetLocations(listed);
    if (cells.empty()) throw InvalidOperationError("Where " + cellsKey + "?");
    return cells;
  }
  if (spin.winningLines.empty()) throw InvalidOperationError("Where winning lines?");
  for (const auto& win : spin.winningLines) {
    if (!win.leftToRight) throw InvalidOperationError("RTL lines not supported yet.");
    // The line holds a row for each reel, and the match counts from the left: 3 icons on
    // {0,1,2,0,1} give (0,0), (1,1), (2,2). The smaller bound keeps the index inside a shorter
    // line.
    for (int reel = 0; reel < std::min(win.matchIcons, int(win.line.size())); ++reel)
      cells.emplace_back(reel, win.line[size_t(reel)]);
  }
  return cells;
}

}  // namespace slot_machine
