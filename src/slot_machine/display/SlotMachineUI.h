/*
 * Offers the machine one interface whether or not there is a display. SlotMachineUI forwards to an
 * AbstractMainUI in the scene, which holds the win shown, and itself remembers how much of that
 * has been paid out. SlotMachineUINullImpl stands in where there is nothing to show, and can still
 * start spins. SlotMachineUIController sits on the template and makes the SlotMachineUI for its
 * display when first asked.
 */
#pragma once

#include "ISlotMachineUI.h"

namespace slot_machine {

// Speaks for a display that stands in the scene.
class SlotMachineUI : public ISlotMachineUI {
 public:
  // Throws if there is no display, so the other methods use _ui without a check.
  explicit SlotMachineUI(engine::Ref<AbstractMainUI> ui);
  const engine::Ref<AbstractMainUI>& Ui() const { return _ui; }

  void Init(Machine machine) override;
  void SetupSlotMachine(Machine machine) override { _ui->SetupSlotMachine(std::move(machine)); }
  void EnableUI() override { _ui->EnableUI(true); }
  void DisableUI() override { _ui->EnableUI(false); }
  bool CanSpin(const app::ISlotMachine& machine) const override;
  bool TryDecreaseBet(app::ISlotMachine& machine) override;
  void TryStartSpin(bool enableAutoSpin) override;
  int64_t GetWin() const override { return _ui->Win(); }
  void ResetWin() override;
  // The sum is kept by the display: with 100 shown, a reward of 20 sets 120.
  void AddSpinWin(int64_t reward) override { _ui->SetWin(_ui->Win() + reward); }
  void SetupSpinResult(Machine machine, int64_t reward) override;
  void TransferWinCoinsToTotalAmount() override;
  void SetFreeSpins(int freeSpinsLeft, const std::string& freeSpinsSpecialTextKey) override {
    _ui->SetFreeSpins(freeSpinsLeft, freeSpinsSpecialTextKey);
  }
  void SetReSpins(int count) override { _ui->SetReSpins(count); }
  void UpdateCurrentQuest(std::shared_ptr<app::ISlotXQuest> quest) override {
    _ui->UpdateCurrentQuest(std::move(quest));
  }

 private:
  engine::Ref<AbstractMainUI> _ui;
  // Empty until Init; TryStartSpin checks for that.
  Machine _machine;
  int64_t _transferredWin = 0;  // of the win shown, what the balance has already got
};

// For machines without a display. Such a machine may always spin.
class SlotMachineUINullImpl : public ISlotMachineUI {
 public:
  void Init(Machine machine) override { _machine = std::move(machine); }
  void SetupSlotMachine(Machine) override {}
  void EnableUI() override {}
  void DisableUI() override {}
  bool CanSpin(const app::ISlotMachine&) const override { return true; }
  // Reports success without touching the bet, in step with CanSpin.
  bool TryDecreaseBet(app::ISlotMachine&) override { return true; }
  void TryStartSpin(bool enableAutoSpin) override;
  // With no win kept, GetWin with parameters gives the reward of that spin alone.
  int64_t GetWin() const override { return 0; }
  void ResetWin() override {}
  void AddSpinWin(int64_t) override {}
  void SetupSpinResult(Machine, int64_t) override {}
  void TransferWinCoinsToTotalAmount() override {}
  void SetFreeSpins(int, const std::string&) override {}
  void SetReSpins(int) override {}
  void UpdateCurrentQuest(std::shared_ptr<app::ISlotXQuest>) override {}

 private:
  Machine _machine;
};

// The root of a display's template.
class SlotMachineUIController : public engine::Component {
 public:
  // Needs ui to be set by the first call, as the constructor throws without it.
  ISlotMachineUI& GetInterface();

  engine::Ref<AbstractMainUI> ui;
  DESCRIBE(SlotMachineUIController, (Component), ui)

 private:
  // Shared by all callers, since it remembers the coins already transferred; a second one would
  // start from 0 and pay the same win again.
  std::unique_ptr<SlotMachineUI> _interface;
};

}  // namespace slot_machine
