/*
 * Shows what each jackpot pays at the current bet and remembers which one is reached. CheckJackpot
 * turns a count of crowns into _active, the index used by ShowJackpot, GetActiveLabelPosition and
 * GetJackpotReward. Call those three only while WillBeJackpot is true: at -1 the cast to size_t
 * makes at() throw.
 */
#include "LuckyChilliJackpotPanel.h"

#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/TextRunnerExtension.h"

namespace themes::luckychilli {

REGISTER(LuckyChilliJackpotPanel)

void LuckyChilliJackpotPanel::OnStart() {
  _betChange = slotMachine->OnBetChange.Connect([this] { UpdateView(); });
}

void LuckyChilliJackpotPanel::SetMultipliers(std::vector<Jackpot> jackpots) {
  // levels and _jackpots are matched by index, so a table of another size is refused before
  // anything changes.
  if (jackpots.size() != levels.size()) throw framework::FormatError("Wrong number of jackpots");
  _jackpots = std::move(jackpots);
  for (size_t i = 0; i < levels.size(); ++i)
    levels[i].countLabel->SetText(std::to_string(_jackpots[i].count));
  UpdateView();
}

int64_t LuckyChilliJackpotPanel::RewardOf(size_t level) const {
  return slot_machine::SlotMachineExtension::GetBet(*slotMachine) * _jackpots.at(level).multiplier;
}

void LuckyChilliJackpotPanel::UpdateView() {
  if (_jackpots.empty() || !slotMachine->HasConfiguration()) return;
  // New entries are 0, so the first amounts count up from nothing.
  _shown.resize(levels.size());
  for (size_t i = 0; i < levels.size(); ++i)
    ui::TextRunnerExtension::AnimateWithLetters(levels[i].reward, std::exchange(_shown[i], RewardOf(i)),
                                                RewardOf(i));
}

void LuckyChilliJackpotPanel::ComeForward(bool isForward) {
  // Move is relative, so a repeated call must not shift the panel twice.
  if (std::exchange(_isForward, isForward) == isForward) return;
  Owner().transform.Move({0, 0, isForward ? -stepForward : stepForward});
}

void LuckyChilliJackpotPanel::Reset() {
  _active = -1;
  jackpotAnimator->SetTrigger("Reset");
}

void LuckyChilliJackpotPanel::CheckJackpot(int count) {
  // The last match wins, which is the largest as the table ascends: with counts 2, 3 and 5, four
  // crowns give index 1 and "Jackpot_2".
  int reached = -1;
  for (size_t i = 0; i < _jackpots.size(); ++i)
    if (count >= _jackpots[i].count) reached = int(i);
  if (reached < 0 || reached == _active) return;
  _active = reached;
  jackpotAnimator->SetTrigger("Jackpot_" + std::to_string(_active + 1));
}

void LuckyChilliJackpotPanel::ShowJackpot() {
  ui::AudioPlayer::PlayOneShot(levels.at(size_t(_active)).winSound);
  jackpotAnimator->SetTrigger("Win");
}

engine::Vector3 LuckyChilliJackpotPanel::GetActiveLabelPosition() const {
  return levels.at(size_t(_active)).reward->Owner().transform.WorldPosition();
}

int64_t LuckyChilliJackpotPanel::GetJackpotReward() const { return RewardOf(size_t(_active)); }

}  // namespace themes::luckychilli
