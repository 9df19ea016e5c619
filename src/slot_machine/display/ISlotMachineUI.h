#pragma once

#include <string>

#include "slot_machine/actions/NotificationsParserAggregator.h"
#include "slot_machine/actions/SpinActionsParserAggregator.h"

namespace slot_machine {

// The display of the slot's screen, as the machine sees it.
class ISlotMachineUI : public engine::Object {
 public:
  using Machine = engine::Ref<app::ISlotMachine>;

  virtual void Init(Machine machine) = 0;
  virtual void SetupSlotMachine(Machine machine) = 0;  // shows the bet and what else has changed
  virtual void EnableUI() = 0;
  virtual void DisableUI() = 0;

  virtual bool CanSpin(const app::ISlotMachine& machine) const = 0;  // the coins shown pay for it
  virtual bool TryDecreaseBet(app::ISlotMachine& machine) = 0;  // until the coins pay for it, if they can
  // As a player's press does: only a machine that is ready starts.
  virtual void TryStartSpin(bool enableAutoSpin) = 0;

  virtual int64_t GetWin() const = 0;
  int64_t GetWin(const app::ISlotMachineSpinParameters& parameters) const {
    return GetWin() + parameters.Reward();
  }
  virtual void ResetWin() = 0;
  virtual void AddSpinWin(int64_t reward) = 0;
  virtual void SetupSpinResult(Machine machine, int64_t reward) = 0;
  virtual void TransferWinCoinsToTotalAmount() = 0;

  // With a key, its text stands in place of the number.
  virtual void SetFreeSpins(int freeSpinsLeft, const std::string& freeSpinsSpecialTextKey) = 0;
  virtual void SetReSpins(int count) = 0;
  virtual void UpdateCurrentQuest(std::shared_ptr<app::ISlotXQuest> quest) = 0;
};

// The display itself. It may bring plug-ins of its own to the spins.
class AbstractMainUI : public engine::Component {
 public:
  using Machine = ISlotMachineUI::Machine;

  virtual void Init(Machine machine) = 0;
  virtual void SetupSlotMachine(Machine machine) = 0;
  virtual void EnableUI(bool enable) = 0;
  virtual int64_t Win() const = 0;
  virtual void SetWin(int64_t win) = 0;
  virtual int64_t Money() const = 0;  // as it is shown
  virtual void AutomaticDecreaseBet() = 0;
  virtual void SetFreeSpins(int freeSpinsLeft, const std::string& specialTextKey) = 0;
  virtual void SetReSpins(int) {}
  virtual void UpdateCurrentQuest(std::shared_ptr<app::ISlotXQuest>) {}
  virtual void StopTutorialOnSpin() {}
  virtual void StartTutorialOnSpin() {}
  virtual void OnSpin() {}

  engine::Ref<SpinActionsParserAggregator> spinActionsParser;
  engine::Ref<SpinActionsParserAggregator> finalizationSpinActionsParser;
  engine::Ref<NotificationsParserAggregator> spinNotifsParser;
  DESCRIBE(AbstractMainUI, (Component), spinActionsParser, finalizationSpinActionsParser, spinNotifsParser)
};

}  // namespace slot_machine
