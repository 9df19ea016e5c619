#pragma once

#include <string>

#include "SlotMachineDriverBase.h"
#include "SlotMachineModel.h"
#include "app/connection/TestConnection.h"
#include "app/slot/Actions.h"
#include "slot_machine/actions/SlotGameCommandsBackendInterface.h"
#include "slot_machine/actions/SlotMachineSpinParameters.h"
#include "slot_machine/actions/SlotMachineSpinParametersOverride.h"

namespace slot_machine {

// A machine without graphics and balance: its reels are a wait. Otherwise spins go their whole way.
class TestMachine : public SlotMachineDriverBase, public SlotMachineModel {
 public:
  app::TestConnection connection;
  SlotGameCommandsBackendInterface commands{connection};
  std::string log;  // what became of the spins
  std::vector<engine::Ref<app::IReelItem>> items;
  bool isAutoSpin = false;

  TestMachine() {
    auto slot = std::make_shared<app::SlotConfigurationResult>();
    slot->token = "token";
    slot->configuration = std::make_shared<app::SlotConfiguration>();
    SetConfiguration(slot);
  }

  std::shared_ptr<app::ISpinAction> Spin(bool) override {
    return MakeSpin(std::make_shared<SlotMachineSpinParameters>(this, &commands, false));
  }
  std::shared_ptr<app::ISpinAction> MakeSpin(Parameters parameters) override {
    return _queue.Enqueue(std::make_shared<SpinAction>(*this, std::move(parameters)));
  }

  const std::string& Name() const override { return _name; }
  app::StateSwitcherState GameState() const override { return app::StateSwitcherState::Slot; }
  void UpdateConfiguration() override {}
  std::shared_ptr<app::ISlotXQuest> CurrentQuest() const override { return nullptr; }
  bool IsBusy() const override { return SlotMachineDriverBase::IsBusy(); }
  bool IsAutoSpin() const override { return isAutoSpin; }
  void UpdateFreeSpinCount(const app::ISlotMachineSpinParameters&) override {}
  int ReelsCount() const override { return 3; }
  engine::Ref<SlotMachineReels> CurrentReels() const override { return nullptr; }
  engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& location) const override {
    return items.at(size_t(location.reelNumber));
  }
  std::vector<engine::Ref<app::IReelItem>> GetItems(
      const std::function<bool(const app::IReelItem&)>& predicate) const override {
    auto accepted = items;
    std::erase_if(accepted, [&](const auto& item) { return !predicate(*item); });
    return accepted;
  }

  DESCRIBE(TestMachine, (SlotMachineDriverBase))

 protected:
  engine::Ref<app::ISlotMachine> GetSlotMacineInterface() override { return this; }
  engine::Ref<app::ISlotGameCommands> GetSlotGameInterface() override { return &commands; }
  void OnSlotBecomeIdle() override { log += "idle "; }
  void OnBeforeFinalizationStage() override { log += "beforeFinalization "; }
  bool ShowsAllWinningLines() const override { return false; }
  bool SwitchesReels() const override { return false; }
  bool ShowsLinesOneByOne() const override { return false; }
  bool CanStopReels() const override { return false; }

 private:
  struct SpinAction : app::ISpinAction {
    SpinAction(TestMachine& machine, Parameters parameters)
        : machine(machine), parameters(std::move(parameters)) {}
    void Play() override {
      isPended = false;
      inProgress = true;
      machine.ProcessSpin(*this);
    }
    bool InProgress() override { return inProgress; }
    bool IsPended() const override { return isPended; }

    TestMachine& machine;
    Parameters parameters;
    bool isPended = true;
    bool inProgress = false;
  };

  void ProcessSpin(SpinAction& action) {
    const auto parameters = action.parameters;
    MachineLock().Lock();
    parameters->MakeRequest(
        {},
        [this, parameters](const auto&) {
          MachineLock().Unlock();
          SetSpinParameters(parameters);
        },
        [this, &action](const std::string& error) {
          MachineLock().Unlock();
          log += "failed(" + error + ") ";
          StopTasks();
          action.inProgress = false;
        });
    if (!action.inProgress) return;  // it failed at once
    _events->OnSpinStart(parameters);
    Run(TurnReels(&action));
  }

  engine::Task<> TurnReels(SpinAction* action) {
    co_await engine::Until([action] { return action->parameters->DataAreArrived(); });
    ShowResult(action->parameters);
    action->inProgress = false;
  }

  void ShowResult(const Parameters& parameters) {
    const auto spin = parameters->Spin();
    ProcessSpinStage(parameters);
    _events->OnBeforePlayLinesAnimation(parameters);
    _queue.Enqueue([this, spin] { log += "win" + std::to_string(spin->reward) + " "; });
    ProcessFinalizationStage(parameters);
    if (const auto next = parameters->NextReSpin()) {
      _events->OnStartRespin(spin, parameters);
      _queue.Enqueue([this, next] { MakeSpin(std::make_shared<SlotMachineSpinParametersOverride>(next)); });
      return _events->OnEndRespin(next->Spin(), parameters);
    }
    MakeChoices(parameters);
    _events->OnSpinEnd(spin, parameters);
    if (parameters->IsReSpin()) _events->OnEndAllRespins(spin, parameters);
    if (parameters->FreeSpinsLeft() > 0 && !parameters->IsFreeSpin()) _events->OnFreeSpinsStart();
    if (parameters->FreeSpinsLeft() == 0 && parameters->IsFreeSpin()) _events->OnFreeSpinsEnd(parameters);
  }

  std::string _name = "Starter";
};

}  // namespace slot_machine
