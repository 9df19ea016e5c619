#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace app {

// Tells which slot machines the player may want to play next.
class INextSlotNameProvider {
 public:
  virtual ~INextSlotNameProvider() = default;
  virtual std::optional<std::string> NextSlot() const = 0;
  virtual std::vector<std::string> AvailableSlots() const = 0;
  // Calls back with fresh information. There is no call when that can't be had.
  virtual void RefreshInfo(std::function<void()> onComplete) = 0;
};

}  // namespace app
