/*
 * Keeps the bet per line and derives the totals from it by multiplying with the number of pay
 * lines. SetConfiguration has to come before the bet steps, which read the available bets from it.
 * The three steps of the player go through ChangeBet, which marks the bet as the player's own;
 * SetBet and ValidateBet leave that mark alone.
 */
#pragma once

#include "app/slot/ISlotMachine.h"

namespace slot_machine {

// What a running machine knows: its rules, its last spin and the bet. It is the half of ISlotMachine that
// needs neither reels nor a display.
class SlotMachineModel : public app::ISlotMachine {
 public:
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;

  app::ILock& MachineLock() override { return _machineLock; }
  app::ILock& ServerLock() override { return _serverLock; }
  // Tells of the machine lock alone; the server lock is separate.
  bool IsLocked() const { return _machineLock.IsLocked(); }

  // Takes new rules over; the bet stays.
  void SetConfiguration(std::shared_ptr<app::SlotConfigurationResult> config);
  bool HasConfiguration() const override { return _config != nullptr; }
  std::shared_ptr<app::SlotConfiguration> Configuration() const override { return Config().configuration; }
  std::string Token() const override { return Config().token; }
  std::shared_ptr<const app::SlotSpinChoice> Choices() const override;
  std::shared_ptr<app::ISlotXQuest> CurrentQuest() const override;  // there may be none
  int BonusItemId() const override { return _bonusItemId; }
  int ScatterItemId() const override { return _scatterItemId; }
  int PayLinesCount() const;  // 0 without a configuration
  const app::SlotPayLines& GetPayLinesConfiguration(bool isFreeSpin) const;

  bool IsFreeSpin() const override;
  int FreeSpinsLeft() const override;
  // Null is allowed and makes the free spin queries fall back to the configuration's state.
  void SetSpinParameters(Parameters parameters) override { _lastSpinParameters = std::move(parameters); }
  Parameters LastSpinParameters() const { return _lastSpinParameters; }
  std::vector<app::SlotWinningPayLine> GetLastWinningPayLines() const;  // none before a result

  int CurrentBetForLine() const override { return _currentBetForLine; }
  void SetCurrentBetForLine(int bet) override;
  bool UserChangeBet() const override { return _userChangeBet; }
  void SetUserChangeBet(bool changed) override { _userChangeBet = changed; }
  void ValidateBet() override;
  virtual void SetBet(int bet);  // or the nearest that is available
  // At the end of the list the bet stays, yet it is still marked as changed and the event is
  // raised.
  void IncreaseBet() override { ChangeBet(GetNextBetForLine()); }
  void DecreaseBet() override { ChangeBet(GetPrevBetForLine()); }
  void SetMaxBet() override { ChangeBet(GetMaxBetForLine()); }
  int GetNextBetForLine() const override;
  int GetPrevBetForLine() const override;
  int GetMaxBetForLine() const override;
  int64_t GetPrevBet() const override { return ForAllLines(GetPrevBetForLine()); }
  int64_t GetMaxBet() const override { return ForAllLines(GetMaxBetForLine()); }
  bool IsMaxBet() const override { return _currentBetForLine == GetMaxBetForLine(); }
  std::vector<int> GetJackpotBets() const { return Configuration()->JackpotBets(); }
  bool IsJackpotBet(int bet) const override;
  int64_t MinJackpoBet() const override;

 private:
  const app::SlotConfigurationResult& Config() const;
  void ChangeBet(int bet);
  // Widened before the multiplication, since 100,000,000 on 50 lines is 5,000,000,000, too much
  // for a 32-bit int. It counts the lines of the normal game, in free spins too.
  int64_t ForAllLines(int bet) const { return int64_t(bet) * PayLinesCount(); }

  std::shared_ptr<app::SlotConfigurationResult> _config;  // none before the first
  Parameters _lastSpinParameters;
  app::ILock _machineLock, _serverLock;
  // These two ids hold until SetConfiguration overwrites them, so they can be asked for earlier
  // without an error.
  int _bonusItemId = 100;
  int _scatterItemId = 200;
  // Zero lies below any positive bet, so the first step up from here reaches the lowest one
  // available.
  int _currentBetForLine = 0;
  bool _userChangeBet = false;
};

}  // namespace slot_machine
