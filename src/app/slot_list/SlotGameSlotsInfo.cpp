/*
 * Looks up slot machines in the catalogue from the settings. Lookups return pointers into the rows
 * of slotsInfo, or null, so they hold only as long as those rows stay unchanged.
 */
#include "SlotGameSlotsInfo.h"

#include <algorithm>
#include <ranges>

#include "engine/World.h"
#include "engine/content/Settings.h"

namespace app {

REGISTER_SETTINGS(SlotGameSlotsInfo)

std::string SlotInfo::SlotName() const {
  constexpr std::string_view noBreakSpace = "\u00a0";
  std::string name;
  // "Gold of|the Pirates" may break only before "the": its plain spaces become no-break ones and
  // "|" becomes a plain space.
  for (const char letter : _slotName)
    if (letter == ' ')
      name += noBreakSpace;
    else
      name += letter == '|' ? ' ' : letter;
  return name;
}

// Stands in for missing settings, so callers of Current need no null check.
static const engine::PerWorld<SlotGameSlotsInfo> none;

const SlotGameSlotsInfo& SlotGameSlotsInfo::Current() {
  const auto settings = engine::World::Current().assets.Find<SlotGameSlotsInfo>("SlotGameSlotsInfo");
  return settings ? *settings : *none;
}

template <class Slots, class Field>
static const SlotInfo* Find(const Slots& slots, std::string_view value, Field field) {
  const auto found = std::ranges::find(slots, value, field);
  return found == slots.end() ? nullptr : &*found;
}
const SlotInfo* SlotGameSlotsInfo::GetInfo(std::string_view slotId) const {
  // Searched from the end, so the later of two rows wins; the search by scene takes the earlier.
  return Find(slotsInfo | std::views::reverse, slotId, &SlotInfo::slotId);
}
const SlotInfo* SlotGameSlotsInfo::GetInfoByScene(std::string_view sceneName) const {
  return Find(slotsInfo, sceneName, &SlotInfo::sceneName);
}

std::vector<std::string> SlotGameSlotsInfo::GetKnownSlots() const {
  std::vector<std::string> ids;
  for (const SlotInfo& slot : slotsInfo) ids.push_back(slot.slotId);
  return ids;
}

}  // namespace app
