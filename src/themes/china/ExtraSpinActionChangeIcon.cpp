/*
 * Turns animals on the reels into another icon in two places. Change replaces the landed cells
 * named by the answer and plays an effect on each, while ChinaIconSubstitute alters the strip rows
 * around the visible region. Both TryParse and ApplyState set the substitute's switch, which stays
 * as it is until one of them changes it.
 */
#include "ExtraSpinActionChangeIcon.h"

#include <algorithm>

#include "app/slot/Actions.h"
#include "engine/Finally.h"
#include "engine/World.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "slot_machine/reels/Reel.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::china {

REGISTER(ChinaIconSubstitute)
REGISTER(ChinaIconChanger)
REGISTER(ExtraSpinActionChangeIcon)

static constexpr auto field = "animals";

std::shared_ptr<const app::IReel> ChinaIconSubstitute::GetThinnedReel(const app::IReel& reel,
                                                                      int reelNumber) {
  constexpr int around = 3;  // rows that come into sight before the reel is fast
  // Works on a copy because the given reel is const; the copy is returned even when no row
  // changes.
  const auto changed = std::make_shared<slot_machine::Reel>(reel);
  const Region& region = _regions[reelNumber];
  if (_changeIcons)
    for (int i = region.start - around; i < region.start + region.count + around; ++i)
      if (std::ranges::count(iconsToChange, changed->GetItemIdByIndex(i)) > 0) changed->SetItem(i, iconId);
  return changed;
}

int ChinaIconChanger::TryFindSubstituteForItem(int itemId) {
  // Without targets the icon stays as it is, so the random pick never indexes an empty list.
  if (itemId != sourceIcon || targetIcons.empty()) return itemId;
  return targetIcons[size_t(GetWorld().random.Range(0, int(targetIcons.size())))];
}

bool ExtraSpinActionChangeIcon::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  std::vector<app::ItemLocation> cells;
  if (app::ExtraContainerExtension::ContainsField(info.spin.get(), field))
    cells = app::ExtraSpinActionsParserExtension::GetLocations(info.spin->extra.GetArray(field));
  // Set before the early return, so that a spin without animals also ends the change begun by an
  // earlier one.
  chinaIconSubstitute->ChangeIcons(!cells.empty());
  if (cells.empty()) return false;
  // The cells are captured by value because the action runs after this method has returned.
  context.AppendAction(std::make_shared<app::CoroutineAction>(
      [this, machine = info.machine, cells] { return Change(machine, cells); }, this));
  return true;
}

void ExtraSpinActionChangeIcon::ApplyState(const app::SpinInfo& info) {
  const bool hasExtra = info.spin && info.spin->extra;
  // A state without extra data switches the change off and one with the field switches it on.
  // Extra data that lacks the field leaves the switch alone.
  if (!hasExtra || info.spin->extra.Contains(field)) chinaIconSubstitute->ChangeIcons(hasExtra);
}

engine::Task<> ExtraSpinActionChangeIcon::Change(engine::Ref<app::ISlotMachine> machine,
                                                 std::vector<app::ItemLocation> cells) {
  std::vector<engine::Ref<engine::SceneObject>> effects;
  // Removes the effects when the coroutine's frame ends, also if it is left early by an exception.
  // Declared after the list it refers to, it runs before that list is destroyed.
  const engine::Finally remove([&] {
    for (const auto& effect : effects)
      if (effect) effect->Destroy();
  });
  for (const auto& cell : cells)
    GetWorld().Guard([&] {
      const auto icon = slot_machine::SlotMachineExtension::ReplaceItem(*machine, cell, newItemId);
      auto& effect = animalChangeFXPrefab->Clone(icon->GameObject());
      effect.transform.SetPosition({0, 0, -5});
      effect.SetActive(true);
      effects.push_back(&effect);
    });
  ui::AudioPlayer::PlayOneShot(animSound);
  // Keeps the effects in sight for their duration; without the wait they would be destroyed at
  // once.
  co_await engine::Seconds(fxDuration);
}

}  // namespace themes::china
