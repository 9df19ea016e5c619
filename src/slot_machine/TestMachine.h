/*
 * A slot machine for tests that takes spins through request, answer and result with no reels to
 * turn. MakeSpin queues a SpinAction; when its turn comes, Play calls ProcessSpin, which locks the
 * machine, sends the request and starts TurnReels. That task waits for the data and hands them to
 * ShowResult, which runs the stages of the base class, raises the events and queues the win and a
 * possible respin. The log gathers what happened, in order, for tests to compare.
 */
#pragma once

#include <string>

#include "SlotGameCommandsBackendInterface.h"
#include "SlotMachineDriverBase.h"
#include "SlotMachineSpinParameters.h"
#include "SlotMachineSpinParametersOverride.h"
#include "app/Actions.h"
#include "app/TestConnection.h"

namespace slot_machine {

// A machine without graphics and balance: its reels are a wait. Otherwise spins go their whole way.
class TestMachine : public SlotMachineDriverBase, public app::ISlotMachine {
 public:
  app::TestConnection connection;
  // Built from connection, which therefore has to be declared before it.
  SlotGameCommandsBackendInterface commands{connection};
  std::string log;  // what became of the spins
  std::vector<engine::Ref<app::IReelItem>> items;
  // Null until a request succeeds or SetSpinParameters is called; FreeSpinsLeft gives 0 until
  // then.
  std::shared_ptr<app::ISlotMachineSpinParameters> lastSpin;

  // The argument is ignored, so a request for auto spin makes one plain spin.
  std::shared_ptr<app::ISpinAction> Spin(bool) override {
    return MakeSpin(std::make_shared<SlotMachineSpinParameters>(this, &commands, false));
  }
  std::shared_ptr<app::ISpinAction> MakeSpin(Parameters parameters) override;

