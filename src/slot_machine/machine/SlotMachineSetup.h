#pragma once

#include "SlotMachineSeries.h"
#include "slot_machine/actions/SlotConfigModifier.h"
#include "slot_machine/display/AbstractChooseBetWindow.h"

namespace slot_machine {

// Opens a machine: loads its rules and the state in which the player left it, and does so again whenever the
// server may know better.
class SlotMachineSetup : public SlotMachineSeries {
 public:
  const std::string& Name() const override { return slotName; }
  void UpdateConfiguration() override;

  void OnStart() override;

  std::string slotName;  // the server's
  engine::Ref<SlotConfigModifier> slotConfigModifier;
  engine::Ref<AbstractChooseBetWindow> chooseBetWindow;
  float additionalLoadingShowTime = 2;  // seconds for which the cover stays once the slot is ready
  bool localTest = false;               // the quest is the game's, whatever the server says
  DESCRIBE(SlotMachineSetup, (SlotMachineSeries), slotName, slotConfigModifier, chooseBetWindow,
           additionalLoadingShowTime, localTest)

 protected:
  virtual void Init();
  engine::Ref<app::ISlotGameCommands> GetSlotGameInterface() override;
  void ApplyQuest(const app::SlotConfigurationResult& data) override;
  // After a failed spin: gets the player's coins and the machine's state from the server.
  engine::Task<> Recover();

 private:
  engine::Task<> Open();
  engine::Task<> LoadConfiguration();
  engine::Task<> WaitForUI(std::shared_ptr<app::ISlotXQuest> quest);
  bool IsPlayable(app::SlotConfigurationResult& data) const;
  void ApplyConfiguration(std::shared_ptr<app::SlotConfigurationResult> data);
  void HideLoading();
  void ShowState(const app::SlotConfigurationResult& data);
  void InitChooseBetWindow(const app::SlotConfigurationResult& data);
  void StartFreeSpinsFromStartIfNeeded(const app::SlotConfigurationResult& data);

  bool _isBetWindowInited = false;
  engine::TaskHandle _loading;
  engine::Connections _connections;
};

}  // namespace slot_machine
