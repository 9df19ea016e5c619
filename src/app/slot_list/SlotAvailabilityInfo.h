#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "SlotGameSlotsInfo.h"
#include "framework/values/DateTime.h"

namespace app {

// A slot machine in the lobby, as the server lists it.
struct SlotAvailabilityInfo {
  std::string name;
  int level = 0;  // from which it opens
  bool isAvailable = false;
  int position = 0;
  std::string displayName;
  int64_t lastSpinUnixTimeStamp = 0;  // 0 or less: never
  bool vipSlot = false;
  DESCRIBE(SlotAvailabilityInfo, (), name, level, isAvailable, position, displayName,
           (lastSpinUnixTimeStamp, lastSpinAt))

  const SlotInfo* Info() const { return SlotGameSlotsInfo::Current().GetInfo(name); }  // none when unknown
  std::optional<framework::DateTime> LastSpin() const;                                 // where the player is
};

}  // namespace app
