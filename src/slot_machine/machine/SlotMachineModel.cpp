/*
 * Answers from the stored configuration, the last spin and the current bet per line. Calls that
 * can't do without rules go through Config, which throws before the first configuration, while the
 * others return null, zero or false. Bet changes end in SetCurrentBetForLine, which tells the
 * listeners.
 */
#include "SlotMachineModel.h"

#include <algorithm>

#include "app/slot/SlotMachineExtension.h"
#include "engine/World.h"

namespace slot_machine {

// --- Configuration and spins

void SlotMachineModel::SetConfiguration(std::shared_ptr<app::SlotConfigurationResult> config) {
  // The result must hold a configuration, as it is read at once. The last spin's parameters stay,
  // and go on deciding the free spin state.
  _config = std::move(config);
  _bonusItemId = _config->configuration->bonusItemId;
  _scatterItemId = _config->configuration->scatterItemId;
}

const app::SlotConfigurationResult& SlotMachineModel::Config() const {
  if (!_config) throw framework::InvalidOperationError("The slot has no configuration yet");
  return *_config;
}

std::shared_ptr<const app::SlotSpinChoice> SlotMachineModel::Choices() const {
  return _config ? _config->choices : nullptr;
}

std::shared_ptr<app::ISlotXQuest> SlotMachineModel::CurrentQuest() const {
  return _config ? _config->currentQuest : nullptr;
}

int SlotMachineModel::PayLinesCount() const {
  return _config ? int(_config->configuration->payLines.size()) : 0;
}

const app::SlotPayLines& SlotMachineModel::GetPayLinesConfiguration(bool isFreeSpin) const {
  const auto& configuration = *Config().configuration;
  return isFreeSpin ? configuration.payLinesFreeSpin : configuration.payLines;
}

bool SlotMachineModel::IsFreeSpin() const {
  // Once a spin has set its parameters they win over the configuration's state, which covers the
  // time before: a state with 7 free spins left counts until then.
  if (_lastSpinParameters) return _lastSpinParameters->IsFreeSpin();
  return _config && _config->state && _config->state->isFreeSpinResult;
}

int SlotMachineModel::FreeSpinsLeft() const {
  if (_lastSpinParameters) return _lastSpinParameters->FreeSpinsLeft();
  return _config && _config->state ? _config->state->freeSpinsLeft : 0;
}

std::vector<app::SlotWinningPayLine> SlotMachineModel::GetLastWinningPayLines() const {
  const auto& last = _lastSpinParameters;
  return last && last->DataAreArrived() ? last->GetWinningPayLines() : std::vector<app::SlotWinningPayLine>();
}

// --- Bets

void SlotMachineModel::SetCurrentBetForLine(int bet) {
  // Stored before the event, so that listeners read the new bet. The event is raised even when the
  // bet is the same.
  _currentBetForLine = bet;
  engine::World::Current().Raise(OnBetChange);
}

void SlotMachineModel::ChangeBet(int bet) {
  _userChangeBet = true;
  SetCurrentBetForLine(bet);
}

void SlotMachineModel::ValidateBet() {
  SetCurrentBetForLine(app::SlotMachineExtension::GetValidBetForLine(*this));
}

// Only the valid one is told, since the display counts to each.
void SlotMachineModel::SetBet(int bet) {
  // Written directly because ValidateBet takes the bet from the machine, not as an argument.
  _currentBetForLine = bet;
  ValidateBet();
}

int SlotMachineModel::GetNextBetForLine() const {
  auto higher = Configuration()->AvailableBets();
  // Works on a copy that needs no order, and the current bet needn't be in it: with 1, 5 and 10, a
  // bet of 7 goes up to 10, and 10 stays 10.
  std::erase_if(higher, [this](int bet) { return bet <= _currentBetForLine; });
  return higher.empty() ? _currentBetForLine : std::ranges::min(higher);
}

int SlotMachineModel::GetPrevBetForLine() const {
  auto lower = Configuration()->AvailableBets();
  // The mirror of the step up: from 7 it goes down to 5, and 1 stays 1.
  std::erase_if(lower, [this](int bet) { return bet >= _currentBetForLine; });
  return lower.empty() ? _currentBetForLine : std::ranges::max(lower);
}

int SlotMachineModel::GetMaxBetForLine() const {
  // The list must not be empty, since std::ranges::max needs at least one element.
  return std::ranges::max(app::SlotMachineExtension::GetAvailableBets(*this));
}

bool SlotMachineModel::IsJackpotBet(int bet) const { return std::ranges::count(GetJackpotBets(), bet) > 0; }

int64_t SlotMachineModel::MinJackpoBet() const {
  const auto bets = GetJackpotBets();
  if (bets.empty()) throw framework::OutOfRangeError("The slot has no jackpot bets");
  // Takes the first bet of the list without comparing: 20 on 25 lines gives 500.
  return ForAllLines(bets.front());
}

}  // namespace slot_machine
