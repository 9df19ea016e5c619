#pragma once

#include "SlotMachineDriver.h"

namespace slot_machine {

// A slot machine without a server, such as the small ones that themes play as a bonus. Each of them
// brings the commands that decide its spins.
class SlotMachineMinImplementation : public SlotMachineDriver {
 public:
  class SlotMachineGameCommands;

  // The strips have icons with the ids from the first on, up to the bound.
  int reelsCount = 0, minIconValue = 0, maxIconValue = 0;
  DESCRIBE(SlotMachineMinImplementation, (SlotMachineDriver), reelsCount, minIconValue, maxIconValue)

  engine::Ref<app::ISlotGameCommands> GetSlotGameInterface() override;
  engine::Ref<ISlotMachineUI> CreateUI() override;
  bool PlaysForCoins() const override { return false; }

 protected:
  virtual std::unique_ptr<SlotMachineGameCommands> CreateSlotGameCommands() = 0;

 private:
  std::unique_ptr<SlotMachineGameCommands> _slotMachineGameCommands;
  SlotMachineUINullImpl _nullUI;
};

// Answers in place of the server.
class SlotMachineMinImplementation::SlotMachineGameCommands : public engine::Object,
                                                              public app::ISlotGameCommands {
 public:
  struct Range {
    int first, bound;
  };
  SlotMachineGameCommands(int reelsCount, Range range) : _reelsCount(reelsCount), _range(range) {}
  std::shared_ptr<app::ISlotXQuest> Quest() const override { return quest; }

  std::shared_ptr<app::ISlotXQuest> quest;

 protected:
  // The rules of a machine that needs no others: one line, one bet, strips of a hundred chance icons, of
  // which the first ones show.
  std::shared_ptr<app::SlotConfigurationResult> CreateConfigurationResult(const std::string& token) const;
  // A reply with these spins. The player stays as they are.
  static std::shared_ptr<app::SlotSpinResponse> CreateSpinResponse(
      std::vector<std::shared_ptr<const app::SlotSpinResult>> spins);

  int _reelsCount;
  Range _range;

 private:
  std::shared_ptr<app::IReel> CreateReel() const;
};

}  // namespace slot_machine
