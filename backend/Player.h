#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "records/Clock.h"
#include "records/Json.h"

namespace backend {

// The one measure of what players win beside the reels. Such sums are multiplied by this scale, which grows
// with the player's bets, or are told in usual bets: what a spin costs somebody who neither saves nor risks.
constexpr int64_t ScaleAt(int64_t level) { return level < 100 ? level : 100; }
constexpr int64_t UsualBetAt(int64_t level) { return 50 * ScaleAt(level); }

// What the server remembers of a player: one JSON record, in which each feature keeps a member of its own.
//
//   Json& bonus = player.record["hourlyBonus"];
struct Player {
  Json record;

  const std::string& Uid() const { return record["uid"].Text(); }
  bool IsRussian() const { return record["language"] == "Russian"; }  // else all texts are English
  int64_t Money() const { return record["money"].Integer(); }
  void Pay(int64_t coins) { Add("money", coins); }
  // Raises a number of the record, at most to the greatest there is.
  void Add(std::string_view key, int64_t amount);
  int Level() const;
  // When they opened the slot that they play: what is marked there still counts after a new level.
  int LevelAtOpening() const { return int(record["openedAtLevel"].Integer(Level())); }
  int64_t Scale() const { return ScaleAt(Level()); }  // of sums
  // Boosters multiply the experience that spins bring. One more of the same strength adds its time.
  void Boost(int multiplier, Moment seconds, Moment now);
  int BoostAt(Moment now) const;             // by how much the strongest multiplies; 1 when none runs
  Json::Array BoostersAt(Moment now) const;  // as the client shows them
  // Changes any value by its path, as in "hourlyBonus.readyAt"; the level through its experience. An error
  // when it would become one of another kind.
  void Set(std::string_view path, std::string_view value);
};

// The seconds until something comes that is never further away than this. Who set their clock ahead once, and
// then back, doesn't wait for that day: the moment is moved.
Moment SecondsUntil(Json& moment, Moment now, Moment longest);

int64_t ExperienceAt(int level);
int64_t RewardOf(int level);
int64_t RewardOfNewLevel(int level);

constexpr int levelOfCollections = 5;  // opens the album; each level from then on brings a pack of cards
// The coins of the hour grow with the level, as bets do. Achievements are worth stars, and so many of them
// raise these coins, too, by what each star is worth.
constexpr int64_t starsForHourlyBonus = 6, hourlyCoinsOfStar = 20;
int64_t HourlyCoinsAt(int level, int64_t stars);

}  // namespace backend
