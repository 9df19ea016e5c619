/*
 * Works out levels, rewards and boosters from a player's JSON record, and changes its values. The
 * record holds experience and no level: ExperienceAt is the one curve, which Level() climbs and
 * Set() uses to turn a level into points. Changes stay in this record until somebody saves the
 * player.
 */
#include "Player.h"

#include <algorithm>
#include <limits>
#include <stdexcept>
#include <utility>

namespace backend {

Moment SecondsUntil(Json& moment, Moment now, Moment longest) {
  // With now 1000 and longest 3600, a moment of 9000 is moved to 4600 and 3600 are left. The
  // caller's value itself changes; one that has passed gives 0.
  if (moment.Integer() > now + longest) moment = now + longest;
  return std::max<Moment>(moment.Integer() - now, 0);
}

// The first levels come within minutes even at the lowest bet, the later ones ever more slowly.
int64_t ExperienceAt(int level) {
  if (level <= 1) return 0;
  // Level 2 needs 100, level 3 needs 400 + 8 = 408. At level 10'000 the sum is about 8e16, which
  // still fits.
  const int64_t steps = level - 1, later = steps - 1;
  return 100 * steps * steps + 8 * later * later * later * later;
}

int64_t RewardOf(int level) { return 500 * int64_t(level); }
// It takes ever more bets to reach one.
int64_t RewardOfNewLevel(int level) { return std::max<int64_t>(500, 25 * int64_t(level)) * level; }
int64_t HourlyCoinsAt(int level, int64_t stars) {
  // Only full sixes of stars count: level 3 with 14 stars gives 500 + 200 + 20 * 12 = 940.
  return 500 + 100 * (level - 1) + hourlyCoinsOfStar * (stars - stars % starsForHourlyBonus);
}

void Player::Add(std::string_view key, int64_t amount) {
  Json& number = record[key];
  int64_t sum = 0;
  // Tested while adding, since a signed sum that overflows is undefined.
  const bool isTooLarge = __builtin_add_overflow(number.Integer(), amount, &sum);
  number = isTooLarge ? std::numeric_limits<int64_t>::max() : sum;
}

// Ends the search in Level() for any experience, and bounds what Set() takes.
constexpr int maxLevel = 10'000;

int Player::Level() const {
  const int64_t experience = record["exp"].Integer();
  int level = 1;
  while (level < maxLevel && ExperienceAt(level + 1) <= experience) ++level;
  return level;
}

// record["boosters"] holds when each ends, as {"x2": 1770000000}.
void Player::Boost(int multiplier, Moment seconds, Moment now) {
  Json& end = record["boosters"]["x" + std::to_string(multiplier)];
  // A running booster is prolonged from its end, an ended one from now: at 1000, 60 seconds more
  // turn 1030 into 1090, but 900 into 1060.
  end = std::max(end.Integer(), now) + seconds;
}

int Player::BoostAt(Moment now) const {
  int strongest = 1;
  for (const auto& [type, end] : record["boosters"].Members())
    if (end.Integer() > now) strongest = std::max(strongest, std::stoi(type.substr(1)));
  // Boosters don't multiply each other: x2 and x3 together give 3. The type without its "x" must
  // be a number.
  return strongest;
}

Json::Array Player::BoostersAt(Moment now) const {
  Json::Array boosters;
  for (const auto& [type, end] : record["boosters"].Members())
    if (end.Integer() > now)
      boosters.push_back(Json::Object{{"type", type}, {"remaining", end.Integer() - now}});
  return boosters;
}

static void RequireSameKind(const Json& old, const Json& value) {
  if (!old.IsNull() && !old.IsSameKind(value))
    throw std::invalid_argument("Is no value for it: " + value.Write() + " instead of " + old.Write());
}

void Player::Set(std::string_view path, std::string_view text) {
  if (path.empty()) throw std::invalid_argument("Names no value");
  Json value;
  try {
    value = Json::Parse(text);
  } catch (const std::invalid_argument&) {
    // What is no JSON is taken as plain text, so words need no quotes.
    value = text;
  }
  if (path == "level") {
    if (value.Integer() < 1 || value.Integer() > maxLevel) throw std::invalid_argument("No level");
    value = ExperienceAt(int(value.Integer()));
    path = "exp";
  }

  Json* place = &record;
  // Each part before a dot must be an object or not there yet; the last part names the value.
  for (size_t dot; (dot = path.find('.')) != path.npos; path.remove_prefix(dot + 1)) {
    place = &(*place)[path.substr(0, dot)];
    RequireSameKind(*place, Json::Object());
  }
  Json& old = (*place)[path];
  // Checked before the change, so a refused value leaves the old one in place.
  RequireSameKind(old, value);
  old = std::move(value);
}

}  // namespace backend
