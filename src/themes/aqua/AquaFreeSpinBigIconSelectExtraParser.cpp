/*
 * Chooses the big icon of the free spins and keeps it over the reels until they are done. TryParse
 * remembers the id from the spin that wins them, OnFreeSpinsStart lets the separate reel stop on
 * it, and ShowBigIcon creates the item that GetItem then hands out. After a reload ApplyState
 * shows it without the choosing. The next spin that isn't a free one removes it.
 */
#include "AquaFreeSpinBigIconSelectExtraParser.h"

#include <algorithm>

#include "app/slot/ActionExtension.h"
#include "app/slot/Actions.h"
#include "framework/log/Log.h"
#include "framework/scene/GameObjectUtils.h"
#include "slot_machine/reel_actions/FreezableIcon.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::aqua {

REGISTER(AquaFreeSpinBigIconSelectExtraParser)
REGISTER(AquaBigIconItemsContainer)

// None, as -1, for an animal that isn't there.
int AquaFreeSpinBigIconSelectExtraParser::FindIconId(const app::SpinInfo& info) const {
  constexpr auto field = "freeSpin.icon";
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return -1;
  const int id = info.spin->extra.GetInt(field);
  // An id that the separate reel doesn't carry could not be chosen there, so it is logged and
  // treated as none.
  if (std::ranges::count(reel->values, id) > 0) return id;
  framework::Log::Warning("{0}: there is no icon {1}", field, id);
  return -1;
}

bool AquaFreeSpinBigIconSelectExtraParser::TryParse(const app::SpinInfo& info,
                                                    app::IExtraSpinActionsContext&) {
  if (info.parameters->IsFreeSpin()) return false;
  // Without a valid id the earlier one stays; it is reset in OnSpinStart. The result is false
  // either way, as nothing is to be played yet.
  if (const int id = FindIconId(info); id >= 0) _bigIconId = id;
  return false;
}

bool AquaFreeSpinBigIconSelectExtraParser::OnFreeSpinsStart(const app::SpinInfo&,
                                                            app::IExtraSpinActionsContext& context) {
  // An icon that already stands, for instance from ApplyState, isn't chosen a second time.
  if (_bigIconId < 0 || _bigIcon) return false;
  context.AppendAction(std::make_shared<app::CoroutineAction>([this] { return Select(_bigIconId); }, this));
  return true;
}

engine::Task<> AquaFreeSpinBigIconSelectExtraParser::Select(int iconId) {
  ui::AudioPlayer::PlayOneShot(startSound);
  selector->SetActive(true);
  const auto turning = reelSpinAnimation->CreateAnimation();
  turning->Play();
  // The reel learns its result while it still turns, before it is told to stop.
  reel->SetSpinResult(iconId);
  co_await engine::Seconds(spinAnimationLength);
  turning->Stop();
  // Stopping takes time of its own, and the chosen item is read from the window only after the
  // reel has come to rest.
  co_await engine::Until([&] { return !turning->InProgress(); });
  const auto chosen = reel->Visual()->GetItem(0, 0);
  if (const auto icon = chosen->GameObject().Get<slot_machine::FreezableIcon>()) icon->PlayStopAnimation();
  co_await engine::Seconds(stopAnimLength);
  selector->SetActive(false);
  ShowBigIcon(iconId);
}

void AquaFreeSpinBigIconSelectExtraParser::ShowBigIcon(int iconId) {
  // Keeps a repeated state from creating a second item over the first.
  if (_bigIcon) return;
  _bigIcon = reel->factory->CreateItem(iconId);
  auto& object = _bigIcon->GameObject();
  framework::GameObjectUtils::AddTo(object, *bigIconPosition, true, true);
  object.name = "BigIcon";
  object.SetActive(true);
  if (const auto icon = object.Get<slot_machine::FreezableIcon>()) icon->ShowBackground();
}

// The state also comes when the slot's rules are loaded anew.
void AquaFreeSpinBigIconSelectExtraParser::ApplyState(const app::SpinInfo& info) {
  if (const int id = FindIconId(info); id >= 0) ShowBigIcon(id);
}

bool AquaFreeSpinBigIconSelectExtraParser::OnSpinStart(const app::SpinInfo& info,
                                                       app::IExtraSpinActionsContext& context) {
  if (info.parameters->IsFreeSpin() || !_bigIcon) return false;
  context.AppendAction(std::make_shared<app::CoroutineAction>([this] { return HideBigIcon(); }, this));
  // Forgotten at once, while the icon itself stays until its hide action has run.
  _bigIconId = -1;
  return true;
}

engine::Task<> AquaFreeSpinBigIconSelectExtraParser::HideBigIcon() {
  if (const auto icon = _bigIcon->GameObject().Get<slot_machine::FreezableIcon>())
    co_await app::ActionExtension::PlayAndWaitForCompletion(icon->CreateHideAction(0.35f));
  // The field is emptied as the item goes back to the factory, so GetItem can't hand out a
  // disposed item.
  reel->factory->DisposeItem(std::exchange(_bigIcon, nullptr));
}

engine::Ref<app::IReelItem> AquaFreeSpinBigIconSelectExtraParser::GetItem(
    const app::ItemLocation& location) const {
  // The row doesn't matter: with bigIconReels {1, 2, 3} each cell of reel 2 gives the icon and
  // reel 0 gives null. Before the icon is shown, all give null.
  return std::ranges::count(bigIconReels, location.reelNumber) > 0 ? _bigIcon : nullptr;
}

}  // namespace themes::aqua
