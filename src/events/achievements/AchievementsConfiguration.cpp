/*
 * Builds the player's achievements from the server's JSON and answers questions about them. The
 * constructor reads the hourly bonus and the plain numbers, then passes each achievement through
 * Add, which keeps those of one slot adjacent; GetSlotsWithAchievements depends on that order.
 * After construction nothing changes the list, so the queries just scan it.
 */
#include "AchievementsConfiguration.h"

#include <algorithm>
#include <ranges>

#include "app/connection/RequireMembers.h"
#include "app/slot_list/SlotGameSlotsInfo.h"

namespace events::achievements {

using namespace app;
using framework::JsonObject;

// Empty parts are dropped: "a||b" gives two lines, and an empty text gives none.
static std::vector<std::string> ReadLines(std::string_view text) {
  std::vector<std::string> lines;
  for (const auto line : std::views::split(text, '|'))
    if (!line.empty()) lines.emplace_back(line.begin(), line.end());
  return lines;
}

void AchievementData::OnRead(const JsonObject& reply) {
  RequireMembers(reply, {"slot", "description"});
  // The description comes as one text but is kept as lines, so DESCRIBE leaves it out and it is
  // filled here.
  description = ReadLines(reply.GetString("description"));
}

// 50 of 200 gives 0.25, and 300 of 200 is cut to 1. A goal of zero gives 0 instead of a division
// by zero.
double AchievementData::Part() const {
  return objectiveCount > 0 ? std::clamp(double(progress) / double(objectiveCount), 0., 1.) : 0;
}

std::string AchievementData::SlotName() const {
  const app::SlotInfo* info = app::SlotGameSlotsInfo::Current().GetInfo(slot);
  return info ? info->SlotName() : "";
}

AchievementsHourlyBonusConfiguration::AchievementsHourlyBonusConfiguration(const JsonObject& data) {
  RequireMembers(data, {"hourlyBonus"});
  const JsonObject bonus = data.GetObject("hourlyBonus");
  RequireMembers(bonus, {"stars"});
  level = bonus.GetInt("level");
  currentHourlyBonus = bonus.GetInt64("current");
  nextHourlyBonus = bonus.GetInt64("next");
  starsProgress = bonus.GetObject("stars").GetInt("current");
  starsGoal = bonus.GetObject("stars").GetInt("require");
}

AchievementsConfigurationResult::AchievementsConfigurationResult(const JsonObject& data)
    : hourlyBonus(data),
      levelDisplay(data.GetInt("levelDisplayAchievements")),
      _unclaimed(data.GetInt("unclaimed")) {
  for (const JsonObject& achievement : data.GetArray("achievements", {}).AsObjects())
    Add(achievement.ToObject<AchievementData>());
}

// Holds the id by reference, so the string must outlive the predicate.
static auto IsIn(const std::string& slotId) {
  return [&slotId](const AchievementData& achievement) { return achievement.slot == slotId; };
}

static int CountStars(const std::vector<AchievementData>& achievements) {
  int stars = 0;
  for (const AchievementData& achievement : achievements) stars += achievement.Stars();
  return stars;
}

// Searches from the back for the last achievement of the same slot; base() of that reverse
// iterator is the place right after it. With A1 B1 in the list, A2 goes in before B1, giving A1 A2
// B1. A slot not met yet goes to the end, which keeps slots in the order of their first mention.
void AchievementsConfigurationResult::Add(AchievementData achievement) {
  const auto last = std::find_if(_achievements.rbegin(), _achievements.rend(), IsIn(achievement.slot));
  const auto place = last == _achievements.rend() ? _achievements.end() : last.base();
  _achievements.insert(place, std::move(achievement));
}

std::vector<std::string> AchievementsConfigurationResult::GetSlotsWithAchievements() const {
  std::vector<std::string> slots;
  for (const AchievementData& achievement : _achievements)
    if (slots.empty() || slots.back() != achievement.slot) slots.push_back(achievement.slot);
  return slots;
}

std::vector<AchievementData> AchievementsConfigurationResult::GetAchievementsForSlot(
    const std::string& slotId) const {
  if (slotId.empty()) return _achievements;
  std::vector<AchievementData> achievements;
  std::ranges::copy_if(_achievements, std::back_inserter(achievements), IsIn(slotId));
  return achievements;
}

std::optional<AchievementData> AchievementsConfigurationResult::GetAchievementById(int id) const {
  const auto found = std::ranges::find(_achievements, id, &AchievementData::id);
  return found == _achievements.end() ? std::nullopt : std::optional(*found);
}

int AchievementsConfigurationResult::GetAchievementsCountToClaimInSlot(const std::string& slotId) const {
  return int(std::ranges::count_if(_achievements, [&](const AchievementData& achievement) {
    return achievement.slot == slotId && achievement.IsReady();
  }));
}

bool AchievementsConfigurationResult::HasReadyAchievement() const {
  return std::ranges::any_of(_achievements, &AchievementData::IsReady);
}

bool AchievementsConfigurationResult::HasReadyAchievementInSlot(const std::string& slotId) const {
  return GetAchievementsCountToClaimInSlot(slotId) > 0;
}

// One done at level 3 and one open at level 2 give 3 here, but 4 in GetAllAchievementsProgress,
// which also counts the level already passed.
int AchievementsConfigurationResult::GetReadyAchievementsCount() const {
  int stars = 0;
  for (const AchievementData& achievement : _achievements)
    if (achievement.IsDone()) stars += achievement.level;
  return stars;
}

int AchievementsConfigurationResult::GetReadyAchievementsCountForSlot(const std::string& slotId) const {
  // Checked first, since an unknown slot would otherwise give an empty list and pass as 0 stars.
  if (std::ranges::none_of(_achievements, IsIn(slotId)))
    throw framework::ArgumentError("There is no achievement for slot " + slotId);
  return CountStars(GetAchievementsForSlot(slotId));
}

int AchievementsConfigurationResult::GetAllAchievementsProgress() const { return CountStars(_achievements); }

}  // namespace events::achievements
