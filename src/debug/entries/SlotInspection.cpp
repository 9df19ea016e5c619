/*
 * Lets testers look at a slot's pay lines, replay the wins of the last spin, switch between reel
 * sets and reload the configuration. The menus find the machine when they are opened and are empty
 * without one; the pay line menus also need reels that have lines. Showing a line takes a
 * coroutine that lights it, waits and puts it out again, so it runs apart from the menu.
 */
#include <algorithm>

#include "debug/TestersMenu.h"
#include "framework/frame/CoroutineHelper.h"

namespace debug {

using namespace engine;
using namespace framework;
using slot_machine::PayLine;
using slot_machine::SlotMachineDriver;
using slot_machine::SlotMachineReels;

namespace {

// Makes up a win that covers all the reels and shows it for two seconds, by the same call that
// shows winning lines.
Task<> ShowForAWhile(Ref<PayLine> line, Ref<SlotMachineDriver> machine) {
  app::SlotWinningPayLine win;
  win.matchIcons = machine->ReelsCount();
  win.lineId = line->lineId;
  const app::SlotPayLines& lines = machine->GetPayLinesConfiguration(machine->IsFreeSpin());
  // The line's id is its index in the configuration for the current mode, free spins or not. An id
  // beyond the end throws.
  win.line = lines.at(size_t(line->lineId));
  const auto showing = machine->CurrentReels()->payLines->ShowAllWinningLines({win}, *machine, lines);
  showing->Play();
  co_await Seconds(2);
  showing->Stop();
}

class ShowLine : public TestMenuItemWithSlotMachine {
 public:
  ShowLine() : TestMenuItemWithSlotMachine("Pay Lines", yellow, "F5") {}
  DebugMenuItems GetChilds() override {
    const auto machine = SlotMachine();
    if (!machine || !machine->CurrentReels()->payLines) return {};
    DebugMenuItems items;
    std::vector<std::string> seen;
    for (const Ref<PayLine>& line : machine->CurrentReels()->payLines->GetLines())
      items.push_back(
          Action(NameOf(*line, seen), [=] { CoroutineHelper::Start(ShowForAWhile(line, machine)); }));
    return items;
  }

 private:
  // A line that goes the way of an earlier one is marked.
  static std::string NameOf(const PayLine& line, std::vector<std::string>& seen) {
    static constexpr std::string_view COMMON_CORRECT_ENDING = "01234";
    const std::string way = line.GetLineGeomertryString();
    std::string name = line.GetLineName(true, int(line.lineSlots.size()));
    // The number is the earlier line's position, counted from 0: if the fourth line repeats the
    // second, it is marked "(!) #1".
    if (const auto same = std::ranges::find(seen, way); same != seen.end())
      name += "(!) #" + std::to_string(same - seen.begin());
    // Added after the search, or a line would match itself. Repeats are added too, which keeps
    // positions here equal to those of the lines.
    seen.push_back(way);
    // The common ending is cut so that unusual ones stand out. The mark has been appended by now,
    // so a marked name normally keeps its ending.
    if (name.ends_with(COMMON_CORRECT_ENDING)) name.resize(name.size() - COMMON_CORRECT_ENDING.size());
    return name;
  }
};
const TestersEntry<ShowLine> payLines(IsSlot);

class ShowSpinLinesResult : public TestMenuItemWithSlotMachine {
 public:
  ShowSpinLinesResult() : TestMenuItemWithSlotMachine("Show Spin Lines Result", yellow) {}
  DebugMenuItems GetChilds() override {
    const auto machine = SlotMachine();
    if (!machine || !machine->CurrentReels()->payLines) return {};
    DebugMenuItems items;
    for (const app::SlotWinningPayLine& win : machine->GetLastWinningPayLines()) {
      const Ref<PayLine> line = machine->CurrentReels()->payLines->GetLine(win.lineId, win.leftToRight);
      // A win may name a line that the current reels don't have; it gets no item.
      if (!line) continue;
      items.push_back(
          Action(line->GetLineName(false, win.matchIcons) + "Reward: " + std::to_string(win.reward), [=] {
            // Lines that are still being animated are stopped first, so that the chosen one is
            // seen alone.
            if (machine) machine->StopLinesAnimation(nullptr);
            CoroutineHelper::Start(Light(line));
          }));
    }
    return items;
  }

 private:
  static Task<> Light(Ref<PayLine> line) {
    line->Activate(true, true);
    co_await Seconds(1);
    // The line may have gone during the wait, so it is checked again.
    if (line) line->Activate(false, true);
  }
};
const TestersEntry<ShowSpinLinesResult> spinLines(IsSlot);

class SwitchReelsConfig : public TestMenuItemWithSlotMachine {
 public:
  SwitchReelsConfig() : TestMenuItemWithSlotMachine("Switch reels config", green, "0") {}
  DebugMenuItems GetChilds() override {
    const auto machine = SlotMachine();
    // With a single set there is nothing to switch to.
    if (!machine || machine->reelsConfiguration.size() < 2) return {};
    DebugMenuItems items;
    for (const Ref<SlotMachineReels>& reels : machine->reelsConfiguration) {
      // The number of items so far is the index of this set. Five reels with three rows each at
      // index 0 give "Switch to #0 [33333]".
      std::string name = "Switch to #" + std::to_string(items.size()) + " [";
      for (const auto& reel : reels->reels) name += std::to_string(reel->WindowSize());
      items.push_back(Action(name + "]", [=] { machine->SwitchReelsConfig(reels); }));
    }
    return items;
  }
};
const TestersEntry<SwitchReelsConfig> reelsConfig(IsSlot);

class ResetSlotTocken : public TestAction {
 public:
  ResetSlotTocken() : TestAction("ResetSlotTocken") {}
  // Found once at the start and kept for Act, which does nothing if the scene had no machine.
  void OnStart() override { _slotMachine = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene()); }
  void Act() override {
    if (_slotMachine) _slotMachine->UpdateConfiguration();
  }

 private:
  Ref<SlotMachineDriver> _slotMachine;
};
const TestersEntry<ResetSlotTocken> resetSlot(IsSlot);

}  // namespace

}  // namespace debug
