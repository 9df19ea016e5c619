/*
 * Handles the book and the golden icons of the free spins. TryParse notes the icon that the server
 * names, OnFreeSpinsStart lets the books fly together and open, and then that icon turns to gold
 * on the reels. _goldIcons is the state shared with the thinner, which swaps the same icons on the
 * reel strips, so that turning reels match the standing ones. OnFreeSpinsEnd clears it, and
 * ApplyState restores it after a reload.
 */
#include "BookOfRaBookSpinExtraParser.h"

#include "app/slot/Actions.h"
#include "engine/World.h"
#include "slot_machine/machine/SlotMachineExtension.h"

namespace themes::bookofra {

REGISTER(BookOfRaBookSpinExtraParser)
REGISTER(BookOfRaIconChangerThinner)

namespace SlotMachineExtension = slot_machine::SlotMachineExtension;
using app::CoroutineAction;
using app::ExtraContainerExtension::ContainsField;

static std::vector<int> ReadGoldIcons(const app::SpinInfo& info) {
  constexpr auto field = "freeSpin.icons";
  return ContainsField(info.spin.get(), field) ? info.spin->extra.GetIntArray(field) : std::vector<int>();
}

bool BookOfRaBookSpinExtraParser::TryParse(const app::SpinInfo& info,
                                           app::IExtraSpinActionsContext& context) {
  // The id lives through respins and free spins that don't name it; a plain spin without the field
  // resets it to -1. The golden icons are read anew only in free spins that aren't respins.
  const bool isRespin = info.parameters->IsReSpin();
  if (ContainsField(info.spin.get(), "freeSpin.icon"))
    _itemId = info.spin->extra.GetInt("freeSpin.icon");
  else if (!isRespin && !info.parameters->IsFreeSpin())
    _itemId = -1;
  // Of the spin that wins them the book tells.
  if (!isRespin && info.parameters->IsFreeSpin()) _goldIcons = ReadGoldIcons(info);
  return FillReels(info, context);
}

bool BookOfRaBookSpinExtraParser::FillReels(const app::SpinInfo& info,
                                            app::IExtraSpinActionsContext& context) {
  if (!ContainsField(info.spin.get(), "reels")) return false;
  std::vector<app::ItemLocation> cells;
  // Reels outside the machine are skipped. For reel 1 with a height of 3 the cells are (1, 0), (1,
  // 1) and (1, 2).
  for (const int reel : info.spin->extra.GetIntArray("reels"))
    if (reel >= 0 && reel < info.machine->ReelsCount())
      for (int row = 0; row < SlotMachineExtension::GetReelHeight(*info.machine, reel); ++row)
        cells.emplace_back(reel, row);
  const int gold = GoldOf(info.spin->extra.GetInt("icon"));
  // Holds copies of the machine, the cells and the icon, so the action doesn't depend on info when
  // it runs.
  const auto fill = [this, machine = info.machine, cells, gold] {
    return iconAppearAnimation->Replace(machine, cells, gold, iconsDelayDelta);
  };
  context.AppendAction(std::make_shared<CoroutineAction>(fill, this));
  return true;
}

bool BookOfRaBookSpinExtraParser::OnFreeSpinsStart(const app::SpinInfo& info,
                                                   app::IExtraSpinActionsContext& context) {
  if (_itemId < 0) return false;
  const auto show = [this, machine = info.machine, id = _itemId] { return ShowBook(machine, id); };
  context.AppendAction(std::make_shared<CoroutineAction>(show, this));
  return true;
}

engine::Task<> BookOfRaBookSpinExtraParser::ShowBook(Machine machine, int itemId) {
  co_await FlyBooks(machine);
  co_await book->Show(itemId);
  // Set only after the book has closed, so the strips don't show gold before the player has seen
  // which icon it is.
  _goldIcons = {itemId};
  co_await Gild(machine, itemId);
}

engine::Task<> BookOfRaBookSpinExtraParser::FlyBooks(Machine machine) {
  struct Flying {
    app::ItemLocation from;
    SlotMachineExtension::Item item;
    engine::Vector3 start;
  };
  std::vector<Flying> books;
  for (const auto& cell : SlotMachineExtension::GetItemsLocation(*machine, bookIconId)) {
    auto start = machine->GetItem(cell)->GameObject().transform.WorldPosition();
    start.z -= 1;
    // Copies fly while the icons on the reels stay where they are.
    books.push_back({cell, SlotMachineExtension::CreateItem(*machine, cell, bookIconId), start});
  }
  // A length of 0 skips the loop, so there is no division by it. The target is read each frame, in
  // case it moves.
  for (float time = 0; time < animationLength; time += float(GetWorld().Now().smooth)) {
    const auto target = booksTarget->transform.WorldPosition();
    const float progress = easing.Evaluate(time / animationLength);
    for (const auto& one : books)
      one.item->GameObject().transform.SetWorldPosition(Mix(one.start, target, progress));
    co_await engine::NextFrame();
  }
  // Each copy is given back with the cell it was created for.
  for (const auto& one : books) SlotMachineExtension::DisposeItem(*machine, one.from, one.item);
}

engine::Task<> BookOfRaBookSpinExtraParser::Gild(Machine machine, int itemId) {
  const auto cells = SlotMachineExtension::GetItemsLocation(*machine, itemId);
  co_await iconAppearAnimation->Replace(machine, cells, GoldOf(itemId), 0);
}

bool BookOfRaBookSpinExtraParser::OnFreeSpinsEnd(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  _goldIcons.clear();
  return false;
}

// The reels stand already.
void BookOfRaBookSpinExtraParser::ApplyState(const app::SpinInfo& info) {
  _goldIcons = ReadGoldIcons(info);
  // Each icon is gilded in a task of its own that nothing here waits for.
  for (const int id : _goldIcons) Run(Gild(info.machine, id));
}

std::shared_ptr<const app::IReel> BookOfRaIconChangerThinner::GetThinnedReel(const app::IReel& reel, int) {
  const auto& gold = bookOfRaBookSpinExtraParser->GetGoldIcons();
  // Null stands for no change to the reel.
  if (gold.empty()) return nullptr;
  // The given reel is const, so the icons are replaced in a copy: with gold {5}, each 5 there
  // becomes GoldOf(5).
  auto changed = std::make_shared<slot_machine::Reel>(reel);
  for (const int id : gold) changed->ReplaceAll(id, bookOfRaBookSpinExtraParser->GoldOf(id));
  return changed;
}

}  // namespace themes::bookofra
