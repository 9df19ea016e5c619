/*
 * Shows a weapon striking a wild and then traces reaching the cells. Strike paces the cells and
 * starts a Reach for each; Reach shows a copy of the trace for traceTime and then calls back.
 * Strike ends after the last callback.
 */
#include "GladiatorsWeapon.h"

#include <cmath>
#include <numbers>

#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "slot_machine/actions/SlotUtils.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::gladiators {

REGISTER(GladiatorsWeapon)

// Before the icon, in the middle of the cell.
static engine::Vector3 PlaceOf(const app::ISlotMachine& machine, const app::ItemLocation& cell) {
  // The place is computed from the cell, since a tall icon covers several cells and its own
  // position would not tell them apart.
  const auto& icon = machine.GetItem(cell)->GameObject();
  auto place =
      icon.Parent()->transform.ToWorld(slot_machine::SlotUtils::GetPosForItemByLocation(machine, cell));
  place.z -= 3;
  return place;
}

engine::Task<> GladiatorsWeapon::Strike(Machine machine, app::ItemLocation wild, Cells cells,
                                        std::function<void(const app::ItemLocation&)> onReached) {
  const auto from = PlaceOf(*machine, wild);
  // Hides the weapon however the coroutine ends, also when it is dropped halfway.
  const engine::Finally hide([this] { weapon->SetActive(false); });
  weapon->transform.SetWorldPosition(from);
  weapon->SetActive(true);
  ui::AudioPlayer::PlayOneShot(strikeSound);
  co_await engine::Seconds(strikeTime);

  std::vector<engine::TaskHandle> reaching;
  for (const auto& cell : cells) {
    const auto place = PlaceOf(*machine, cell);
    // With a delay of 0.2 and three cells, a sweeping weapon starts the traces 0.2, 0.4 and 0.6
    // seconds after the strike, for it must arrive first. Otherwise they start at 0, 0.2 and 0.4.
    if (sweeps) co_await engine::Tween::Move(*weapon, place, delayBetweenCells, engine::Tween::Space::World);
    reaching.push_back(Run(Reach(from, place, [=] { onReached(cell); })));
    if (!sweeps) co_await engine::Seconds(delayBetweenCells);
  }
  // Callers may pass a callback that refers to their own locals, as long as they await Strike.
  for (const auto& one : reaching) co_await one;
}

engine::Task<> GladiatorsWeapon::Reach(engine::Vector3 wild, engine::Vector3 cell,
                                       std::function<void()> onReached) {
  const engine::Ref<engine::SceneObject> shown = &trace->Clone(Owner());
  // A leading trace is centred halfway and turned along the line: from (0,0) to (2,2) it lies at
  // (1,1) with an angle of 45 degrees.
  shown->transform.SetWorldPosition(leadsFromWild ? Mix(wild, cell, 0.5f) : cell);
  if (leadsFromWild)
    shown->transform.SetAngle(std::atan2(cell.y - wild.y, cell.x - wild.x) * 180 / std::numbers::pi_v<float>);
  shown->SetActive(true);
  ui::AudioPlayer::PlayOneShot(traceSound);
  co_await engine::Seconds(traceTime);
  shown->Destroy();
  onReached();
}

}  // namespace themes::gladiators
