#pragma once

#include <string_view>
#include <vector>

#include "app/slot_list/GetAvailableSlotsExCommand.h"

namespace app {

// The slot machines of the player's lobby, for the whole game.
class UserSlots {
 public:
  explicit UserSlots(const AvailableSlotsData& data) { UpdateAvailableSlots(data); }
  void UpdateAvailableSlots(const AvailableSlotsData& data) { _availableSlots = data.slots; }

  const std::vector<SlotAvailabilityInfo>& GetAvailableSlots() const { return _availableSlots; }
  const SlotAvailabilityInfo* GetSlotInfo(std::string_view slotId) const;  // none when unknown
  void SetSlotAvaible(std::string_view slotId);
  int GetSlotPosition(std::string_view slotId, int defaultValue) const;
  std::string GetSlotName(std::string_view slotId) const;  // as the player reads it
  // The next slot that opens to a player of this level; none after the last slot.
  const SlotAvailabilityInfo* GetFirstUpperLevelSlot(int level) const;

 private:
  std::vector<SlotAvailabilityInfo> _availableSlots;
};

}  // namespace app
