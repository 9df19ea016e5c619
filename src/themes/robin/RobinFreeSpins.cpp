/*
 * Shows what free spins add to the slot: bows that turn wild, a range where arrows fly at a moving
 * target, and the target's sectors after a hit. Three parsers each read their own fields of a
 * reply. The range carries state between spins: Read places target and arrows as the server tells,
 * and the next OnSpinStart animates one step from there without changing the stored positions,
 * which the next Read replaces.
 */
#include "RobinFreeSpins.h"

#include "app/slot/Actions.h"
#include "app/slot/SlotSpinResult.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/motion/Tween.h"
#include "framework/log/Log.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::robin {

REGISTER(RobinFreeSpinsArrowParser)
REGISTER(RobinFreeSpinsMoveArrowParser)
REGISTER(RobinFreeSpinsTargetHitParser)

using app::ItemLocation;
using engine::Tween;
namespace Cells = slot_machine::SlotMachineExtension;

// A field that is absent gives an empty list, which callers treat as nothing to show.
static std::vector<ItemLocation> GetLocations(const framework::JsonObject& extra, const char* field) {
  return extra.Contains(field) ? app::ExtraSpinActionsParserExtension::GetLocations(extra.GetArray(field))
                               : std::vector<ItemLocation>();
}

// --- Bows

bool RobinFreeSpinsArrowParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  const auto bows = GetLocations(info.spin->extra, "robin.arches");
  if (bows.empty()) return false;
  context.AppendAction(std::make_shared<app::CoroutineAction>(
      [=, this, machine = info.machine] { return Gild(machine, bows); }, this));
  return true;
}

engine::Task<> RobinFreeSpinsArrowParser::Gild(engine::Ref<app::ISlotMachine> machine,
                                               std::vector<ItemLocation> cells) {
  ui::AudioPlayer::PlayOneShot(sound);
  std::vector<engine::Ref<app::IStoppableAction>> moving;
  for (const auto& cell : cells)
    moving.push_back(slot_machine::ReelItemExtension::PlayAnimation(*Cells::GetItem(*machine, cell)));
  // Waits for the slowest animation, so that all bows are replaced together; a null entry counts
  // as finished.
  co_await engine::Until([&] {
    return std::ranges::none_of(moving, [](const auto& icon) { return icon && icon->InProgress(); });
  });
  for (const auto& cell : cells) Cells::ReplaceItem(*machine, cell, superWildItemId);
}

// --- The range

engine::Vector2 RobinFreeSpinsMoveArrowParser::PlaceOf(int column, int row) const {
  // The default height is negative, so rows go downwards: column 2, row 1 lies at (1.2, -1). The
  // target stands in column `columns`, one past the last.
  return {cellSize.x * float(column), cellSize.y * float(row)};
}

void RobinFreeSpinsMoveArrowParser::Clear() {
  // The list is emptied before the objects are destroyed, so it never holds arrows that are gone.
  for (const auto& arrow : std::exchange(_arrows, {}))
    if (arrow.shown) arrow.shown->Destroy();
}

void RobinFreeSpinsMoveArrowParser::Read(const framework::JsonObject& extra) {
  Clear();
  // Keeps the target on the range: with 3 rows it stands in row 0 to 2, and moves by one row at
  // most.
  _targetPosition = std::clamp(extra.GetInt("robin.targetPosition"), 0, rows - 1);
  _moveDirection = std::clamp(extra.GetInt("robin.targetDirection"), -1, 1);
  smallTarget->Owner().transform.SetPosition(PlaceOf(columns, _targetPosition));
  for (const auto& [column, row] : GetLocations(extra, "robin.arrows")) {
    if (column < 0 || column >= columns || row < 0 || row >= rows) continue;
    auto& arrow = arrowPrefab->Clone(Owner());
    arrow.transform.SetPosition(PlaceOf(column, row));
    arrow.SetActive(true);
    _arrows.push_back({column, row, &arrow});
  }
}

void RobinFreeSpinsMoveArrowParser::ApplyState(const app::SpinInfo& info) {
  // The spin must be a SlotState here, or the cast throws. Its own count of free spins decides,
  // where TryParse asks the spin's parameters.
  const auto& state = dynamic_cast<const app::SlotState&>(*info.spin);
  if (state.freeSpinsLeft > 0)
    Read(state.extra);
  else
    Clear();
}

bool RobinFreeSpinsMoveArrowParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // With no free spin left there is no next flight to prepare, so the range is emptied.
  if (info.parameters->FreeSpinsLeft() > 0)
    Read(info.spin->extra);
  else
    Clear();
  return false;
}

bool RobinFreeSpinsMoveArrowParser::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // A respin doesn't move the range; otherwise the arrows would fly twice from the same places.
  if (!info.parameters->IsFreeSpin() || info.parameters->IsReSpin()) return false;
  // Clamped like the position itself: from row 2 of 3 with direction 1 the target stays in row 2.
  const int next = std::clamp(_targetPosition + _moveDirection, 0, rows - 1);
  Tween::Move(smallTarget->Owner(), PlaceOf(columns, next), arrowMoveAnimLength);
  if (!_arrows.empty()) ui::AudioPlayer::PlayOneShot(flySound);
  for (const auto& [column, row, shown] : _arrows) {
    // With 4 columns an arrow in column 3 flies to column 4, where the target is. Others just move
    // on and need nothing more.
    const bool isLast = column + 1 == columns;
    const auto flight = Tween::Move(*shown, PlaceOf(column + 1, row), arrowMoveAnimLength);
    if (!isLast) continue;
    // Compared with the row the target is moving to, as both movements start together and last
    // equally long. The hit waits for the end of the flight, and is dropped if the target is gone
    // by then; a miss fades on its way.
    if (row == next)
      flight.OnEnd(engine::IfAlive(smallTarget.Get(), [this] { smallTarget->SetTrigger("hit"); }));
    else
      Tween::Fade(*shown->Find<engine::Drawable>(), 0, arrowMoveAnimLength);
  }
  return false;
}

bool RobinFreeSpinsMoveArrowParser::OnFreeSpinsStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  onOffAnimator->SetTrigger("target_on");
  return false;
}

bool RobinFreeSpinsMoveArrowParser::OnFreeSpinsEnd(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  onOffAnimator->SetTrigger("target_off");
  Clear();
  return false;
}

// --- A hit

bool RobinFreeSpinsTargetHitParser::TryParse(const app::SpinInfo& info,
                                             app::IExtraSpinActionsContext& context) {
  const auto& extra = info.spin->extra;
  const int won = extra.GetInt("robin.freeSpinsEarned");
  // Without free spins won there was no hit to show.
  if (won <= 0) return false;
  context.AppendAction(std::make_shared<app::CoroutineAction>(
      [=, this, sectors = extra.GetIntArray("robin.targetSectors")] { return ShowHit(info, sectors, won); },
      this));
  return true;
}

engine::Task<> RobinFreeSpinsTargetHitParser::ShowHit(app::SpinInfo info, std::vector<int> sectors, int won) {
  // Each sector needs a label and a trigger, so the lists must fit before they are indexed
  // together.
  if (sectors.size() == sectorsLabels.size() && sectors.size() <= triggerNames.size()) {
    for (size_t i = 0; i < sectors.size(); ++i) sectorsLabels[i]->SetText(std::to_string(sectors[i]));
    // Searches from the back, so the last of equal sectors is taken: 10 in {5, 10, 10} gives 3 - 0
    // - 1 = 2, by default "arrow_1". A number found nowhere falls back to sector 0.
    const auto last = std::ranges::find(sectors.rbegin(), sectors.rend(), won);
    const size_t sector = last == sectors.rend() ? 0 : size_t(sectors.rend() - last - 1);
    // The small target shrinks away while the big one is shown, and grows back afterwards.
    co_await Tween::Scale(*smallTarget, 0, smallTargetAnimationLength);
    ui::AudioPlayer::PlayOneShot(hitSound);
    bigTarget->SetTrigger(triggerNames[sector]);
    co_await engine::Seconds(bigTargetAnimationLength);
    bigTarget->SetTrigger("off");
    co_await Tween::Scale(*smallTarget, 1, smallTargetAnimationLength);
  } else {
    framework::Log::Error("Sectors in RobinFreeSpinsBigTarget mismatch");
  }
  // Stands outside the branches, so the count is updated even if the sectors could not be shown,
  // and otherwise only after the show.
  info.machine->UpdateFreeSpinCount(*info.parameters);
}

}  // namespace themes::robin
