/*
 * Turns the winning lines of a spin into actions that light up lines, marks and icons. A caller
 * first gets an action, which keeps its own copy of the winnings, and then plays it. On play,
 * Showing objects collect what belongs to the lines, switch it on, start the icons and are asked
 * until the icons are done. One action puts all lines into a single Showing; the other keeps one
 * for each win and goes round them.
 */
#include "PayLinesController.h"

#include <algorithm>

#include "app/reports/CrashDetector.h"
#include "app/services/GlobalComponents.h"
#include "app/slot/ActionExtension.h"
#include "app/slot/AnimateIcons.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "slot_machine/machine/SlotMachineExtension.h"

namespace slot_machine {

REGISTER(PayLinesController)

using app::IReelItem;
using app::ISlotMachine;
using app::SlotWinningPayLine;
using engine::NextFrame;
using engine::Ref;
using engine::Task;
using engine::Until;

template <class T>
static void AddOnce(std::vector<Ref<T>>& list, const Ref<T>& item) {
  // Lines cross in shared cells, and an icon listed twice would be started twice. Absent items are
  // dropped here, too.
  if (item && !std::ranges::count(list, item)) list.push_back(item);
}

// The lists are copies, so an action can be played after the caller's own lists have changed or
// gone.
struct PayLinesController::Winnings {
  WinningLines lines;
  Ref<ISlotMachine> machine;
  app::SlotPayLines payLines;
};

// Some of the winning lines, with the marks and icons of their matching cells.
class PayLinesController::Showing {
 public:
  explicit Showing(PayLinesController& controller) : _controller(&controller) {}

  // The number of reels comes from the win itself, but the rows come from payLines, which is
  // indexed by the line's id. An id beyond that list, or a line with fewer marks than reels,
  // throws.
  void Collect(const SlotWinningPayLine& winning, const Winnings& all) {
    const auto line = _controller->GetLine(winning.lineId, winning.leftToRight);
    if (!line) return framework::Log::Error("The scene has no pay line {0}", winning.lineId);
    AddOnce(_lines, line);
    const int reels = int(winning.line.size());
    // A win from the right covers the last cells: 5 reels and 2 matches start at reel 3 and take
    // reels 3 and 4.
    const int first = winning.leftToRight ? 0 : reels - winning.matchIcons;
    for (int reel = first; reel < first + winning.matchIcons; ++reel) {
      AddOnce(_slots, line->lineSlots.at(size_t(reel)));
      AddItem(*all.machine, reel, all.payLines.at(size_t(winning.lineId)).at(size_t(reel)));
    }
  }

  void Activate(bool active) const {
    // The line is switched without its marks, because only the marks of matching cells may light
    // up.
    for (const auto& line : _lines) line->Activate(active, false);
    for (const auto& slot : _slots) slot->Activate(active);
  }
  void Play() {
    for (const auto& item : _items) {
      // Such an icon gets no animation, yet the mark of its cell still shows.
      const bool standsStill = std::ranges::count(_controller->dontPlayIconAnimation, item->ItemId()) > 0;
      if (const auto animation = standsStill ? nullptr : item->GetAnimation())
        _animations.push_back(animation);
    }
    for (const auto& animation : _animations) animation->Play();
  }
  bool InProgress() const {
    // Without any animation this is false at once; OneByOne relies on that to choose a fixed time
    // instead.
    return std::ranges::any_of(_animations,
                               [](const auto& animation) { return animation && animation->InProgress(); });
  }
  void Stop() {
    // The list is emptied before the animations are stopped, so a second Stop finds nothing to do.
    for (const auto& animation : std::exchange(_animations, {}))
      if (animation) animation->Stop();
  }

 private:
  void AddItem(const ISlotMachine& machine, int reel, int row) {
    const auto& remapping = _controller->rellsRemapping;
    const auto remap = std::ranges::find(remapping, reel, &ReelRemap::reelFrom);
    const int shownOn = remap == remapping.end() ? reel : remap->reelTo;
    if (shownOn < 0 || shownOn >= machine.ReelsCount())
      throw framework::InvalidOperationError("Wrong reel index, or remapping not properly configured.");
    const int rows = SlotMachineExtension::GetReelHeight(machine, shownOn);
    // A row survives the move to another reel only if that reel has several rows. Row 2 of reel 4
    // shown on reel 1 becomes row 0 when reel 1 has one row, and stays row 2 when it has three.
    const app::ItemLocation cell(shownOn, shownOn == reel || rows > 1 ? row : 0);
    // A row below the end of a shorter reel has no icon to move and is passed over.
    if (cell.windowPos < rows) AddOnce(_items, _controller->FindItem(machine, cell));
  }

  Ref<PayLinesController> _controller;
  std::vector<Ref<PayLine>> _lines;
  std::vector<Ref<PayLineSlot>> _slots;
  std::vector<Ref<IReelItem>> _items;
  std::vector<Ref<app::IStoppableAction>> _animations;
};

class PayLinesController::AllAtOnce : public app::StoppableAction {
 public:
  AllAtOnce(PayLinesController& controller, Winnings winnings)
      : StoppableAction(&controller), _controller(&controller), _winnings(std::move(winnings)) {}
  // Only raises a flag. Process notices it while waiting and does the hiding, so the action is
  // still in progress right after this call.
  void Stop() override { _isStopped = true; }

