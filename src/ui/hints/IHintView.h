#pragma once

#include <cstdint>

#include "engine/Describe.h"

namespace ui {

enum class HintGroup { Default, BetHint };
DESCRIBE_ENUM(HintGroup, Default, BetHint)

// What the hints' manager shows, one of each group at a time.
class IHintView {
 public:
  virtual ~IHintView() = default;
  virtual HintGroup Group() const = 0;
  virtual uint32_t HintPriority() const = 0;  // 0 shows it at once; of the others the lowest comes first
  virtual void Stop() = 0;
  virtual bool InProgress() = 0;
};

}  // namespace ui
