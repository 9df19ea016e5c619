/*
 * Writes the texts of the bet hints from the slot machine's state at that moment. BetHint also
 * writes its text anew on each OnBetUpdate, so that an open hint follows the bet.
 */
#include "BetHint.h"

#include "app/slot/SlotConfiguration.h"

namespace ui {

REGISTER(BetHint)
REGISTER(AutomaticDecreaseBetHint)

void BetHint::Init(Presenter presenter) {
  HintView::Init(std::move(presenter));
  _connections += _presenter->OnBetUpdate.Connect([this] {
    if (CanShow()) ShowMessage();
  });
}

void BetHint::ShowMessage() {
  const app::ISlotMachine& machine = *_presenter->SlotMachine();
  // Without a configuration the text counts 0 lines.
  const auto lines = machine.HasConfiguration() ? machine.Configuration()->payLines.size() : 0;
  messageLabel->SetText(
      GetText(key, {{"%LinesCount%", int64_t(lines)}, {"%Bet%", machine.CurrentBetForLine()}}));
}

void AutomaticDecreaseBetHint::ShowMessage() {
  const app::ISlotMachine& machine = *_presenter->SlotMachine();
  // The jackpot is lost only if the highest bet could win it and the current one can't; where even
  // the highest can't, the plain key is used.
  const bool hasLostJackpot =
      machine.IsJackpotBet(machine.GetMaxBetForLine()) && !machine.IsJackpotBet(machine.CurrentBetForLine());
  messageLabel->SetText(GetText(hasLostJackpot ? noJackPotKey : key, {}));
}

}  // namespace ui
