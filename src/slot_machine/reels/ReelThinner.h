#pragma once

#include <memory>

#include "app/slot/IReel.h"
#include "engine/Component.h"

namespace slot_machine {

// Changes the icons that rush by while a reel spins; what the player will see at rest stays as it is.
class IReelThinner {
 public:
  virtual ~IReelThinner() = default;
  virtual void SetupNotThinnableRegion(int reelNumber, int reelIndex, int count) = 0;
  virtual std::shared_ptr<const app::IReel> GetThinnedReel(const app::IReel& reel, int reelNumber) = 0;
};

class ReelThinner : public engine::Component, public IReelThinner {
 public:
  DESCRIBE(ReelThinner, (Component))
};

}  // namespace slot_machine
