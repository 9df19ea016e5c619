#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "ISlotGameCommands.h"
#include "engine/Ref.h"

namespace slot_machine {
class IReelSpinAnimation;
}

namespace app {

// One spin from the moment it is queued until all of it has been shown. The respins that the server chained
// to it follow by NextReSpin; whoever holds one spin of a chain holds the whole chain.
class ISlotMachineSpinParameters : public INotificationsContainer {
 public:
  using Link = std::shared_ptr<ISlotMachineSpinParameters>;
  using OnSpin = ISlotGameCommands::OnSpin;
  using OnChoice = ISlotGameCommands::OnChoice;
  using OnError = ISlotGameCommands::OnError;

  // Sends the spin; a respin has nothing to send and answers at once, without a response.
  virtual void MakeRequest(const framework::JsonObject& extra, OnSpin onSuccess, OnError onError) = 0;
  // Tells the server what the player picked.
  virtual void MakeChoice(const std::string& keyName, int value, OnChoice onSuccess, OnError onError) = 0;

  virtual bool IsFreeSpin() const = 0;
  virtual bool IsReSpin() const = 0;  // a later spin of a chain
  virtual int FreeSpinsLeft() const = 0;
  virtual Link Previous() const = 0;
  virtual Link NextReSpin() const = 0;

  virtual bool DataAreArrived() const = 0;
  // Spin and Choice are errors as long as the reply hasn't arrived.
  virtual std::shared_ptr<const SlotSpinResult> Spin() const = 0;
  virtual std::shared_ptr<const SlotSpinChoice> Choice() const = 0;
  virtual std::vector<SlotWinningPayLine> GetWinningPayLines() const = 0;
  virtual std::shared_ptr<const SlotUserProfile> GetUserProfile() const = 0;
  virtual int64_t Reward() const = 0;
  virtual int64_t FullSpinReward() const = 0;  // of the whole chain

  // How the reels move.
  struct ReelResult {
    int indexOnReel;
    std::vector<int> reelItems;  // from the top row down
  };
  virtual std::optional<ReelResult> TryGetSpinResultForReel(int reelNumber) const = 0;
  virtual bool NeedSpinReel(int reelNumber) const = 0;
  // What replaces the reel's usual movement in this spin, or none.
  virtual engine::Ref<slot_machine::IReelSpinAnimation> GetReelAnimation(int reelNumber) const = 0;
  virtual int GetIntrigue(int reelNumber) const = 0;  // how many thrilling reels stop up to this one
  virtual std::vector<ItemLocation> GetIntrigueIconsForReel(int reelNumber) const = 0;
  virtual std::shared_ptr<SlotReels> Reels() const = 0;  // to spin on; none leaves the choice to the driver
  virtual bool NeedControlReels() const = 0;             // the driver sets up reels and strips

  virtual engine::Ref<ISlotGameCommands> GetSpinDataProvider() const = 0;
};

namespace SlotMachineSpinParametersExtension {

int GetRespinNumber(const ISlotMachineSpinParameters& parameters);  // 0 for the first of a chain
int GetRespinLeft(const ISlotMachineSpinParameters& parameters);

}  // namespace SlotMachineSpinParametersExtension

}  // namespace app
