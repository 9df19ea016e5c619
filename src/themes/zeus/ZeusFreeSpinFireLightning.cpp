/*
 * Lays lightning over reels during free spins. TryParse keeps the topmost row of each reel, Strike
 * puts an icon there at the start of a respin and waits for its animation, and Fade hides and
 * removes it when the respins end. Meanwhile GetItem answers for the covered cells from
 * _createdItems, which Strike fills and Clear empties.
 */
#include "ZeusFreeSpinFireLightning.h"

#include "app/slot/ActionExtension.h"
#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationAtOnce.h"
#include "engine/Finally.h"
#include "slot_machine/actions/SlotUtils.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/reel_actions/FreezableIcon.h"

namespace themes::zeus {

REGISTER(ZeusFreeSpinFireLightning)
REGISTER(ZeusLightningItemsContainer)

using slot_machine::FreezableIcon;

bool ZeusFreeSpinFireLightning::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  constexpr auto field = "zeus.zeusIcons";
  // Without the field the rows read last stay in place, and the next Strike uses them.
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return false;
  _itemsForLightning.clear();
  for (const auto& [reel, row] :
       app::ExtraSpinActionsParserExtension::GetLocations(info.spin->extra.GetArray(field))) {
    // Strike uses the row as an index into lightningItemIds, so a row beyond it is dropped here,
    // as is a reel that the machine lacks.
    if (reel < 0 || reel >= info.machine->ReelsCount() || row < 0 || size_t(row) >= lightningItemIds.size())
      continue;
    // An existing entry is kept and then lowered: rows 2, 0 and 1 on one reel leave 0.
    const auto topmost = _itemsForLightning.try_emplace(reel, row).first;
    topmost->second = std::min(topmost->second, row);
  }
  // Nothing was appended to the context, only data stored.
  return false;
}

bool ZeusFreeSpinFireLightning::OnStartRespin(const app::SpinInfo& info,
                                              app::IExtraSpinActionsContext& context) {
  if (!info.parameters->IsFreeSpin()) return false;
  const auto strike = [this, machine = info.machine] { return Strike(machine); };
  context.AppendAction(std::make_shared<app::CoroutineAction>(strike, this));
  return true;
}

// The machine is taken by value, so the coroutine holds its own reference across each wait.
engine::Task<> ZeusFreeSpinFireLightning::Strike(Machine machine) {
  Clear(*machine);  // that of an earlier respin
  for (const auto& [reel, row] : _itemsForLightning) {
    // The row picks the icon: with the default ids, row 1 gives 11.
    const auto icon = slot_machine::SlotUtils::CreateIconAtLocation(*machine, {reel, row},
                                                                    lightningItemIds[size_t(row)], 0.5f);
    _createdItems[reel] = {row, icon};
    if (const auto background = icon->GameObject().Get<FreezableIcon>()) background->ShowBackground();
    slot_machine::ReelItemExtension::PlayAnimation(*icon);
  }
  if (_createdItems.empty()) co_return;
  // The map is ordered by reel, so this is the icon furthest along. Only its animation is awaited,
  // and the wait also ends if the icon is gone.
  const auto last = _createdItems.rbegin()->second.icon;
  co_await engine::Until(
      [&] { return !last || !slot_machine::ReelItemExtension::IsAnimationInProgress(*last); });
}

bool ZeusFreeSpinFireLightning::OnEndAllRespins(const app::SpinInfo& info,
                                                app::IExtraSpinActionsContext& context) {
  if (!info.parameters->IsFreeSpin()) return false;
  const auto fade = [this, machine = info.machine] { return Fade(machine); };
  context.AppendAction(std::make_shared<app::CoroutineAction>(fade, this));
  return true;
}

engine::Task<> ZeusFreeSpinFireLightning::Fade(Machine machine) {
  // Clears on every way out, also when the wait throws or the coroutine is destroyed midway.
  const engine::Finally clear([&] { Clear(*machine); });
  const auto hiding = std::make_shared<app::SpinAnimationAtOnce>();
  // Icons without a FreezableIcon get no hiding action; they stay until Clear removes them.
  for (const auto& [reel, lightning] : _createdItems)
    if (const auto icon = lightning.icon->GameObject().Get<FreezableIcon>())
      hiding->Add(icon->CreateHideAction(0.5f));
  if (!hiding->IsEmpty()) co_await app::ActionExtension::PlayAndWaitForCompletion(hiding);
}

void ZeusFreeSpinFireLightning::Clear(const app::ISlotMachine& machine) {
  // The map is emptied before the icons are disposed of, so GetItem no longer hands them out, and
  // a second Clear finds nothing.
  for (const auto& [reel, lightning] : std::exchange(_createdItems, {}))
    slot_machine::SlotUtils::DisposeTempItemOnLocation(machine, {reel, lightning.row}, lightning.icon);
}

engine::Ref<app::IReelItem> ZeusFreeSpinFireLightning::GetItem(const app::ItemLocation& location) const {
  const auto lightning = _createdItems.find(location.reelNumber);
  // Rows count downwards: lightning from row 1 covers 1 and 2 but not 0, with the same icon for
  // both.
  const bool isCovered = lightning != _createdItems.end() && location.windowPos >= lightning->second.row;
  return isCovered ? lightning->second.icon : nullptr;
}

}  // namespace themes::zeus
