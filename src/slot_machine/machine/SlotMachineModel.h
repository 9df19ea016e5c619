#pragma once

#include "app/slot/ISlotMachine.h"

namespace slot_machine {

// What a running machine knows apart from its reels and its display: the configuration, the last spin, the
// bet, and whether it may spin.
class SlotMachineModel : public app::ISlotMachine {
 public:
  app::SlotMachineState State() const override;
  app::ILock& MachineLock() override { return _machineLock; }

  bool HasConfiguration() const override { return _config != nullptr; }
  std::shared_ptr<app::SlotConfiguration> Configuration() const override { return Config().configuration; }
  std::string Token() const override { return Config().token; }
  std::shared_ptr<const app::SlotSpinChoice> Choices() const override;
  int BonusItemId() const override { return _bonusItemId; }
  int ScatterItemId() const override { return _scatterItemId; }
  int PayLinesCount() const;  // 0 without a configuration
  const app::SlotPayLines& GetPayLinesConfiguration(bool isFreeSpin) const;

  bool IsFreeSpin() const override;
  int FreeSpinsLeft() const override;
  void SetSpinParameters(std::shared_ptr<app::ISlotMachineSpinParameters> parameters) override;
  std::shared_ptr<app::ISlotMachineSpinParameters> LastSpinParameters() const { return _lastSpinParameters; }

  int CurrentBetForLine() const override { return _currentBetForLine; }
  void SetCurrentBetForLine(int bet) override;
  bool UserChangeBet() const override { return _userChangeBet; }
  void SetUserChangeBet(bool changed) override { _userChangeBet = changed; }
  void ValidateBet() override;
  virtual void SetBet(int bet);  // or the nearest that is available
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

 protected:
  // What the machine does just now. They are asked in this order, and only as long as it matters.
  virtual bool ShowsAllWinningLines() const = 0;
  virtual bool SwitchesReels() const = 0;
  virtual bool IsBusy() const = 0;
  virtual bool ShowsLinesOneByOne() const = 0;
  virtual bool CanStopReels() const = 0;

  // Takes a configuration over; the bet stays.
  void SetConfiguration(std::shared_ptr<app::SlotConfigurationResult> config);
  // How a button that stops the machine looks now.
  app::SlotMachineState StopState() const;

 private:
  const app::SlotConfigurationResult& Config() const;
  bool SpinsByItself() const { return IsAutoSpin() && !IsFreeSpin(); }
  void ChangeBet(int bet);
  int64_t ForAllLines(int bet) const { return int64_t(bet) * PayLinesCount(); }

  std::shared_ptr<app::SlotConfigurationResult> _config;  // none before the first
  std::shared_ptr<app::ISlotMachineSpinParameters> _lastSpinParameters;
  app::ILock _machineLock;
  int _bonusItemId = 100;
  int _scatterItemId = 200;
  int _currentBetForLine = 0;
  bool _userChangeBet = false;
};

}  // namespace slot_machine
