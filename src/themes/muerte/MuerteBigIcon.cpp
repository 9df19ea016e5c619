/*
 * Lays one large icon over several reels when the spin asks for it and removes it when the spin
 * ends. TryParse and OnSpinEnd only queue the work; ShowBigIcon creates the icon and keeps it in
 * _bigIcon, and HideBigIcon disposes of it. In between, the container hands out that icon for the
 * reels it covers.
 */
#include "MuerteBigIcon.h"

#include <algorithm>

#include "app/slot/ExtraSpinActionsContextExtension.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::muerte {

REGISTER(MuerteBigIconExtraParser)
REGISTER(MuerteBigIconItemsContainer)

using app::ExtraSpinActionsContextExtension::AppendAction;
namespace Cells = slot_machine::SlotMachineExtension;

// The last reel lies over the others, so the large icon is one of its window's.
static const app::ItemLocation TARGET_CELL(4, 1);

bool MuerteBigIconExtraParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  constexpr auto field = "deadDay.squareIcon";
  constexpr int BIG_ICON_ID_OFFSET = 10;
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return false;
  const int icon = info.spin->extra.GetInt(field);
  // The field may be there and still ask for nothing: -1 queues no action.
  if (icon == -1) return false;
  // Large icons have ids 10 above the small ones, so icon 3 is created as 13.
  AppendAction(context, this,
               [=, this, machine = info.machine] { return ShowBigIcon(machine, icon + BIG_ICON_ID_OFFSET); });
  return true;
}

engine::Task<> MuerteBigIconExtraParser::ShowBigIcon(Machine machine, int bigIconId) {
  // A second icon would overwrite _bigIcon, and the first could no longer be disposed of.
  if (_bigIcon) co_return;
  PlayEffect(iconAppear);
  co_await engine::Seconds(waitAppear);
  _bigIcon = Cells::CreateItem(*machine, TARGET_CELL, bigIconId);
  auto& object = _bigIcon->GameObject();
  const auto place = bigIconPosition->transform.WorldPosition();
  object.transform.SetWorldPosition({place.x, place.y, place.z - 1});
  object.SetActive(true);
  const auto animation = slot_machine::ReelItemExtension::PlayAnimation(*_bigIcon);
  // Without an animation there is nothing to wait for, and the action ends.
  co_await engine::Until([&] { return !animation || !animation->InProgress(); });
}

bool MuerteBigIconExtraParser::OnSpinEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  // Queued whether or not an icon is shown; HideBigIcon returns at once if there is none.
  AppendAction(context, this, [this, machine = info.machine] { return HideBigIcon(machine); });
  return true;
}

engine::Task<> MuerteBigIconExtraParser::HideBigIcon(Machine machine) {
  if (!_bigIcon) co_return;
  PlayEffect(iconDisappear);
  co_await engine::Seconds(waitDisappear);
  // Clearing _bigIcon stops GetItem from handing it out and lets the next spin show another. The
  // cell must be the one it was created for.
  Cells::DisposeItem(*machine, TARGET_CELL, std::exchange(_bigIcon, nullptr));
}

void MuerteBigIconExtraParser::PlayEffect(const engine::Ref<engine::AudioClip>& sound) const {
  // Off and on again, so that an effect still active from the last time is switched on anew.
  appearEffect->SetActive(false);
  appearEffect->SetActive(true);
  ui::AudioPlayer::Play(sound, ui::Channels::IconFX);
}

engine::Ref<app::IReelItem> MuerteBigIconExtraParser::GetItem(const app::ItemLocation& location) const {
  return std::ranges::count(bigIconReels, location.reelNumber) > 0 ? _bigIcon : nullptr;
}

}  // namespace themes::muerte
