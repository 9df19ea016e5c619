/*
 * Lays out a level at random, digs in it and writes it to Json and back. Things have fixed places,
 * but whatever else can be found waits in one shuffled queue, _misses, and goes to empty cells in
 * the order in which they are dug. The map holds only what the player sees, except in the first
 * constructor, where it serves to keep things apart. Dig returns the coins of things to its
 * caller, while bonuses are added to the level's own coins.
 */
#include "Meadow.h"

#include <algorithm>
#include <array>

namespace backend {

namespace {

struct Kind {
  int id, length;
  int64_t reward;  // on the first level; later ones are worth as many times as much as their number
};
constexpr Kind kinds[] = {{1, 1, 2}, {3, 2, 6}, {4, 3, 12}};
// Together they cover 3 + 2 + 2 + 1 + 1 = 9 of the 25 cells. The longest go first, while there is
// most room.
constexpr int things[] = {4, 3, 3, 1, 1};  // in each level
constexpr int64_t coinsOfLevel = 30;       // of the first one

// The id must be one of the kinds above, as the result of the search is used without a check.
const Kind& KindOf(int id) { return *std::ranges::find(kinds, id, &Kind::id); }

// The games come one after the other, and later all at once.
std::array<int, 6> IconsOf(int number) {
  using enum Meadow::Content;
  constexpr int wheel = Meadow::wheel, picks = Meadow::picks, stairs = Meadow::stairs;
  if (number == 1) return {wheel, wheel, wheel, Nothing, Nothing, Nothing};
  if (number == 2) return {picks, picks, picks, stairs, stairs, stairs};
  return {wheel, picks, stairs, wheel, picks, stairs};
}

Json WriteCell(Meadow::Cell cell) { return Json::Array{cell.x, cell.y}; }
Meadow::Cell ReadCell(const Json& pair) {
  // A list with fewer than two numbers throws here.
  const std::vector<int> numbers = pair.Integers();
  return {numbers.at(0), numbers.at(1)};
}

}  // namespace

Meadow::Cell Meadow::Thing::CellAt(int index) const {
  // Rotations 0 and 1 count from the start to the right and down, 2 and 3 count the same cells
  // backwards. A thing of length 3 at (1, 4) with rotation 2 has its index 0 at (3, 4) and its
  // index 2 at (1, 4).
  const int along = rotation < 2 ? index : length - 1 - index;
  return rotation % 2 == 0 ? Cell{start.x + along, start.y} : Cell{start.x, start.y + along};
}

Meadow::Meadow(int number, int64_t scale, Random& random)
    : number(number), startCoins(coinsOfLevel * number * scale), coins(startCoins) {
  // Open at first, because Hide takes Nothing as the sign of a free cell. Once all things lie in
  // their places the map is covered again, and only _things knows where they are.
  _map.assign(side, std::vector<int>(side, Nothing));
  for (const int id : things) Hide(id, scale, random);
  _map.assign(side, std::vector<int>(side, Closed));

  for (const int icon : IconsOf(number)) _misses.push_back({icon});
  for (const int percent : {5, 5, 10, 15}) _misses.push_back({Coins, percent});
  if (number > 1 && Draw(random, 3) == 0) _misses.push_back({RevealAll});
  size_t empty = side * side;
  for (const Thing& thing : _things) empty -= size_t(thing.length);
  // Fills up with misses that hold nothing, to one for each of the 16 empty cells. This must
  // precede the shuffle, or the blanks would all come last.
  _misses.resize(empty);
  std::ranges::shuffle(_misses, random);
}

// Anywhere where nothing else lies.
void Meadow::Hide(int id, int64_t scale, Random& random) {
  const Kind& kind = KindOf(id);
  // Draws a new place until one is free. The things leave most of the meadow empty, so there is
  // one to be found.
  for (;;) {
    const int rotation = kind.length > 1 ? Draw(random, 4) : 0;
    // The number of starts from which the thing still fits: 3 for a length of 3, so that it never
    // reaches over the edge.
    const size_t along = size_t(side - kind.length + 1);
    const Cell start{Draw(random, rotation % 2 == 0 ? along : side),
                     Draw(random, rotation % 2 == 0 ? side : along)};
    const Thing thing{id, kind.length, rotation, start, kind.reward * number * scale};
    bool isFree = true;
    for (int i = 0; i < thing.length; ++i) isFree = isFree && At(thing.CellAt(i)) == Nothing;
    if (!isFree) continue;
    for (int i = 0; i < thing.length; ++i) At(thing.CellAt(i)) = id;
    return _things.push_back(thing);
  }
}

Meadow::Meadow(const Json& level)
    : number(int(level["levelNumber"].Integer())),
      startCoins(level["levelReward"]["startCoins"].Integer()),
      coins(level["levelReward"]["coins"].Integer()),
      coinsInTime(level["levelReward"]["fastFortune"].Integer()) {
  for (const Json& row : level["map"].Items()) _map.push_back(row.Integers());
  for (const Json& task : level["tasks"].Items()) {
    Thing& thing = _things.emplace_back();
    // The length comes from the first row of the mask, which Write makes as long as the thing.
    // Whether it is finished isn't read, since IsWhole derives that from the open cells.
    thing = {int(task["id"].Integer()), int(task["mask"].Items().at(0).Items().size()),
             int(task["rotation"].Integer()), ReadCell(task["start"]), task["reward"].Integer()};
    // Write stores each index as the pair (index, 0), so x alone brings it back.
    for (const Json& cell : task["open"].Items()) thing.open.push_back(ReadCell(cell).x);
  }
  // Their order must survive saving, because it decides what the next empty cells hold.
  for (const Json& miss : level["misses"].Items())
    _misses.push_back({int(miss["id"].Integer()), int(miss["data"].Integer())});
  for (const Json& bonus : level["bonus"].Items())
    _bonuses.push_back({ReadCell(bonus["pos"]), int(bonus["value"].Integer())});
  for (const Json& cell : level["openedCells"].Items()) _revealed.push_back(ReadCell(cell));
  for (const Json& cell : level["randomCells"].Items()) fromChest.push_back(ReadCell(cell));
}

Json Meadow::WriteCells(const std::vector<Cell>& cells) {
  Json::Array pairs;
  for (const Cell& cell : cells) pairs.push_back(WriteCell(cell));
  return pairs;
}

Json::Object Meadow::Write() const {
  Json::Array tasks, misses, bonuses;
  for (const Thing& thing : _things) {
    std::vector<Cell> open;
    for (const int index : thing.open) open.push_back({index, 0});
    tasks.push_back(Json::Object{{"id", thing.id},
                                 {"finished", thing.IsWhole()},
                                 {"reward", thing.reward},
                                 {"rotation", thing.rotation},
                                 {"start", WriteCell(thing.start)},
                                 {"open", WriteCells(open)},
                                 {"mask", std::vector(1, std::vector(size_t(thing.length), 1))}});
  }
  for (const Miss& miss : _misses)
    misses.push_back(miss.percent > 0 ? Json::Object{{"id", miss.id}, {"data", miss.percent}}
                                      : Json::Object{{"id", miss.id}});
  for (const Bonus& bonus : _bonuses)
    bonuses.push_back(Json::Object{{"pos", WriteCell(bonus.cell)}, {"value", bonus.percent}});
  return {{"levelNumber", number},
          {"levelFinished", IsOver()},
          {"map", _map},
          {"tasks", tasks},
          {"levelReward", Json::Object{{"startCoins", startCoins},
                                       {"coins", coins},
                                       {"booster", Json::Object{{"duration", 600}, {"xp", 2}}},
                                       {"fastFortune", coinsInTime}}},
          {"bonus", bonuses},
          {"openedCells", WriteCells(_revealed)},
          {"randomCells", WriteCells(fromChest)},
          {"misses", misses}};
}

bool Meadow::IsOver() const { return std::ranges::all_of(_things, &Thing::IsWhole); }
const Meadow::Cell* Meadow::FirstFound() const {
  // Goes by the order in which the things were laid, not by that in which they were found. The
  // pointer leads into this Meadow and must not outlive it.
  const auto first = std::ranges::find_if(_things, &Thing::IsWhole);
  return first == _things.end() ? nullptr : &first->start;
}

std::vector<Meadow::Cell> Meadow::ClosedCells() const {
  std::vector<Cell> cells;
  for (int y = 0; y < int(_map.size()); ++y)
    for (int x = 0; x < int(_map[size_t(y)].size()); ++x)
      if (_map[size_t(y)][size_t(x)] == Closed) cells.push_back({x, y});
  return cells;
}

int64_t Meadow::Open(Thing& thing, int index) {
  // An index counts once, so the reward is returned only by the call that completes the thing, and
  // digging there again brings nothing.
  if (std::ranges::count(thing.open, index) > 0) return 0;
  thing.open.push_back(index);
  return thing.IsWhole() ? thing.reward : 0;
}

Meadow::Found Meadow::Dig(Cell cell) {
  Found found;
  _revealed.clear();
  for (Thing& thing : _things)
    for (int i = 0; i < thing.length; ++i)
      if (thing.CellAt(i) == cell) found = {thing.id, found.coins + Open(thing, i)};
  // Each dig without a thing uses up a miss, so callers should pass closed cells.
  if (found.content == Nothing) found.content = TakeMiss(cell);
  At(cell) = found.content;
  if (found.content != RevealAll) return found;

  // Every thing is now opened whole, which ends the level. Open adds rewards only for those that
  // weren't whole before.
  for (Thing& thing : _things)
    for (int i = 0; i < thing.length; ++i) {
      found.coins += Open(thing, i);
      // Has to be asked before the next line overwrites the cell; cells that were already open
      // aren't listed as revealed.
      if (At(thing.CellAt(i)) == Closed) _revealed.push_back(thing.CellAt(i));
      At(thing.CellAt(i)) = thing.id;
    }
  return found;
}

int Meadow::TakeMiss(Cell cell) {
  if (_misses.empty()) return Nothing;
  const Miss miss = _misses.front();
  _misses.erase(_misses.begin());
  if (miss.id == Coins) {
    _bonuses.push_back({cell, miss.percent});
    // Taken from the first coins and not from the present sum, so the order of bonuses doesn't
    // matter. Of 30 coins, 5, 5, 10 and 15 percent give 1, 1, 3 and 4, as each is rounded down,
    // and the level ends with 39.
    coins += startCoins * miss.percent / 100;
  }
  return miss.id;
}

int64_t Meadow::MostCoinsOf(int number, int64_t scale) {
  // Counts the level's first coins along with its things, but no bonuses: 30 + 12 + 6 + 6 + 2 + 2
  // = 58, so the third level at scale 1 gives 174.
  int64_t sum = coinsOfLevel;
  for (const int id : things) sum += KindOf(id).reward;
  return sum * number * scale;
}

}  // namespace backend
