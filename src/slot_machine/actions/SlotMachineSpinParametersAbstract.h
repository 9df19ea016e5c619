#pragma once

#include <map>

#include "app/slot/ISlotMachineSpinParameters.h"
#include "slot_machine/spinning/IReelSpinAnimation.h"

namespace slot_machine {

// What all spins answer from their result, and how their reels may move in another way than usual.
class SlotMachineSpinParametersAbstract : public engine::Object, public app::ISlotMachineSpinParameters {
 public:
  bool IsFreeSpin() const override { return _isFreeSpin; }
  bool IsReSpin() const override { return _isReSpin; }
  std::shared_ptr<app::SlotReels> Reels() const override { return _reels; }
  bool NeedControlReels() const override { return _needControlReels; }

  bool DataAreArrived() const override { return GetSpinResult() != nullptr; }
  std::shared_ptr<const app::SlotSpinResult> Spin() const override;
  std::shared_ptr<const app::SlotSpinChoice> Choice() const override;
  std::vector<app::SlotWinningPayLine> GetWinningPayLines() const override;
  int64_t Reward() const override { return Spin()->reward; }
  int64_t FullSpinReward() const override;
  std::optional<ReelResult> TryGetSpinResultForReel(int reelNumber) const override;

  // How a reel moves in this spin alone. An animation that is made for the spin belongs to it; one that
  // stands in the scene is only linked, and when it has gone the reel moves as usual.
  void SetReelAnimation(int reelNumber, std::shared_ptr<IReelSpinAnimation> animation);
  void SetReelAnimation(int reelNumber, engine::Ref<IReelSpinAnimation> animation);
  void SetFrozenReel(int reelNumber) { _movements[reelNumber] = {.isFrozen = true}; }
  bool NeedSpinReel(int reelNumber) const override;
  engine::Ref<IReelSpinAnimation> GetReelAnimation(int reelNumber) const override;

 protected:
  virtual std::shared_ptr<const app::SlotSpinResult> GetSpinResult() const = 0;  // none before the reply
  virtual std::shared_ptr<const app::SlotSpinChoice> GetSpinChoice() const = 0;

  bool _isFreeSpin = false;
  bool _isReSpin = false;
  bool _needControlReels = true;
  std::shared_ptr<app::SlotReels> _reels;

 private:
  struct Movement {
    bool isFrozen = false;
    engine::Ref<IReelSpinAnimation> animation = {};
    std::shared_ptr<IReelSpinAnimation> owned = {};  // the same, if it is made for this spin
  };
  std::map<int, Movement> _movements;  // by reel; the others move as usual
};

}  // namespace slot_machine