  const std::string& Name() const override { return _name; }
  app::SlotMachineState State() const override {
    // Stopable states don't occur here: the machine is either ready or, while it is busy or waits
    // for an answer, Unstopable.
    return IsBusy() || _lock.IsLocked() ? app::SlotMachineState::Unstopable : app::SlotMachineState::Ready;
  }
  app::StateSwitcherState GameState() const override { return app::StateSwitcherState::Slot; }
  app::ILock& MachineLock() override { return _lock; }
  bool HasConfiguration() const override { return true; }
  std::shared_ptr<app::SlotConfiguration> Configuration() const override { return nullptr; }
  std::string Token() const override { return "token"; }
  std::shared_ptr<const app::SlotSpinChoice> Choices() const override { return nullptr; }
  std::shared_ptr<app::ISlotXQuest> CurrentQuest() const override { return nullptr; }
  int BonusItemId() const override { return 100; }
  int ScatterItemId() const override { return 200; }
  void UpdateConfiguration() override {}
  bool IsAutoSpin() const override { return false; }
  bool IsFreeSpin() const override { return false; }
  int FreeSpinsLeft() const override { return lastSpin ? lastSpin->FreeSpinsLeft() : 0; }
  void UpdateFreeSpinCount(const app::ISlotMachineSpinParameters&) override {}
  void SetSpinParameters(Parameters parameters) override { lastSpin = std::move(parameters); }
  // The bet stays 5, as the methods that would change it do nothing.
  int CurrentBetForLine() const override { return 5; }
  void SetCurrentBetForLine(int) override {}
  bool UserChangeBet() const override { return _userChangeBet; }
  void SetUserChangeBet(bool changed) override { _userChangeBet = changed; }
  void ValidateBet() override {}
  void IncreaseBet() override {}
  void DecreaseBet() override {}
  void SetMaxBet() override {}
  int GetNextBetForLine() const override { return 5; }
  int GetPrevBetForLine() const override { return 5; }
  int GetMaxBetForLine() const override { return 5; }
  int64_t GetPrevBet() const override { return 5; }
  int64_t GetMaxBet() const override { return 5; }
  bool IsMaxBet() const override { return true; }
  bool IsJackpotBet(int) const override { return false; }
  int64_t MinJackpoBet() const override { return 0; }
  int ReelsCount() const override { return 3; }
  engine::Ref<SlotMachineReels> CurrentReels() const override { return nullptr; }
  engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& location) const override {
    // Only the reel number counts, the row is ignored. A number outside the list throws.
    return items.at(size_t(location.reelNumber));
  }
  std::vector<engine::Ref<app::IReelItem>> GetItems(
      const std::function<bool(const app::IReelItem&)>& predicate) const override {
    // Works on a copy, so items keeps its full list.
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

 private:
  struct SpinAction : app::ISpinAction {
    SpinAction(TestMachine& machine, Parameters parameters)
        : machine(machine), parameters(std::move(parameters)) {}
    void Play() override {
      // Both flags are set before ProcessSpin because its failure callback clears inProgress; set
      // afterwards, the flag would undo that.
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
    // The callbacks and the event share this pointer, so the success callback doesn't need the
    // action itself.
    const auto parameters = action.parameters;
    // Held until the answer comes. Both callbacks unlock, or the machine would stay Unstopable for
    // good.
    _lock.Lock();
    parameters->MakeRequest(
        {},
        [this, parameters](const auto&) {
          _lock.Unlock();
          lastSpin = parameters;
        },
        [this, &action](const std::string& error) {
          _lock.Unlock();
          log += "failed(" + error + ") ";
          StopTasks();
          // Cleared by hand, since TurnReels, which does it after a good spin, is stopped before
          // its end.
          action.inProgress = false;
        });
    _events->OnSpinStart(parameters);
    Run(TurnReels(&action));
  }

  engine::Task<> TurnReels(SpinAction* action) {
    co_await engine::Until([action] { return action->parameters->DataAreArrived(); });
    ShowResult(action->parameters);
    // Comes after ShowResult, so the action counts as playing until all that follows from its
    // result is queued.
    action->inProgress = false;
  }

  void ShowResult(const Parameters& parameters) {
    const auto spin = parameters->Spin();
    ProcessSpinStage(parameters);
    _events->OnBeforePlayLinesAnimation(parameters);
    // Logged from the queue and not at once, so the entry falls behind what the spin stage has
    // queued and before what the finalization stage queues.
    _queue.Enqueue([this, spin] { log += "win" + std::to_string(spin->reward) + " "; });
    ProcessFinalizationStage(parameters);
    // A spin with a respin to follow returns early: choices and the end events are left to the
    // last spin of the chain.
    if (const auto next = parameters->NextReSpin()) {
      _events->OnStartRespin(spin, parameters);
      _queue.Enqueue([this, next] { MakeSpin(std::make_shared<SlotMachineSpinParametersOverride>(next)); });
      return _events->OnEndRespin(next->Spin(), parameters);
    }
    MakeChoices(parameters);
    _events->OnSpinEnd(spin, parameters);
    if (parameters->IsReSpin()) _events->OnEndAllRespins(spin, parameters);
    // A plain spin that leaves 10 free spins starts them, a free spin that leaves 0 ends them, and
    // a free spin that leaves 3 raises neither event.
    if (parameters->FreeSpinsLeft() > 0 && !parameters->IsFreeSpin()) _events->OnFreeSpinsStart();
    if (parameters->FreeSpinsLeft() == 0 && parameters->IsFreeSpin()) _events->OnFreeSpinsEnd(parameters);
  }

  std::string _name = "Starter";
  app::ILock _lock;
  bool _userChangeBet = true;
};

// Returns the very action that was queued, so the caller can watch IsPended and InProgress. It
// refers to the machine and must not be played after the machine is gone.
inline std::shared_ptr<app::ISpinAction> TestMachine::MakeSpin(Parameters parameters) {
  return _queue.Enqueue(std::make_shared<SpinAction>(*this, std::move(parameters)));
}

}  // namespace slot_machine
