/*
 * Keeps the bet label, the jackpot icon and two hints in step with the presenter. Changes of the
 * bet go through UpdateData, and changes in free spins or respins through UpdateVisibility. The
 * two hints give way to each other, so that they don't overlap.
 */
#include "UIBetComponent.h"

namespace lobby {

REGISTER(UIBetComponent)

void UIBetComponent::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _connections += _presenter->OnUpdate.Connect([this] { UpdateData(); });
  _connections += _presenter->OnBetUpdate.Connect([this] { UpdateData(); });
  _connections += _presenter->OnFreeSpinsChange.Connect([this] { UpdateVisibility(); });
  _connections += _presenter->OnReSpinsChange.Connect([this] { UpdateVisibility(); });
  _connections += _presenter->OnAutomaticDecreaseBet.Connect([this] { ShowAutomaticDecreaseHint(); });
  if (hint) hint->Init(_presenter);
  if (automaticDecreaseHint) automaticDecreaseHint->Init(_presenter);
  // Put there first, so that UpdateData has the present bet to compare with.
  _number.Show(label, _presenter->CurrentBet());
  UpdateData();
}

void UIBetComponent::UpdateData() {
  // OnUpdate also comes for other reasons; an unchanged bet must not start a new count.
  if (_presenter->CurrentBet() != _number.Value()) _number.CountTo(_presenter->CurrentBet());
  const auto& machine = _presenter->SlotMachine();
  if (jackpotIcon)
    jackpotIcon->SetActive(machine && machine->HasConfiguration() &&
                           machine->IsJackpotBet(machine->CurrentBetForLine()));
}

void UIBetComponent::UpdateVisibility() {
  // A special text counts as free spins even when their number is 0.
  const bool isFree = _presenter->FreeSpinsLeft() > 0 || !_presenter->FreeSpinsSpecialText().empty() ||
                      _presenter->ReSpinsLeft() > 0;
  Owner().SetActive(isAlwaysShown || !isFree);
}

void UIBetComponent::ShowAutomaticDecreaseHint() {
  if (!automaticDecreaseHint) return;
  if (hint) hint->StopImmediately();
  automaticDecreaseHint->Show();
}

void UIBetComponent::ShowBetHint() {
  // One press only ends the automatic hint; the next one can show the ordinary hint.
  if (automaticDecreaseHint && automaticDecreaseHint->InProgress())
    automaticDecreaseHint->Stop();
  else if (hint)
    hint->Show();
}

}  // namespace lobby
