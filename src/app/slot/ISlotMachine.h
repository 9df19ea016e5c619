#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "ILock.h"
#include "IReelItem.h"
#include "ISlotMachineSpinParameters.h"
#include "engine/Event.h"

namespace slot_machine {
class SlotMachineReels;
}

namespace app {

// Whether the spin button may start, stop or must wait.
enum class SlotMachineState { Ready, Stopable, StopableAutoSpin, Unstopable };
DESCRIBE_ENUM(SlotMachineState, Ready, Stopable, StopableAutoSpin, Unstopable)

// What the slot's screen shows.
enum class StateSwitcherState { Loading, Slot, BonusGame };
DESCRIBE_ENUM(StateSwitcherState, Loading, Slot, BonusGame)

// The running slot machine as its display, its plug-ins and the features see it. Bets are for one pay line
// unless the name says otherwise. What needs the configuration is an error before HasConfiguration.
class ISlotMachine {
 public:
  virtual ~ISlotMachine() = default;

  virtual const std::string& Name() const = 0;
  virtual SlotMachineState State() const = 0;
  bool IsReady() const { return State() == SlotMachineState::Ready; }
  virtual StateSwitcherState GameState() const = 0;
  // The machine doesn't spin while somebody holds it (HeldMachine).
  virtual ILock& MachineLock() = 0;
  // Locked as well while it is the server that keeps the machine from spinning: players are told of a long
  // wait.
  virtual ILock& ServerLock() = 0;

  // From the server.
  virtual bool HasConfiguration() const = 0;
  virtual std::shared_ptr<SlotConfiguration> Configuration() const = 0;
  virtual std::string Token() const = 0;
  virtual std::shared_ptr<const SlotSpinChoice> Choices() const = 0;  // none without a configuration
  virtual std::shared_ptr<ISlotXQuest> CurrentQuest() const = 0;
  virtual int BonusItemId() const = 0;
  virtual int ScatterItemId() const = 0;
  virtual void UpdateConfiguration() = 0;  // asks for it again

  // Spins wait until all that is queued has played.
  virtual std::shared_ptr<ISpinAction> Spin(bool withAutoSpin) = 0;
  virtual std::shared_ptr<ISpinAction> MakeSpin(std::shared_ptr<ISlotMachineSpinParameters> parameters) = 0;
  virtual bool IsAutoSpin() const = 0;
  virtual bool IsFreeSpin() const = 0;  // of the last spin whose result has arrived
  virtual int FreeSpinsLeft() const = 0;
  // Shows the spin's number of free spins.
  virtual void UpdateFreeSpinCount(const ISlotMachineSpinParameters& parameters) = 0;
  // Makes it the last spin.
  virtual void SetSpinParameters(std::shared_ptr<ISlotMachineSpinParameters> parameters) = 0;

  // The bet.
  engine::Event<> OnBetChange;
  virtual int CurrentBetForLine() const = 0;
  virtual void SetCurrentBetForLine(int bet) = 0;
  virtual bool UserChangeBet() const = 0;  // since the last spin was asked for
  virtual void SetUserChangeBet(bool changed) = 0;
  virtual void ValidateBet() = 0;  // moves it to the nearest that is available
  virtual void IncreaseBet() = 0;
  virtual void DecreaseBet() = 0;
  virtual void SetMaxBet() = 0;
  virtual int GetNextBetForLine() const = 0;
  virtual int GetPrevBetForLine() const = 0;
  virtual int GetMaxBetForLine() const = 0;
  virtual int64_t GetPrevBet() const = 0;  // for all lines
  virtual int64_t GetMaxBet() const = 0;
  virtual bool IsMaxBet() const = 0;
  virtual bool IsJackpotBet(int bet) const = 0;
  virtual int64_t MinJackpoBet() const = 0;  // for all lines

  // The reels.
  virtual int ReelsCount() const = 0;
  virtual engine::Ref<slot_machine::SlotMachineReels> CurrentReels() const = 0;
  // The visible icon that covers the cell.
  virtual engine::Ref<IReelItem> GetItem(const ItemLocation& location) const = 0;
  // The visible icons that the test accepts, reel by reel from the top; an icon that covers several rows
  // comes once for each.
  virtual std::vector<engine::Ref<IReelItem>> GetItems(
      const std::function<bool(const IReelItem&)>& predicate) const = 0;
};

}  // namespace app
