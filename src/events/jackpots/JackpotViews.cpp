/*
 * Keeps the jackpot displays on the lobby's tiles and at the bet in a slot up to date. JackpotView
 * follows the amount while it is enabled, LobbyItemJackpotView decides whether it is shown at all,
 * and JackpotViewInSlot compares the current bet with those that can win.
 */
#include "JackpotViews.h"

#include "app/jackpots/JackpotManager.h"
#include "app/slot/SlotConfiguration.h"
#include "framework/texts/Locale.h"
#include "slot_machine/actions/IJackpotEvent.h"
#include "ui/FeaturePlace.h"
#include "ui/texts/Number.h"

namespace events::jackpots {

using app::ServiceProvider::jackpotManager;
using framework::Locale;
using slot_machine::IJackpotEvent;
using ui::Number;

REGISTER(JackpotView)
REGISTER(LobbyItemJackpotView)
REGISTER(JackpotViewInSlot)
static const ui::PartOfPlace onTile("Tile", "jackpots/tile"), atBet("Bet", "jackpots/bet");

void JackpotView::SetupSlotId(const std::string& slot) {
  slotId = slot;
  // A disabled view only remembers the slot; OnEnable then fetches the amount.
  if (IsActiveAndEnabled()) UpdateData();
}

void JackpotView::OnEnable() {
  _growth = jackpotManager->OnUpdate.Connect([this] { UpdateData(); });
  UpdateData();
}

void JackpotView::UpdateData() {
  if (const auto jackpot = jackpotManager->GetInfo(slotId)) jackpotLabel->SetText(Number(jackpot->Amount()));
}

void LobbyItemJackpotView::Setup(const app::SlotAvailabilityInfo& info, bool, bool) {
  jackpotView->SetupSlotId(info.name);
  // The name is copied, since the function stays connected after Setup has returned. It listens
  // here and not in jackpotView, which drops its own connection when disabled and could not bring
  // itself back.
  const auto show = [this, slot = info.name] {
    jackpotView->Owner().SetActive(jackpotManager->GetInfo(slot) != nullptr);
  };
  _jackpots = jackpotManager->OnUpdate.Connect(show);
  show();
}

void JackpotViewInSlot::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _connections += _presenter->OnUpdate.Connect([this] { UpdateView(); });
  _connections += _presenter->OnBetUpdate.Connect([this] { UpdateView(); });
  UpdateView();
}

void JackpotViewInSlot::UpdateView() {
  const auto& machine = _presenter->SlotMachine();
  // The order matters: the configuration is read only once the machine is known to have one.
  // During a quest the marker is hidden, whatever the bets.
  const bool hasJackpot = machine && machine->HasConfiguration() && !machine->CurrentQuest() &&
                          !machine->Configuration()->JackpotBets().empty();
  marker->SetActive(hasJackpot);
  if (!hasJackpot) return;
  const bool isJackpotBet = machine->IsJackpotBet(machine->CurrentBetForLine());
  jackpotEnableController->SetActive(isJackpotBet);
  std::string text = Locale::GetText("jackpot_hint_min_bet");
  constexpr std::string_view place = "%bet%";
  if (const size_t at = text.find(place); at != text.npos)
    text.replace(at, place.size(), Number(machine->MinJackpoBet()));
  minBetLabel->SetText(text);
  const auto last = std::exchange(_isJackpotBet, isJackpotBet);
  // Here last is tested for having a value, not for being true. The first update with a jackpot
  // thus shows the hint in any slot. Later a change from false to true shows it only if the event
  // has jackpots for this slot.
  const bool isExplained =
      last && (last == isJackpotBet || IJackpotEvent::Current().JackpotsOf(machine->Name()).empty());
  if (!isExplained) Run(ShowHint());
}

// Who has yet to choose a bet is told there.
engine::Task<> JackpotViewInSlot::ShowHint() {
  co_await engine::Until(
      [this] { return _presenter->SlotMachine() && _presenter->SlotMachine()->IsReady(); });
  hint->Show();
}

}  // namespace events::jackpots
