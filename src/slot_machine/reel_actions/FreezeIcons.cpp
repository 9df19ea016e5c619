/*
 * Keeps a list of icon copies, each with the cells it covers. Freeze fills the list, Show switches
 * the copies and remembers the state for later ones, and GetItem finds the copy over a cell.
 * Letting go has two ways: Clear deletes at once, while the action from CreateClearAction first
 * plays the hide actions together and then calls Clear.
 */
#include "FreezeIcons.h"

#include <algorithm>

#include "app/slot/ActionExtension.h"
#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationAtOnce.h"
#include "engine/Finally.h"
#include "slot_machine/machine/SlotMachineExtension.h"

namespace slot_machine {

REGISTER(FreezeIcons)

using app::ItemLocation;

void FreezeIcons::OnCreate() {
  if (!slotMachine) slotMachine = Owner().FindAbove<app::ISlotMachine>();
}

// A cell that the reels don't have is reported and left out.
void FreezeIcons::AppendFreezeItems(const Locations& locations, const Extra& extra,
                                    const Covered& additionalLocations) {
  // Marks where this call's copies begin, so that Freeze merges cells only among them.
  const size_t firstNew = _freezedItems.size();
  for (const auto& location : locations)
    GetWorld().Guard([&] { Freeze(location, extra, additionalLocations, firstNew); });
}

void FreezeIcons::Freeze(const ItemLocation& location, const Extra& extra, const Covered& additionalLocations,
                         size_t firstNew) {
  // A tall icon is held once, however many of its cells are named.
  const auto icon = slotMachine->GetItem(location);
  // If two cells of one tall icon are named, the first makes the copy and the second is only added
  // to its cells. Copies from earlier calls are not compared.
  for (size_t i = firstNew; i < _freezedItems.size(); ++i)
    if (_freezedItems[i].item.Prototype() == icon)
      return _freezedItems[i].additionalLocations.push_back(location);
  // Looked up by the cell that made the copy; entries under cells merged above are not used.
  const auto covered = additionalLocations.find(location);
  _freezedItems.push_back({SlotMachineExtension::CloneItem(*slotMachine, location), location,
                           covered == additionalLocations.end() ? Locations() : covered->second});
  const auto& frozen = _freezedItems.back();
  auto& object = frozen.item.Clone()->GameObject();
  object.transform.Move({0, 0, -1});
  // A new copy takes the last state given to Show directly; OnShow is not called for it until the
  // next Show.
  object.SetActive(_show);
  object.name = "Frozen: " + location.ToString();
  ProcessClone(*frozen.item.Clone(), extra);
}

void FreezeIcons::Show(bool show) {
  _show = show;
  for (const auto& frozen : _freezedItems) OnShow(*frozen.item.Clone(), show);
}

// The earliest matching copy wins. Copies that are being let go are skipped even with
// ignoreActiveState.
FreezeIcons::Item FreezeIcons::GetItem(const ItemLocation& location, bool ignoreActiveState) const {
  for (const auto& frozen : _freezedItems) {
    const Item& item = frozen.item.Clone();
    const bool isOver =
        frozen.location == location || std::ranges::count(frozen.additionalLocations, location) > 0;
    if (isOver && !frozen.pendedUnfreeze && item &&
        (ignoreActiveState || item->GameObject().IsActiveInHierarchy()))
      return item;
  }
  return nullptr;
}

void FreezeIcons::Clear() {
  // The list is emptied before the deletions, so GetItem finds none of these copies meanwhile. A
  // copy may be gone already, hence the check.
  for (auto& frozen : std::exchange(_freezedItems, {}))
    if (frozen.item.Clone()) frozen.item.DeleteClone();
}

std::shared_ptr<app::IAction> FreezeIcons::CreateAppendFreezeItemsAction(Locations locations, Extra extra,
                                                                         Covered additionalLocations) {
  return std::make_shared<app::AnonymousAction>(
      engine::IfAlive(this, [=, this] { AppendFreezeItems(locations, extra, additionalLocations); }));
}

std::shared_ptr<app::IAction> FreezeIcons::CreateClearAction() {
  return std::make_shared<app::CoroutineAction>([this] { return Unfreeze(); }, this);
}

engine::Task<> FreezeIcons::Unfreeze() {
  // Deletes the copies even if the coroutine is stopped while they are hiding.
  const engine::Finally clear([this] { Clear(); });
  const auto hiding = std::make_shared<app::SpinAnimationAtOnce>();
  for (auto& frozen : _freezedItems) {
    // From here GetItem passes over the copy, though it can still be seen while its hide action
    // plays.
    frozen.pendedUnfreeze = true;
    if (auto hide = CreateHideAction(*frozen.item.Clone())) hiding->Add(std::move(hide));
  }
  if (!hiding->IsEmpty()) co_await app::ActionExtension::PlayAndWaitForCompletion(hiding);
}

}  // namespace slot_machine