 private:
  Task<> Process() override {
    Showing showing(*_controller);
    for (const auto& winning : _winnings.lines) showing.Collect(winning, _winnings);
    showing.Activate(true);
    showing.Play();
    const auto additional = _controller->GetAdditionalIconsAnimation(*_winnings.machine);
    app::ActionExtension::PlaySafe(additional);
    app::GlobalComponents::TrackFPSForCurrentScene("allPayLines", 1.5);
    app::CrashDetector::UpdateInfo();
    co_await Until([&] { return _isStopped || !showing.InProgress(); });
    showing.Stop();
    showing.Activate(false);
    // Stop does not reach these icons: the action completes only when they have finished, though
    // the lines are hidden by then.
    if (additional) co_await app::ActionExtension::WaitForCompletion(additional);
    CompleteAction();
  }

  Ref<PayLinesController> _controller;
  Winnings _winnings;
  bool _isStopped = false;
};

class PayLinesController::OneByOne : public app::StoppableAction {
 public:
  OneByOne(PayLinesController& controller, Winnings winnings)
      : StoppableAction(&controller), _controller(&controller), _winnings(std::move(winnings)) {
    // Shows lines by rising id. Wins with the same id, such as one from each side, keep the order
    // in which they came.
    std::ranges::stable_sort(_winnings.lines, {}, &SlotWinningPayLine::lineId);
  }

 private:
  Task<> Process() override {
    // An action may be played again after it was cut off, so the queue is rebuilt with the icons
    // that stand on the reels now.
    _queue.clear();
    for (const auto& winning : _winnings.lines) _queue.emplace_back(*_controller).Collect(winning, _winnings);
    // With two wins the index goes 0, 1, 0, 1. An empty queue ends the loop before the remainder
    // is taken, so there is no division by zero.
    for (_shown = 0; !_queue.empty(); _shown = (_shown + 1) % _queue.size()) {
      Showing& showing = _queue[_shown];
      showing.Activate(true);
      showing.Play();
      if (showing.InProgress())
        co_await Until([&] { return !showing.InProgress(); });
      else
        co_await engine::Seconds(_controller->defaultHiliteTime);
      Hide();
      // Gives up a frame in every round, so this endless loop cannot hold the program even if the
      // waits above return at once.
      co_await NextFrame();
    }
    CompleteAction();
  }

  // Stopping cuts the loop amid a wait, where its own call of Hide is not reached, so the line
  // still shown is hidden here.
  void OnComplete() override {
    Hide();
    StoppableAction::OnComplete();
  }

  void Hide() {
    // An action that ends before it was played has collected nothing.
    if (_queue.empty()) return;
    _queue[_shown].Stop();
    _queue[_shown].Activate(false);
  }

  Ref<PayLinesController> _controller;
  Winnings _winnings;
  std::vector<Showing> _queue;
  size_t _shown = 0;
};

std::shared_ptr<app::IStoppableAction> PayLinesController::ShowAllWinningLines(
    const WinningLines& winningLines, ISlotMachine& machine, const app::SlotPayLines& payLines) {
  if (winningLines.empty()) throw framework::Error("There are no winning lines to show");
  // The old lines vanish when the action is made, not when it is played.
  Activate(false);
  return std::make_shared<AllAtOnce>(*this, Winnings{winningLines, &machine, payLines});
}

std::shared_ptr<app::IStoppableAction> PayLinesController::ShowAllWinningLinesOneByOne(
    const WinningLines& winningLines, ISlotMachine& machine, const app::SlotPayLines& payLines) {
  // An empty list is accepted here, unlike above, and gives an action that completes as soon as it
  // is played.
  Activate(false);
  return std::make_shared<OneByOne>(*this, Winnings{winningLines, &machine, payLines});
}

std::shared_ptr<app::IAction> PayLinesController::GetAdditionalIconsAnimation(ISlotMachine& machine) {
  if (playAnimationOnIcons.empty()) return nullptr;
  // The ids are copied into the test, so later changes to the controller's list do not affect an
  // action already made.
  const auto moves = [ids = playAnimationOnIcons](const IReelItem& item) {
    return std::ranges::count(ids, item.ItemId()) > 0;
  };
  return std::make_shared<app::AnimateIcons>(this, &machine, moves, 0);
}

void PayLinesController::Activate(bool active) {
  for (const auto& line : GetLines()) line->Activate(active, true);
}

// A line that stands on both lists comes twice.
std::vector<Ref<PayLine>> PayLinesController::GetLines() const {
  auto all = lines;
  all.insert(all.end(), linesRtl.begin(), linesRtl.end());
  return all;
}

// Looks only on the list of the given direction. If ids repeat there, the first line is taken.
Ref<PayLine> PayLinesController::GetLine(int lineId, bool leftToRight) const {
  for (const auto& line : leftToRight ? lines : linesRtl)
    if (line->lineId == lineId) return line;
  return nullptr;
}

Ref<engine::SceneObject> PayLinesController::GetBorder(const app::ItemLocation& location) const {
  // A negative number turns into a huge one here and fails the range check below, which gives
  // none.
  const auto reel = size_t(location.reelNumber), row = size_t(location.windowPos);
  return reel < borders.size() && row < borders[reel].borders.size() ? borders[reel].borders[row] : nullptr;
}

Ref<IReelItem> PayLinesController::FindItem(const ISlotMachine& machine,
                                            const app::ItemLocation& cell) const {
  // The first container that has an icon for the cell wins, so the order of the containers
  // matters.
  for (const auto& container : additionalItemsContainers)
    if (const auto item = container->GetItem(cell)) return item;
  return machine.GetItem(cell);
}

}  // namespace slot_machine
