/*
 * Two fields of a spin's data become queued actions: "reels" lets wilds fill their reels, and
 * "wilds" puts multipliers on single cells. Growth is queued first, because a multiplier may
 * belong to a cell that only becomes wild through it. The cells that show a number stay in _shown
 * until OnSpinStart hides them.
 */
#include "FireAndIceFireFreeSpinParser.h"

#include "FireAndIceSlotIcon.h"
#include "app/slot/ExtraSpinActionsContextExtension.h"
#include "engine/Finally.h"
#include "framework/log/Log.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::fireandice {

REGISTER(FireAndIceFireFreeSpinParser)

using app::ExtraContainerExtension::ContainsField;
using app::ExtraSpinActionsContextExtension::AppendAction;
namespace Cells = slot_machine::SlotMachineExtension;

static constexpr int WILD_ID = 10;

static engine::Ref<FireAndIceSlotWildIcon> FindWild(const app::ISlotMachine& machine,
                                                    const app::ItemLocation& cell) {
  // The item in the cell need not be a wild, so callers test the result.
  return Cells::GetItem(machine, cell)->GameObject().Get<FireAndIceSlotWildIcon>();
}

bool FireAndIceFireFreeSpinParser::TryParse(const app::SpinInfo& info,
                                            app::IExtraSpinActionsContext& context) {
  // The field's presence is what counts: an empty "reels" still queues the action and makes the
  // result true. An empty "wilds" does neither.
  const bool grows = ContainsField(info.spin.get(), "reels");
  if (grows)
    AppendAction(context, this,
                 [this, machine = info.machine, reels = info.spin->extra.GetIntArray("reels")] {
                   return Grow(machine, reels);
                 });

  std::vector<Multiplier> multipliers;
  if (ContainsField(info.spin.get(), "wilds"))
    for (const auto& wild : info.spin->extra.GetArray("wilds")) {
      const auto numbers = wild.AsArray();
      // [2, 0, 3] means reel 2, row 0, times 3. An entry of another length throws before the
      // multipliers are queued.
      if (!numbers || numbers.Count() != 3)
        throw framework::FormatError("A wild has a reel, a row and a multiplier");
      multipliers.push_back({{numbers.GetInt(0), numbers.GetInt(1)}, numbers.GetInt(2)});
    }
  if (!multipliers.empty())
    AppendAction(context, this,
                 [=, this, machine = info.machine] { return ShowMultipliers(machine, multipliers); });
  return grows || !multipliers.empty();
}

// From the highest wild of each reel.
engine::Task<> FireAndIceFireFreeSpinParser::Grow(Machine machine, std::vector<int> reels) {
  std::vector<engine::Ref<engine::SceneObject>> burning;
  // Clears the flames however the coroutine ends, also when a call below throws. It stands after
  // the list it refers to, so it runs while that list still exists.
  const engine::Finally putOut([&] {
    for (const auto& flame : burning)
      if (flame) flame->Destroy();
  });
  std::vector<app::ItemLocation> grown;
  const auto wilds = Cells::GetItemsLocation(*machine, WILD_ID);
  for (const int reel : reels) {
    // The first match is taken, so the order of GetItemsLocation decides which wild of a reel
    // starts the growth.
    const auto wild = std::ranges::find(wilds, reel, &app::ItemLocation::reelNumber);
    // A reel without a wild gets no flame and isn't filled later.
    if (wild == wilds.end()) continue;
    grown.push_back(*wild);
    // The row is the index, so with three models rows 0 to 2 work; at() throws beyond them.
    const engine::Ref<engine::SceneObject> flame = &flames.at(size_t(wild->windowPos))->Clone(Owner());
    const auto place = Cells::GetItem(*machine, *wild)->GameObject().transform.WorldPosition();
    flame->transform.SetWorldPosition(engine::Vector2{place.x, place.y});
    flame->SetActive(true);
    burning.push_back(flame);
  }
  ui::AudioPlayer::PlayOneShot(growSound);
  co_await engine::Seconds(appearAnimLength);
  // The icons change only after the flames have had their time. A wild in row 1 of a reel three
  // high turns rows 0, 1 and 2 into wilds.
  for (const auto& wild : grown)
    for (int row = 0; row < Cells::GetReelHeight(*machine, wild.reelNumber); ++row)
      Cells::ReplaceItem(*machine, {wild.reelNumber, row}, WILD_ID);
}

engine::Task<> FireAndIceFireFreeSpinParser::ShowMultipliers(Machine machine,
                                                             std::vector<Multiplier> multipliers) {
  for (const auto& [cell, value] : multipliers)
    if (const auto wild = FindWild(*machine, cell)) {
      wild->ShowMultiplier(value);
      // Only cells where a wild was found are noted for hiding; a miss is logged and the others
      // still show.
      _shown.push_back(cell);
    } else {
      framework::Log::Error("No wild to multiply at {0}", cell.ToString());
    }
  co_await engine::Seconds(showAnimLength);
}

bool FireAndIceFireFreeSpinParser::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // The list is emptied as it is read, so a number is hidden once. The icon is looked up again
  // because the cell may hold a different one by now.
  for (const auto& cell : std::exchange(_shown, {}))
    if (const auto wild = FindWild(*info.machine, cell)) wild->HideMultiplier();
  return false;
}

}  // namespace themes::fireandice
