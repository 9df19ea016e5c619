/*
 * Reads the state of a hunt, checks its shape, and works out what one step of the player makes of
 * it. Bad data throws ArgumentError while it is read, so that later code can index the map without
 * asking again. AfterStep works on a copy: it opens a cell of the level, which yields a figure or
 * the next miss in the queue, and then adjusts items, games, fast fortune and reward. Figures keep
 * their cells as places in the unturned mask, and PlaceOf leads from there to the map.
 */
#include "TreasureHuntEventConfig.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/connection/RequireMembers.h"

namespace events::treasure_hunt {

using framework::JsonArray;
using framework::JsonObject;

static Cell ReadCell(const JsonArray& pair) {
  // A missing array counts as one of length 0 and so fails the same check.
  const auto numbers = pair ? pair.Count() : 0;
  if (numbers != 2) throw framework::ArgumentError("A cell has a column and a row", "cell");
  return {pair.GetInt(0), pair.GetInt(1)};
}

static std::vector<Cell> ReadCells(const JsonObject& reply, std::string_view key) {
  const JsonArray pairs = reply.GetArray(key, {});
  std::vector<Cell> cells;
  for (int i = 0; i < pairs.Count(); ++i) cells.push_back(ReadCell(pairs.GetArray(i)));
  return cells;
}

// --- Figures

void TreasureHuntTaskProgress::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"start", "mask"});
  // PlaceOf uses the rotation as an index into four entries, so anything else must stop here.
  if (rotation < 0 || rotation > 3)
    throw framework::ArgumentError("Wrong rotation: " + std::to_string(rotation), "rotation");
  start = ReadCell(reply.GetArray("start"));
  open = ReadCells(reply, "open");
  const JsonArray mask = reply.GetArray("mask");
  rows = mask.Count();
  for (int y = 0; y < rows; ++y) {
    const std::vector<int> row = mask.GetIntArray(y);
    // The first row sets the width that the others must match.
    if (y > 0 && int(row.size()) != columns) throw framework::ArgumentError("A mask is a rectangle", "mask");
    columns = int(row.size());
    for (int x = 0; x < columns; ++x)
      if (row[size_t(x)] == 1) cells.push_back({x, y});
  }
}

// Turns a mask cell by quarter turns and moves it to the map. With 2 rows, 3 columns, rotation 1
// and start {4, 5}, cell {2, 0} turns to {1, 2} and lies at {5, 7}. The start is thus the lowest
// column and row of the turned figure.
Cell TreasureHuntTaskProgress::PlaceOf(Cell cell) const {
  const auto [x, y] = cell;
  const Cell turned[] = {{x, y}, {rows - 1 - y, x}, {columns - 1 - x, rows - 1 - y}, {y, columns - 1 - x}};
  return {start.x + turned[rotation].x, start.y + turned[rotation].y};
}

// Goes the way back by turning every cell and comparing, which needs no second set of formulas. A
// hole in the mask gives none, like a place outside the figure.
std::optional<Cell> TreasureHuntTaskProgress::FindCellAt(Cell place) const {
  const auto found = std::ranges::find(cells, place, [this](Cell cell) { return PlaceOf(cell); });
  return found == cells.end() ? std::nullopt : std::optional(*found);
}

// Expects a mask cell, as FindCellAt returns it, not a place on the map.
bool TreasureHuntTaskProgress::IsOpen(Cell cell) const { return std::ranges::count(open, cell) > 0; }

// --- The level

void TreasureHuntEventBonusInfo::OnRead(const JsonObject& reply) { pos = ReadCell(reply.GetArray("pos")); }
void TreasureHuntLevelReward::OnRead(const JsonObject& reply) { app::RequireMembers(reply, {"booster"}); }
void TreasureHuntChest::OnRead(const JsonObject& reply) { app::RequireMembers(reply, {"price"}); }

void TreasureHuntEventLevel::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"tasks", "map", "levelReward", "misses"});
  openedCells = ReadCells(reply, "openedCells");
  randomCells = ReadCells(reply, "randomCells");
  // The test for an empty map must come first, since the other reads row 0.
  if (map.empty() ||
      std::ranges::any_of(map, [this](const auto& row) { return row.size() != map[0].size(); }))
    throw framework::ArgumentError("The map is no rectangle", "map");
  for (const TreasureHuntTaskProgress& task : tasks)
    for (const Cell cell : task.cells)
      if (!Has(task.PlaceOf(cell)))
        throw framework::ArgumentError(fmt::format("Figure {} lies beside the map", task.id), "start");
}

