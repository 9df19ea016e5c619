#include "SlotMachineModel.h"

#include <algorithm>

#include "app/slot/SlotMachineExtension.h"

namespace slot_machine {

using app::SlotMachineState;

SlotMachineState SlotMachineModel::State() const {
  if (!_config || _machineLock.IsLocked()) return SlotMachineState::Unstopable;
  if (ShowsAllWinningLines()) return StopState();
  if (SwitchesReels()) return SlotMachineState::Unstopable;
  const bool isBusy = IsBusy();
  if (ShowsLinesOneByOne()) return isBusy ? StopState() : SlotMachineState::Ready;
  if (CanStopReels()) return StopState();
  if (SpinsByItself()) return SlotMachineState::StopableAutoSpin;
  return isBusy ? SlotMachineState::Unstopable : SlotMachineState::Ready;
}

SlotMachineState SlotMachineModel::StopState() const {
  return SpinsByItself() ? SlotMachineState::StopableAutoSpin : SlotMachineState::Stopable;
}

// --- Configuration and spins

void SlotMachineModel::SetConfiguration(std::shared_ptr<app::SlotConfigurationResult> config) {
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

int SlotMachineModel::PayLinesCount() const {
  return _config ? int(_config->configuration->payLines.size()) : 0;
}

const app::SlotPayLines& SlotMachineModel::GetPayLinesConfiguration(bool isFreeSpin) const {
  const auto& configuration = *Config().configuration;
  return isFreeSpin ? configuration.payLinesFreeSpin : configuration.payLines;
}

bool SlotMachineModel::IsFreeSpin() const {
  if (_lastSpinParameters) return _lastSpinParameters->IsFreeSpin();
  return _config && _config->state && _config->state->isFreeSpinResult;
}

int SlotMachineModel::FreeSpinsLeft() const {
  if (_lastSpinParameters) return _lastSpinParameters->FreeSpinsLeft();
  return _config && _config->state ? _config->state->freeSpinsLeft : 0;
}

void SlotMachineModel::SetSpinParameters(std::shared_ptr<app::ISlotMachineSpinParameters> parameters) {
  _lastSpinParameters = std::move(parameters);
}

// --- Bets

void SlotMachineModel::SetCurrentBetForLine(int bet) {
  _currentBetForLine = bet;
  OnBetChange.Fire();
}

void SlotMachineModel::ChangeBet(int bet) {
  _userChangeBet = true;
  SetCurrentBetForLine(bet);
}

void SlotMachineModel::ValidateBet() {
  SetCurrentBetForLine(app::SlotMachineExtension::GetValidBetForLine(*this));
}

void SlotMachineModel::SetBet(int bet) {
  SetCurrentBetForLine(bet);
  ValidateBet();
}

int SlotMachineModel::GetNextBetForLine() const {
  auto higher = Configuration()->AvailableBets();
  std::erase_if(higher, [this](int bet) { return bet <= _currentBetForLine; });
  return higher.empty() ? _currentBetForLine : std::ranges::min(higher);
}

int SlotMachineModel::GetPrevBetForLine() const {
  auto lower = Configuration()->AvailableBets();
  std::erase_if(lower, [this](int bet) { return bet >= _currentBetForLine; });
  return lower.empty() ? _currentBetForLine : std::ranges::max(lower);
}

int SlotMachineModel::GetMaxBetForLine() const {
  return std::ranges::max(app::SlotMachineExtension::GetAvailableBets(*this));
}

bool SlotMachineModel::IsJackpotBet(int bet) const { return std::ranges::count(GetJackpotBets(), bet) > 0; }

int64_t SlotMachineModel::MinJackpoBet() const {
  const auto bets = GetJackpotBets();
  if (bets.empty()) throw framework::OutOfRangeError("The slot has no jackpot bets");
  return ForAllLines(bets.front());
}

}  // namespace slot_machine
