/*
 * Puts a flying object over each matching icon when a free spin starts, and sends it to another
 * cell once the spin's reply names the move. OnSpinStart records the cells and starts Move, which
 * waits for the data and starts a Fly for each known source. The list _fairies ties a source cell
 * to its object until Fly or Clear removes it.
 */
#include "PeterPanFairyAction.h"

#include "engine/motion/Tween.h"
#include "slot_machine/actions/SlotUtils.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::peterpan {

REGISTER(PeterPanFairyAction)

using app::ItemLocation;

// A little in front of the icon there.
engine::Vector3 PeterPanFairyAction::PlaceOf(const ItemLocation& cell) const {
  return _positions->GetPosition(cell) + engine::Vector3{0, 0, -0.6f};
}

bool PeterPanFairyAction::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // A wait for an earlier spin ends here in every case, so its late reply can't move the new
  // fairies.
  _waiting.Stop();
  if (!info.parameters->IsFreeSpin()) return false;
  const auto cells = slot_machine::SlotMachineExtension::GetItemsLocation(*info.machine, fairyItemId);
  if (cells.empty()) return false;
  // Clear stops the tasks of this component, so it has to come before the new Move is run.
  Clear();
  // The places are taken before the reels turn, and the flights use them later.
  _positions.emplace(*info.machine);
  for (const auto& cell : cells) {
    const engine::Ref<engine::SceneObject> fairy = &flyingPrefab->Clone(Owner());
    fairy->transform.SetWorldPosition(PlaceOf(cell));
    fairy->SetActive(true);
    _fairies.push_back({cell, fairy});
  }
  ui::AudioPlayer::PlayOneShot(flySound);
  _waiting = Run(Move(info.parameters));
  return false;
}

static std::optional<ItemLocation> ReadCell(const framework::JsonObject& move, std::string_view key) {
  const auto cell = move.GetIntArray(key);
  if (cell.size() != 2) return {};
  return ItemLocation(cell[0], cell[1]);
}

engine::Task<> PeterPanFairyAction::Move(Parameters spin) {
  constexpr auto field = "transformation.move";
  // The lambda holds its own shared pointer, so the parameters live as long as the wait.
  co_await engine::Until([spin] { return spin->DataAreArrived(); });
  if (!app::ExtraContainerExtension::ContainsField(spin->Spin().get(), field)) co_return;
  for (const auto& move : spin->Spin()->extra.GetArray(field).AsObjects()) {
    const auto from = ReadCell(move, "source"), to = ReadCell(move, "target");
    // A cell that doesn't have exactly two numbers is read as none, and only that move is skipped.
    if (!from || !to) continue;
    const auto fairy = std::ranges::find(_fairies, *from, &Fairy::source);
    if (fairy != _fairies.end()) Run(Fly(fairy->shown, *from, *to));
  }
}

engine::Task<> PeterPanFairyAction::Fly(engine::Ref<engine::SceneObject> fairy, ItemLocation from,
                                        ItemLocation to) {
  // A fairy bound for a higher reel keeps its side; for the same or a lower one it is mirrored.
  fairy->transform.SetScale(engine::Vector3{from.reelNumber < to.reelNumber ? 1.f : -1.f, 1, 1});
  // The time depends on the target reel, not on the distance: by default 1 second to reel 0 and
  // 1.4 seconds to reel 4.
  const float duration = flyTime + additionnalFlyTimeForReel * float(to.reelNumber);
  co_await engine::Tween::Move(*fairy, PlaceOf(to), duration, engine::Tween::Space::World);
  Run(slot_machine::SlotUtils::ShowEffect(fxPrefab, &Owner(), PlaceOf(to), fxDuration));
  co_await engine::Seconds(fxDuration);
  // Found by its object and not by an index, since other flights may have shortened the list
  // during the waits.
  std::erase_if(_fairies, [&](const Fairy& one) { return one.shown == fairy; });
  if (fairy) fairy->Destroy();
}

bool PeterPanFairyAction::OnFreeSpinsEnd(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  Clear();
  return false;
}

void PeterPanFairyAction::Clear() {
  // The flights stop first, so that none goes on with an object destroyed below.
  StopTasks();
  for (const auto& fairy : std::exchange(_fairies, {}))
    if (fairy.shown) fairy.shown->Destroy();
}

}  // namespace themes::peterpan