bool TreasureHuntEventLevel::Has(Cell cell) const {
  // Row 0 speaks for all rows because the map is a rectangle. On an empty map the test of y fails
  // before row 0 is touched.
  return cell.x >= 0 && cell.y >= 0 && cell.y < int(map.size()) && cell.x < int(map[0].size());
}

double TreasureHuntEventLevel::BonusAt(Cell cell) const {
  const auto found = std::ranges::find(bonus, cell, &TreasureHuntEventBonusInfo::pos);
  return found == bonus.end() ? 0 : found->value;
}

static void Find(TreasureHuntTaskProgress& task, Cell cell) {
  if (!task.IsOpen(cell)) task.open.push_back(cell);
  // Every open cell is counted anew, so repeated finds do no harm.
  task.finished = std::ranges::all_of(task.cells, [&](Cell each) { return task.IsOpen(each); });
}

int TreasureHuntEventLevel::Open(Cell cell) {
  if (!Has(cell))
    throw framework::ArgumentError(fmt::format("[TreasureHuntEventLevel]OpenTile: coords {},{} size: {},{}",
                                               cell.x, cell.y, map[0].size(), map.size()),
                                   "cell");
  // Afterwards the list holds only what this step has revealed besides the chosen cell.
  openedCells.clear();
  // A reference into the map: whatever is assigned to it below is stored there too.
  int& content = map[size_t(cell.y)][size_t(cell.x)];
  content = EMPTY_ID;
  for (TreasureHuntTaskProgress& task : tasks)
    if (const auto part = task.FindCellAt(cell)) {
      content = task.id;
      Find(task, *part);
    }
  // Only a cell without a figure uses up a miss.
  if (content == EMPTY_ID) content = TakeMiss(cell);
  if (content == COLLECT_ALL_ID) RevealAll();
  levelFinished = std::ranges::all_of(tasks, &TreasureHuntTaskProgress::finished);
  return content;
}

int TreasureHuntEventLevel::TakeMiss(Cell cell) {
  // With two misses in the queue, the third empty cell and those after it yield EMPTY_ID.
  if (misses.empty()) return EMPTY_ID;
  // Copied, because the erase moves the others up and would change what a reference shows.
  const MissesInfo miss = misses.front();
  misses.erase(misses.begin());
  if (miss.id == BONUS_ID) {
    bonus.push_back({cell, miss.data});
    levelReward.coins += levelReward.CoinsOf(miss.data);
  }
  return miss.id;
}

void TreasureHuntEventLevel::RevealAll() {
  for (TreasureHuntTaskProgress& task : tasks)
    for (const Cell cell : task.cells) {
      Find(task, cell);
      const Cell place = task.PlaceOf(cell);
      // Cells opened earlier keep their content and aren't reported again.
      if (At(place) != CLOSED_ID) continue;
      map[size_t(place.y)][size_t(place.x)] = task.id;
      openedCells.push_back(place);
    }
}

// --- The whole state

void TreasureHuntFastFortuneData::Start() {
  // Only the first call counts, so a second finished figure doesn't touch the time again.
  if (std::exchange(isRunning, true)) return;
  endIn = endIn.Seconds();
}

void TreasureHuntEventConfig::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"minigames", "exp"});
  if (exp.needExp < 1) throw framework::ArgumentError("The bar needs a goal", "need");
}

TreasureHuntEventConfig TreasureHuntEventConfig::AfterStep(Cell cell) const {
  TreasureHuntEventConfig next = *this;
  if (!next.level) return next;
  const int content = next.level->Open(cell);
  // The step costs one item, but never leads below zero: 3 become 2, and 0 stays 0.
  next.exp.items = std::max<int64_t>(next.exp.items - 1, 0);
  for (TreasureHuntMinigamesProgress& game : next.minigames)
    if (game.id == content) ++game.count;
  if (!next.level->levelFinished) {
    // The first finished figure starts the clock, unless the same step finishes the level.
    if (std::ranges::any_of(next.level->tasks, &TreasureHuntTaskProgress::finished)) next.fastFortune.Start();
  } else if (fastFortune.CanBeWon()) {
    next.level->levelReward.fastFortune = fastFortune.coins;
  }
  return next;
}

}  // namespace events::treasure_hunt
