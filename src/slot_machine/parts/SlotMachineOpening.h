#pragma once

#include "slot_machine/machine/SlotMachineDriver.h"

namespace slot_machine {

struct SlotMachineParts;

// Opens a machine: loads its rules and the state in which the player left it, and does so again whenever the
// server may know better.
class SlotMachineOpening {
 public:
  SlotMachineOpening(SlotMachineDriver& machine, SlotMachineParts& parts)
      : _machine(machine), _parts(parts) {}

  engine::Task<> Open();
  engine::Task<> JoinGame();  // once the game has started
  void LoadRules();
  void CheckRules();  // nobody waits for them
  void Recover();     // after a failed spin: only the server knows what has become of it

 private:
  void PlayIntro() const;
  using Rules = std::shared_ptr<app::SlotConfigurationResult>;

  engine::Task<> Load();
  engine::Task<> Check();
  engine::Task<Rules> AskForRules();
  engine::Task<Rules> AskOnce();
  engine::Task<> TakeOver(Rules rules);
  bool IsQuestEnding() const;
  bool IsPlayable(app::SlotConfigurationResult& rules) const;
  engine::Task<> WaitForUI(std::shared_ptr<app::ISlotXQuest> quest);
  void Apply(const Rules& rules);
  void HideLoading() const;
  void SetupUI() const;
  void ShowState(const app::SlotConfigurationResult& rules) const;
  void SetupBet(const app::SlotConfigurationResult& rules, bool isNew, bool wasHighest) const;
  void OfferBets(const app::SlotConfigurationResult& rules);
  engine::Task<> LoadCoinsAndRules();

  SlotMachineDriver& _machine;
  SlotMachineParts& _parts;
  bool _hasOfferedBets = false;
  engine::TaskHandle _loading;
  engine::Connections _connections;
};

}  // namespace slot_machine
