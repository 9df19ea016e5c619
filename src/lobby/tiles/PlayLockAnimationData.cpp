/*
 * Keeps slot ids as one text in the preferences, joined by "|". Each call reads the text anew, so
 * there is no copy in memory that could differ from it. An id must not contain "|", or it would
 * come back as two.
 */
#include "PlayLockAnimationData.h"

#include <algorithm>
#include <ranges>
#include <vector>

#include "engine/platform/Preferences.h"
#include "framework/texts/StringUtils.h"

namespace lobby {

using engine::Preferences;

static constexpr auto PLAYER_PREFS_KEY = "SlotsToOpen";

static std::vector<std::string> Load() {
  std::vector<std::string> slots;
  const std::string text = Preferences::GetText(PLAYER_PREFS_KEY);
  for (const auto& part : text | std::views::split('|')) slots.emplace_back(part.begin(), part.end());
  return slots;
}

static void Save(const std::vector<std::string>& slots) {
  Preferences::SetText(PLAYER_PREFS_KEY, framework::StringUtils::Join(slots, "|"));
  Preferences::Save();
}

void PlayLockAnimationData::Add(const std::string& slotId) {
  auto slots = Load();
  // An id stands in the list once, however often it is added.
  if (std::ranges::count(slots, slotId)) return;
  slots.push_back(slotId);
  Save(slots);
}

void PlayLockAnimationData::Remove(const std::string& slotId) {
  auto slots = Load();
  // The preferences are written only when something was really taken out.
  if (std::erase(slots, slotId) > 0) Save(slots);
}

bool PlayLockAnimationData::Contains(const std::string& slotId) {
  return !Preferences::GetText(PLAYER_PREFS_KEY).empty() && std::ranges::count(Load(), slotId) > 0;
}

}  // namespace lobby
