/*
 * Turns the "gladiators.wild" field of a spin into actions that change cells into wilds. TryParse
 * reads the data at once, but the reels change when the actions run. Ordinary spins go through
 * ChangeWilds and a weapon, free spins through ChangeWildsInFreeSpin. Both end in ShowWild, which
 * splits a tall fighter where needed and puts the wild in place under a flash.
 */
#include "GladiatorsWildsChangeSpinParser.h"

#include <algorithm>

#include "app/slot/Actions.h"
#include "engine/motion/Animator.h"
#include "slot_machine/actions/SlotUtils.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::gladiators {

REGISTER(GladiatorsWildsChangeSpinParser)

namespace SlotMachineExtension = slot_machine::SlotMachineExtension;
using app::CoroutineAction;
using slot_machine::SlotMachineExtension::HasCell;
using Cells = GladiatorsWeapon::Cells;

// Those that the reels have.
static Cells ReadCells(const framework::JsonArray& array, const app::ISlotMachine& machine) {
  // A missing field counts as no cells.
  if (!array) return {};
  auto cells = app::ExtraSpinActionsParserExtension::GetLocations(array);
  std::erase_if(cells, [&](const app::ItemLocation& cell) { return !HasCell(machine, cell); });
  return cells;
}

GladiatorsWildsChangeSpinParser::WildsChangeData GladiatorsWildsChangeSpinParser::ParseGladiator(
    const framework::JsonObject& object, const app::ISlotMachine& machine) {
  WildsChangeData data{.gladiatorCoords = ReadCells(object.GetArray("gladiator"), machine),
                       .gladiatorNumber = object.GetInt("gladiatorNumber"),
                       .newWilds = ReadCells(object.GetArray("newWilds"), machine)};
  // Unless there are exactly two numbers that name a cell of the reels, wild stays empty and
  // ChangeWilds does without the weapon.
  if (const auto wild = object.GetIntArray("wild"); wild.size() == 2 && HasCell(machine, {wild[0], wild[1]}))
    data.wild = {wild[0], wild[1]};
  return data;
}

bool GladiatorsWildsChangeSpinParser::TryParse(const app::SpinInfo& info,
                                               app::IExtraSpinActionsContext& context) {
  constexpr auto field = "gladiators.wild";
  const auto machine = info.machine;
  const bool isFree = info.parameters->IsFreeSpin();
  bool hasSome = false;
  if (app::ExtraContainerExtension::ContainsField(info.spin.get(), field))
    for (const auto& object : info.spin->extra.GetArray(field).AsObjects()) {
      const auto data = ParseGladiator(object, *machine);
      hasSome = true;
      // The action holds its own copy of data, as it runs after this loop has moved on.
      context.AppendAction(std::make_shared<CoroutineAction>(
          [=, this] {
            return isFree ? ChangeWildsInFreeSpin(machine, data.newWilds) : ChangeWilds(machine, data);
          },
          this));
    }
  // In free spins the result is true even without wilds, because the action below is appended in
  // any case. It comes after the wilds, so the fighters lit when their reels stopped go out last.
  if (!isFree) return hasSome;
  context.AppendAction(std::make_shared<app::AnonymousAction>(
      engine::IfAlive(this, [=, this] { TriggerFreeSpinGladiators(*machine, "Off"); })));
  return true;
}

// Each wild starts when its cell is reached and runs beside the weapon. The handles gathered in
// appearing let the method wait for them all, which also keeps the list alive while appear refers
// to it.
engine::Task<> GladiatorsWildsChangeSpinParser::ChangeWilds(Machine machine, WildsChangeData data) {
  std::vector<engine::TaskHandle> appearing;
  const auto appear = [&](const app::ItemLocation& cell) {
    appearing.push_back(Run(ShowWild(machine, cell, wildIconId)));
  };
  if (!data.gladiatorCoords.empty())
    slot_machine::ReelItemExtension::PlayAnimation(*machine->GetItem(data.gladiatorCoords[0]));
  // Fighters are numbered from 1 and weapons from 0. With four weapons, the numbers 0 and 5 both
  // mean none, and the wilds then start together.
  const bool hasWeapon = data.gladiatorNumber >= 1 && size_t(data.gladiatorNumber) <= weapons.size();
  if (hasWeapon && data.wild)
    co_await weapons[size_t(data.gladiatorNumber - 1)]->Strike(machine, *data.wild, data.newWilds, appear);
  else
    std::ranges::for_each(data.newWilds, appear);
  for (const auto& one : appearing) co_await one;
}

engine::Task<> GladiatorsWildsChangeSpinParser::ChangeWildsInFreeSpin(Machine machine, Cells cells) {
  // The pointer to cells is used before the call returns, so it does not outlive this coroutine's
  // parameter.
  TriggerFreeSpinGladiators(*machine, "IconAnim", &cells);
  co_await engine::Seconds(0.8);
  std::vector<engine::TaskHandle> appearing;
  for (const auto& cell : cells) appearing.push_back(Run(ShowWild(machine, cell, freeSpinWildIconId)));
  for (const auto& one : appearing) co_await one;
}

// The icon changes behind the flash.
engine::Task<> GladiatorsWildsChangeSpinParser::ShowWild(Machine machine, app::ItemLocation cell,
                                                         int wildId) {
  ui::AudioPlayer::PlayOneShot(wildAppearSound);
  const auto flash = Run(slot_machine::SlotUtils::PlayIconAnimAndHide(machine, cell, wildIconAppearId, 1));
  // Gives the flash time to cover the cell before the icon under it is swapped.
  co_await engine::Seconds(0.15);
  // Must precede ReplaceItem: the split puts pieces into the fighter's cells, and the wild then
  // takes the place of one of them.
  ReplaceBigIconWithSmall(*machine, cell);
  SlotMachineExtension::ReplaceItem(*machine, cell, wildId);
  co_await flash;
}

void GladiatorsWildsChangeSpinParser::ReplaceBigIconWithSmall(const app::ISlotMachine& machine,
                                                              const app::ItemLocation& cell) const {
  const auto icon = machine.GetItem(cell);
  // When several wilds hit one fighter, the first splits him and the next find a piece of height 1
  // and stop here.
  if (icon->ItemHeight() <= 1) return;
  // The cell may be any part of the fighter, so the split starts from the icon's own location.
  // Icon 2 becomes pieces 12.
  SlotMachineExtension::ReplaceBigIconWithSmall(machine, SlotMachineExtension::GetItemLocation(machine, icon),
                                                icon->ItemId() + iconIdShift);
}

// Without onRowsOf it reaches the listed fighters on all rows. With it just the row counts, not
// the reel: a new wild at reel 2, row 1 also sets off a fighter at reel 4, row 1, but none on row
// 0.
void GladiatorsWildsChangeSpinParser::TriggerFreeSpinGladiators(const app::ISlotMachine& machine,
                                                                const std::string& trigger,
                                                                const Cells* onRowsOf) const {
  for (const int id : freeSpinGladiatorsIds)
    for (const auto& cell : SlotMachineExtension::GetItemsLocation(machine, id))
      if (!onRowsOf || std::ranges::count(*onRowsOf, cell.windowPos, &app::ItemLocation::windowPos) > 0)
        if (const auto animator = machine.GetItem(cell)->GameObject().Get<engine::Animator>())
          animator->SetTrigger(trigger);
}

}  // namespace themes::gladiators
