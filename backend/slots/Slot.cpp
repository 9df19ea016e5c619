/*
 * Reads a slot's rules, refuses those that it couldn't play, and turns random strip offsets into
 * stops with their wins. Play draws the offsets, StopAt lays out the icons they show, and Evaluate
 * derives lines, free spins, bonus game and respin from these icons alone, so it can run again
 * once they have changed. The generator belongs to the caller, and playing leaves the slot itself
 * as it was.
 */
#include "Slot.h"

#include <algorithm>
#include <stdexcept>

#include "Feature.h"

namespace backend {

// Both ends of the distribution are included, so a count of 5 gives 0 to 4. The count must be at
// least 1, or there is no valid range.
int Draw(Random& random, size_t count) {
  return std::uniform_int_distribution<int>(0, int(count) - 1)(random);
}

namespace {

std::vector<std::vector<int>> ReadTable(const Json& table) {
  std::vector<std::vector<int>> rows;
  for (const Json& row : table.Items()) rows.push_back(row.Integers());
  return rows;
}

}  // namespace

Slot::Slot(const Json& rules)
    : name(rules["name"].Text()),
      displayName(rules["displayName"].Text()),
      theme(rules["theme"].Text()),
      level(int(rules["level"].Integer(1))),
      position(int(rules["position"].Integer())),
      vip(rules["vip"].Truth()),
      rows(int(rules["rows"].Integer(3))),
      strips(ReadTable(rules["reels"])),
      freeStrips(ReadTable(rules["freeSpinReels"])),
      lines(ReadTable(rules["lines"])),
      wild(int(rules["wild"].Integer(-1))),
      alsoWild(rules["alsoWild"].Integers()),
      scatter(int(rules["scatter"].Integer(-1))),
      bonus(int(rules["bonus"].Integer(-1))),
      freeSpins(rules["freeSpins"].Integers()),
      heldReel(int(rules["heldReel"].Integer(-1))),
      bonusIcons(int(rules["bonusGame"]["icons"].Integer())),
      picks(int(rules["bonusGame"]["picks"].Integer())),
      prizes(ReadTable(rules["bonusGame"]["prizes"])) {
  // The keys of a JSON object are text, so icons and bets become numbers here; std::stoi throws on
  // a key that doesn't begin with one.
  for (const auto& [icon, multipliers] : rules["payTable"].Members())
    payTable[std::stoi(icon)] = multipliers.Integers();
  for (const auto& [bet, fromLevel] : rules["bets"].Members())
    betLevels[std::stoi(bet)] = int(fromLevel.Integer());
  for (const Json& settings : rules["features"].Items()) features.push_back(Feature::Make(settings));
  // Has to come before the checks below, which demand as many free strips as usual ones. After it
  // Strips() works for both kinds of spin.
  if (freeStrips.empty()) freeStrips = strips;

  const auto require = [&](bool held, const char* what) {
    if (!held) throw std::invalid_argument("Slot \"" + name + "\": " + what);
  };
  // A strip shorter than the window would show one position twice, as StopAt wraps round its end.
  const auto fits = [&](const auto& reels) {
    return reels.size() == strips.size() &&
           std::ranges::all_of(reels, [&](const auto& strip) { return int(strip.size()) >= rows; });
  };
  require(!name.empty() && !strips.empty() && !lines.empty(), "needs a name, reels and lines");
  require(rows > 0 && fits(strips) && fits(freeStrips), "a reel is missing or too short");
  // A slot that opens at level 5 while its bets all begin at 6 is refused, since nobody could play
  // it on arrival.
  require(!BetsAt(level).empty(), "has no bet for the level that opens it");
  require(heldReel < int(strips.size()), "has no such reel to hold");
  require(picks == 0 || !prizes.empty(), "its bonus game needs prizes");
  for (const auto& prizesOfRow : prizes) require(!prizesOfRow.empty(), "its bonus game has an empty row");
  for (const auto& line : lines) {
    require(line.size() == strips.size(), "a line needs a row for each reel");
    // EvaluateLine uses these rows as indices without a check of its own; with three rows just 0,
    // 1 and 2 pass.
    for (const int row : line) require(row >= 0 && row < rows, "a line leaves the reels");
  }
}

// Gives one stop or two. The held reel keeps its offset, so the second stop asks for a respin
// again, but that one isn't followed.
Slot::Spin Slot::Play(Random& random, bool free) const {
  Spin spin{SpinOnce(random, free)};
  if (!spin.front().respin) return spin;

  auto offsets = spin.front().offsets;
  for (int reel = 0; reel < int(offsets.size()); ++reel)
    if (reel != heldReel) offsets[reel] = Draw(random, Strips(free)[reel].size());
  spin.push_back(StopAt(std::move(offsets), free));
  return spin;
}

Stop Slot::SpinOnce(Random& random, bool free) const {
  std::vector<int> offsets;
  for (const auto& strip : Strips(free)) offsets.push_back(Draw(random, strip.size()));
  return StopAt(std::move(offsets), free);
}

// Needs one offset for each reel, none of them negative.
Stop Slot::StopAt(std::vector<int> offsets, bool free) const {
  Stop stop{.offsets = std::move(offsets), .icons = std::vector(strips.size(), std::vector(rows, 0))};
  for (size_t reel = 0; reel < strips.size(); ++reel) {
    // A strip is a ring: with 5 icons, offset 4 and three rows it shows the positions 4, 0 and 1.
    const auto& strip = Strips(free)[reel];
    for (int row = 0; row < rows; ++row)
      stop.icons[reel][row] = strip[(stop.offsets[reel] + row) % strip.size()];
  }
  Evaluate(stop);
  return stop;
}

// Lines and reward start afresh, so that a second call for the same stop doesn't add to the first.
void Slot::Evaluate(Stop& stop) const {
  stop.lines.clear();
  stop.reward = 0;
  for (int id = 0; id < int(lines.size()); ++id) {
    const Stop::Line line = EvaluateLine(id, stop);
    if (line.reward == 0) continue;
    stop.reward += line.reward;
    stop.lines.push_back(line);
  }

  size_t scatters = 0;
  int bonuses = 0;
  for (const auto& reel : stop.icons) {
    scatters += std::ranges::count(reel, scatter);
    bonuses += int(std::ranges::count(reel, bonus));
  }
  // More scatters than the list foresees take its last entry: [0, 0, 0, 8] gives 8 for three
  // scatters and for five. The empty list is sorted out first, because its size less one would
  // wrap round to a huge index.
  stop.freeSpins = freeSpins.empty() ? 0 : freeSpins[std::min(scatters, freeSpins.size() - 1)];
  // Without the first test, a slot with bonusIcons 0 would start a bonus game on every stop.
  stop.bonusGame = bonusIcons > 0 && bonuses >= bonusIcons;
  stop.respin = heldReel >= 0 && std::ranges::count(stop.icons[heldReel], stop.icons[heldReel][0]) == rows;
}

// Counts equal icons from the first reel on, where a wild stands for any that pays.
Stop::Line Slot::EvaluateLine(int id, const Stop& stop) const {
  // The number of matches is the index, so [0, 0, 0, 5] pays 5 for three. An icon that isn't in
  // the table, or more matches than it lists, pays 0.
  const auto rewardFor = [&](int icon, int matches) {
    const auto multipliers = payTable.find(icon);
    return multipliers != payTable.end() && matches < int(multipliers->second.size())
               ? multipliers->second[matches]
               : 0;
  };
  // As long as icon equals wild, no other icon has settled what the line is made of.
  int icon = wild, matches = 0, wilds = 0;
  for (; matches < int(strips.size()); ++matches) {
    int next = stop.icons[matches][lines[id][matches]];
    if (std::ranges::count(alsoWild, next) > 0) next = wild;
    // The last test keeps the line going where the numbers coincide: with neither wild nor scatter
    // in the rules both are -1, and an icon of alsoWild has just become -1 too.
    if ((next == scatter || next == bonus) && next != wild) break;
    if (next == wild) {
      // Grows just while all icons so far were wild: 9 9 1 9 with wild 9 leaves it at 2.
      wilds += matches == wilds;
    } else if (icon == wild) {
      icon = next;
    } else if (next != icon) {
      break;
    }
  }
  // Leading wilds can be read in two ways: 9 9 9 1 2 is four of icon 1 or three wilds. The better
  // reward counts, and a tie goes to the line with the other icon.
  const Stop::Line line{id, matches, rewardFor(icon, matches)};
  const Stop::Line wildLine{id, wilds, rewardFor(wild, wilds)};
  return wildLine.reward > line.reward ? wildLine : line;
}

Thrill Slot::FindThrill(const Stop& stop, bool free) const {
  // The first entry above 0 tells how many scatters are needed: 3 for [0, 0, 0, 8]. An empty list
  // gives 0, which isOneShort takes for nothing to win.
  const int scattersToWin =
      int(std::ranges::find_if(freeSpins, [](int spins) { return spins > 0; }) - freeSpins.begin());
  Thrill thrill;
  int scatters = 0, bonuses = 0;
  for (int reel = 0; reel < int(stop.icons.size()); ++reel) {
    // A goal that a single icon reaches causes no suspense, or it would hold up reels from the
    // very first. A reel whose strip lacks the icon can't complete anything and is left out.
    const auto isOneShort = [&](int count, int needed, int icon) {
      const bool isShort =
          needed > 1 && count == needed - 1 && std::ranges::count(Strips(free)[reel], icon) > 0;
      if (isShort) thrill.icons.insert(icon);
      return isShort;
    };
    // Asked ahead of the condition, since || could skip this call and its icon would be missing
    // from the thrill.
    const bool isForScatter = isOneShort(scatters, scattersToWin, scatter);
    if (isOneShort(bonuses, bonusIcons, bonus) || isForScatter) thrill.reels.push_back(reel);
    // Added after the reel was judged, so that each is weighed by those before it. Once the goal
    // is reached, later reels no longer count as one short.
    scatters += int(std::ranges::count(stop.icons[reel], scatter));
    bonuses += int(std::ranges::count(stop.icons[reel], bonus));
  }
  return thrill;
}

// The bets come in ascending order, as the map is sorted by them.
std::vector<int> Slot::BetsAt(int playerLevel) const {
  std::vector<int> bets;
  for (const auto& [bet, fromLevel] : betLevels)
    if (fromLevel <= playerLevel) bets.push_back(bet);
  return bets;
}

}  // namespace backend
