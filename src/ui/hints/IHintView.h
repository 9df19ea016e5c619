#pragma once

#include <cstdint>

#include "engine/Describe.h"

namespace ui {

// Cards come by themselves over the slot's name: a new level, an achievement, a celebration.
enum class HintGroup { Default, BetHint, Cards };
DESCRIBE_ENUM(HintGroup, Default, BetHint, Cards)

// What the hints' manager shows, one of each group at a time.
class IHintView {
 public:
  virtual ~IHintView() = default;
  virtual HintGroup Group() const = 0;
  virtual uint32_t HintPriority() const = 0;    // 0 shows it at once; of the others the lowest comes first
  virtual float Patience() const { return 0; }  // seconds after which it isn't news any more; 0 for ever
  virtual void Stop() = 0;
  virtual bool InProgress() = 0;
};

}  // namespace ui
