/*
 * Moves all icons sideways by whole reels, going round at the ends. Shift clones each cell, hides
 * the reels' own icons and flies the clones together; at the end it deletes them and ShiftIcons
 * writes the same result into the reels.
 */
#include "ReSpinActionShiftReels.h"

#include "app/slot/Actions.h"
#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "slot_machine/reels/SlotMachineReels.h"

namespace slot_machine {

REGISTER(ReSpinActionShiftReels)

using app::ItemLocation;
using engine::Tween;
using engine::Vector3;

std::shared_ptr<app::IAction> ReSpinActionShiftReels::Create(engine::Ref<app::ISlotMachine> machine, Respin) {
  if (shiftToRight == 0) return std::make_shared<app::EmptyAnimation>(0);
  return std::make_shared<app::CoroutineAction>([this, machine] { return Shift(machine); }, this);
}

// Writes the icons of each reel onto the one where they arrive.
static void ShiftIcons(SlotMachineReels& reels, int shift) {
  // All reels are read before any is written, or a reel could pass on icons it has just received.
  // With 5 reels and shift 1, the icons of reel 4 go to reel 0.
  const int count = reels.ReelsCount();
  std::vector<std::vector<int>> icons;
  for (const auto& reel : reels.reels)
    icons.push_back(reel->GetReel().GetItems(reel->IndexOnReel(), reel->WindowSize()));
  for (int from = 0; from < count; ++from) {
    SlotReelWindow& to = reels.GetReel(Reel::NormalizeIndex(from + shift, count));
    to.SetupItems(icons[size_t(from)], to.IndexOnReel());
  }
  for (const auto& reel : reels.visualReels) reel->GetVisual().Reset();
}

// Copies fly, and the reels' own icons are hidden meanwhile.
engine::Task<> ReSpinActionShiftReels::Shift(engine::Ref<app::ISlotMachine> machine) {
  const engine::Ref<SlotMachineReels> reels = machine->CurrentReels();
  const int count = reels->ReelsCount(), rows = reels->GetReel(0).WindowSize();
  // Icons change reels row by row, so each reel must have as many rows as the first.
  for (const auto& reel : reels->reels)
    if (reel->WindowSize() != rows) throw framework::ArgumentError("Not rectangular machine", "machine");

  std::vector<ReelItemClone> copies;
  // Also runs when the flight is cut short, so the reels still get their shifted icons. It is
  // declared after the copies and so runs while they exist; tweens are killed before their objects
  // are deleted.
  const engine::Finally land([&] {
    if (!reels) return;
    for (auto& copy : copies) {
      Tween::KillAll(copy.Clone()->GameObject());
      copy.DeleteClone();
    }
    ShiftIcons(*reels, shiftToRight);
  });
  std::vector<Tween> flights;
  const Vector3 way(SlotMachineExtension::CalculateItemWidth(*machine) * float(shiftToRight), 0);
  const auto fly = [&](const ItemLocation& cell, const Vector3& to) {
    copies.push_back(SlotMachineExtension::CloneItem(*machine, cell));
    auto& icon = copies.back().Clone()->GameObject();
    // Each copy starts one full way before its goal, so all of them fly the same distance in the
    // same direction.
    icon.transform.SetWorldPosition(to - way);
    flights.push_back(Tween::Move(icon, to, duration, Tween::Space::World).SetEase(ease));
  };
  const auto place = [&](int reel, int row) {
    return machine->GetItem({reel, row})->GameObject().transform.WorldPosition();
  };
  for (int reel = 0; reel < count; ++reel) {
    const int target = reel + shiftToRight, comesIn = Reel::NormalizeIndex(target, count);
    for (int row = 0; row < rows; ++row) {
      fly({reel, row}, place(reel, row) + way);
      // An icon that leaves needs a second copy. With 5 reels and shift 1, reel 4 has target 5 and
      // comesIn 0: one copy flies out past reel 4, the other starts a width left of reel 0 and
      // lands on it.
      if (target != comesIn) fly({reel, row}, place(comesIn, row));
    }
  }
  // Comes after the loop above, which clones the reels' icons and reads their positions.
  for (const auto& reel : reels->visualReels)
    for (int window = 0; window < int(reel->GetVisual().GetReelNumbers().size()); ++window)
      reel->GetVisual().Show(window, false);
  co_await Tween::Together(std::move(flights));
}

}  // namespace slot_machine
