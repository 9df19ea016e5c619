#pragma once

#include <vector>

#include "../slots/Slot.h"

namespace backend {

// A level of the treasure hunt: a meadow of closed cells. Under some of them lie lost things of the fair,
// each as long as one to three cells. A thing is found when all its cells are open, and the level is over
// when all its things are.
//
// The client digs by the same rules and doesn't wait for the answer, so the two must never differ.
class Meadow {
 public:
  struct Cell {
    int x = 0, y = 0;
    bool operator==(const Cell&) const = default;
  };
  enum Content { Closed = -1, Nothing = 0, Coins = 200, RevealAll = 300 };  // else a thing or a game's icon
  static constexpr int wheel = 100, picks = 101, stairs = 102;              // the games
  static constexpr int side = 5;

  // Levels count from 1. Their coins grow with the scale (Player.h).
  Meadow(int number, int64_t scale, Random& random);
  explicit Meadow(const Json& level);
  Json::Object Write() const;

  struct Found {
    int content = Nothing;
    int64_t coins = 0;  // for the things that are whole by that
  };
  Found Dig(Cell cell);
  std::vector<Cell> ClosedCells() const;
  bool IsOver() const;
  // The upper left cell of the first thing that was found; none while there is none.
  const Cell* FirstFound() const;

  static Json WriteCells(const std::vector<Cell>& cells);
  static int64_t MostCoinsOf(int number, int64_t scale);  // for the things of this level

  int number = 1;
  int64_t startCoins = 0, coins = 0;  // for the whole level, without and with those that were found
  int64_t coinsInTime = 0;            // which it brings besides
  std::vector<Cell> fromChest;        // the cells that it has opened last

 private:
  struct Thing {
    int id = 0, length = 1;
    int rotation = 0;  // by quarters
    Cell start;        // the upper left one of its cells
    int64_t reward = 0;
    std::vector<int> open = {};  // counted along the thing, in the order in which they were found

    Cell CellAt(int index) const;
    bool IsWhole() const { return int(open.size()) == length; }
  };
  // What the next empty cells hold, wherever they are.
  struct Miss {
    int id = Nothing;
    int percent = 0;  // of the first coins
  };
  struct Bonus {
    Cell cell;
    int percent = 0;
  };

  int& At(Cell cell) { return _map.at(size_t(cell.y)).at(size_t(cell.x)); }
  void Hide(int id, int64_t scale, Random& random);
  int64_t Open(Thing& thing, int index);
  int TakeMiss(Cell cell);

  std::vector<std::vector<int>> _map;  // what can be seen, by rows
  std::vector<Thing> _things;
  std::vector<Miss> _misses;
  std::vector<Bonus> _bonuses;
  std::vector<Cell> _revealed;  // by the last cell
};

}  // namespace backend
