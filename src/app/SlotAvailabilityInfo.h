#pragma once

#include <cstdint>
#include <string>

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
};

}  // namespace app
