#pragma once

#include <iterator>
#include <map>
#include <memory>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "../records/Json.h"

namespace backend {

using Random = std::mt19937_64;

int Draw(Random& random, size_t count);
template <class List>
const auto& DrawFrom(Random& random, const List& list) {
  return list[size_t(Draw(random, std::size(list)))];
}

// How all reels of a slot stopped once, and what that wins. Rewards count in bets per line.
struct Stop {
  struct Line {
    int id = 0;
    int matches = 0;
    int64_t reward = 0;
    bool leftToRight = true;  // else the matches are counted from the last reel
  };

  std::vector<int> offsets;                 // the strip position in the top row, by reel
  std::vector<std::vector<int>> icons;      // by reel, from the top row down
  std::vector<std::vector<int>> left = {};  // the same once the theme has changed some, until the next spin
  std::vector<Line> lines = {};
  int64_t reward = 0;
  int freeSpins = 0;
  bool respin = false;
  bool isStanding = false;  // no reel has turned for it
  bool bonusGame = false;
  int64_t jackpot = 0;  // coins of one that it has won, besides its reward
  Json extra = {};      // what the theme tells its client
};

// What keeps the player in suspense: these reels stop later, because one more of these icons there would
// start free spins or the bonus game.
struct Thrill {
  std::vector<int> reels;
  std::set<int> icons;
};

class Feature;

// The rules of one slot machine, read from its file in content/slots.
class Slot {
 public:
  explicit Slot(const Json& rules);

  // The stop that was asked for, and any respins that follow from it.
  using Spin = std::vector<Stop>;
  Spin Play(Random& random, bool free) const;

  // All reels turn once.
  Stop SpinOnce(Random& random, bool free) const;
  Stop StopAt(std::vector<int> offsets, bool free) const;
  // Finds anew what the stop's icons win.
  void Evaluate(Stop& stop) const;
  Thrill FindThrill(const Stop& stop, bool free) const;
  std::vector<int> BetsAt(int level) const;

  std::string name;
  std::string displayName;
  std::string theme;  // begins the names of what the theme itself reads
  int level = 1;      // from which it opens
  int position = 0;
  bool vip = false;

  int rows = 3;
  std::vector<std::vector<int>> strips;
  std::vector<std::vector<int>> freeStrips;
  std::vector<std::vector<int>> lines;  // a row for each reel
  std::map<int, std::vector<int>> payTable;
  std::map<int, int> betLevels;  // the level that unlocks each bet
  int wild = -1;                 // special icons; none if negative
  std::vector<int> alsoWild;     // icons that stand for others without a win of their own
  int scatter = -1;
  int bonus = -1;
  std::vector<int> freeSpins;  // by the number of scatters
  // A reel full of one icon is held while the others spin once more; none if negative.
  int heldReel = -1;

  int bonusIcons = 0;  // that start the bonus game; none if 0
  // In the plain one the player picks so many rows, each of which gives one of its prizes in total bets.
  int picks = 0;
  std::vector<std::vector<int>> prizes;

  std::vector<std::shared_ptr<const Feature>> features;  // in the order in which they work

  const std::vector<std::vector<int>>& Strips(bool free) const { return free ? freeStrips : strips; }

 private:
  Stop::Line EvaluateLine(int id, const Stop& stop) const;
};

}  // namespace backend
