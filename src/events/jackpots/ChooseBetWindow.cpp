/*
 * Lets the player pick a bet from a row of buttons and, for slots with a jackpot, shows that
 * jackpot beside its last winner. Init fills the buttons and keeps the bets with a callback, to
 * which ChooseBet later passes the bet at the pressed place.
 */
#include "ChooseBetWindow.h"

#include "app/jackpots/JackpotManager.h"
#include "framework/texts/Locale.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/FeaturePlace.h"
#include "ui/texts/Number.h"

namespace events::jackpots {

using framework::Locale;
using slot_machine::SlotMachineDriver;
using ui::Number;

REGISTER(ChooseBetWindow)
REGISTER(ChooseBetJackpotWinnerView)
static const ui::PartOfPlace inSlot("BetChooser", "jackpots/bet-chooser");

void BetButtons::OnCreate() {
  Close();
  SlotMachineDriver::Join(*this);
}

void BetButtons::Init(const std::vector<int>& bets, int linesCount, std::function<void(int bet)> chooseBet) {
  _bets = bets;
  _chooseBet = std::move(chooseBet);
  const auto machine = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  for (size_t i = 0; i < buttons.size(); ++i) {
    const Button& button = buttons[i];
    // With five buttons and three bets the last two buttons are hidden; bets beyond the last
    // button are not offered.
    button.object->SetActive(i < bets.size());
    if (i >= bets.size()) continue;
    // The label has the bet for all lines: 20 lines at 50 give 1000. It is widened before the
    // product, which could overflow an int.
    button.betLabel->SetText(Number(int64_t(linesCount) * bets[i]));
    button.jackpotMark->SetActive(machine && machine->IsJackpotBet(bets[i]));
  }
}

void BetButtons::ChooseBet(int betId) {
  // Closed before the callback runs, so that a callback which opens the panel again is not undone.
  Close();
  engine::Fire(_chooseBet, _bets.at(size_t(betId)));
}

void ChooseBetJackpotWinnerView::ShowData(const std::optional<app::JackpotWinner>& winner) {
  Owner().SetActive(winner.has_value());
  if (!winner) return;
  const auto& person = winner->winnerData;
  avatar->SetAddress(person ? person->avatar : "");
  winnerNameLabel->SetText(person ? person->name : Locale::GetText(defaultNameKey));
  rewardLabel->SetText(Number(winner->reward));
}

bool ChooseBetWindow::Suits(const Jackpots& jackpots) const {
  return jackpots.empty() || app::ServiceProvider::jackpotManager->GetInfo(jackpots.front()->SlotId());
}

void ChooseBetWindow::SetJackpots(const Jackpots& jackpots) {
  const auto winner = jackpots.empty() ? std::nullopt : jackpots.front()->Winner();
  jackpotView->Owner().SetActive(!jackpots.empty());
  jackpotWinnerView->ShowData(winner);
  // Also shown when there is no jackpot at all, since then there is no winner either.
  explanation->SetActive(!winner);
  if (!jackpots.empty()) jackpotView->SetupSlotId(jackpots.front()->SlotId());
}

}  // namespace events::jackpots
