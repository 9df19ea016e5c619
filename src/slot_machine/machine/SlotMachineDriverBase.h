#pragma once

#include <optional>

#include "slot_machine/actions/ActionProcesor.h"
#include "slot_machine/actions/SlotMachineEvents.h"

namespace slot_machine {

// The heart of a running machine: it plays all that is queued, one after another, and asks the plug-ins what
// they add to a spin. Requests to spin have a queue of their own, which has its turn only while the other one
// is idle, so that a spin waits for all of the spin before it.
class SlotMachineDriverBase : public engine::Component, public IActionQueue {
 public:
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;

  engine::Component& Owner() override { return *this; }
  void Enqueue(std::shared_ptr<app::IAction> action) override;  // none at all does nothing
  virtual bool IsBusy() const { return _pendedSpins.IsBusy() || _actionsToProcess.IsBusy(); }
  int PendedSpinsCount() const { return _pendedSpins.Count(); }
  int ActionsCount() const { return _actionsToProcess.Count(); }
  virtual std::shared_ptr<app::ISlotXQuest> CurrentQuest() const { return _currentQuest; }
  // Drops the spins that wait; a running one goes on.
  virtual void Stop();

  void OnCreate() override;
  void OnUpdate() override;

  // In the order in which they are asked.
  Plugins finalizationStageActions;
  Plugins spinStageActions;
  Plugins configPreReelsHandlers;
  DESCRIBE(SlotMachineDriverBase, (Component), finalizationStageActions, spinStageActions,
           configPreReelsHandlers)

 protected:
  virtual engine::Ref<app::ISlotMachine> GetSlotMacineInterface() = 0;
  virtual engine::Ref<app::ISlotGameCommands> GetSlotGameInterface() = 0;
  void UpdateSlotGameCommands() { _slotGameCommands = GetSlotGameInterface(); }

  virtual void OnSlotBecomeIdle() {}           // once after each time that something has played
  virtual void OnBeforeFinalizationStage() {}  // only if that stage has something to show

  // When a configuration has come: before the reels are built, and after.
  virtual void ApplyConfigActionsBeforeReels(const app::SlotConfigurationResult& data);
  virtual void ApplyQuest(const app::SlotConfigurationResult& data) { _currentQuest = data.currentQuest; }
  virtual void ApplyConfigActions(const app::SlotConfigurationResult& data, Parameters parameters);

  // When the reels of a spin have stopped; when its win has been queued; when all of it is over.
  virtual void ProcessSpinStage(Parameters parameters);
  virtual void ProcessFinalizationStage(Parameters parameters);
  virtual void MakeChoices(Parameters parameters);

  engine::Ref<app::ISlotGameCommands> _slotGameCommands;
  ActionQueue _queue{*this};
  std::optional<SlotMachineEvents> _events;
  std::shared_ptr<app::ISlotXQuest> _currentQuest;

 private:
  ActionProcesor _actionsToProcess;
  ActionProcesor _pendedSpins;
  int _versionAtRest = 0;  // of both queues, when they were idle last
  std::optional<EventHandlers> _finalizationStageHandlers;
  std::optional<EventHandlers> _spinStageHandlers;
  std::optional<EventHandlers> _configBeforeReelsHandlers;
};

}  // namespace slot_machine
