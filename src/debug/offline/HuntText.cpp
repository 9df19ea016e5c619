/*
 * Turns a level of the hunt into plain text for reading in a log or on screen. It writes two maps
 * one above the other, the first rebuilt from the tasks and the second as the level holds it, and
 * then the tasks, the games and the reward.
 */
#include "HuntText.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "ui/texts/Number.h"

namespace debug {

using namespace events::treasure_hunt;
using Map = std::vector<std::vector<int>>;

// Marks each task's cells with its id; cells that no task covers keep EMPTY_ID. If two tasks claim
// a cell, the later one is seen.
static Map ServerMapOf(const TreasureHuntEventLevel& level) {
  // Needs a map with at least one row, whose width is taken for all rows.
  Map map(level.map.size(), std::vector<int>(level.map.front().size(), EMPTY_ID));
  for (const TreasureHuntTaskProgress& task : level.tasks)
    for (const Cell cell : task.cells) {
      const Cell place = task.PlaceOf(cell);
      // Rows come first: a place with x 3 and y 1 is the fourth number of the second row.
      map[size_t(place.y)][size_t(place.x)] = task.id;
    }
  return map;
}

static std::string Write(const Map& map) {
  std::string text;
  for (const auto& row : map) text += fmt::format("\n    {}", fmt::join(row, ","));
  return text;
}

// Cells (1,2) and (3,4) become "[1,2] [3,4]", with x first, unlike the map's indices. An empty
// list gives an empty text.
static std::string Write(const std::vector<Cell>& cells) {
  std::string text;
  for (const Cell cell : cells) text += fmt::format("{}[{},{}]", text.empty() ? "" : " ", cell.x, cell.y);
  return text;
}

std::string WriteHuntLevel(const TreasureHuntEventLevel& level,
                           const std::vector<TreasureHuntMinigamesProgress>& games) {
  std::string text = std::string(26, '=') + fmt::format("\nLevel: {}", level.levelNumber);
  text += "\nServerMap: " + Write(ServerMapOf(level)) + "\nMap: " + Write(level.map) + "\nOpenItems: ";
  for (const TreasureHuntTaskProgress& task : level.tasks)
    text += fmt::format("\n    id: {} open: {} rotation {} topLeft {}", task.id, Write(task.open),
                        task.rotation, Write({task.start}));
  text += "\nTasks: ";
  for (const TreasureHuntTaskProgress& task : level.tasks)
    text += fmt::format("\n    id: {} finished: {}", task.id, task.finished);
  text += "\nMiniGames";
  for (const TreasureHuntMinigamesProgress& game : games)
    text += fmt::format("\n    {} {}/{}", game.id, game.count, game.target);
  text += "\nReward: " + ui::Number(level.levelReward.coins);
  return text + fmt::format("\nlevel finished: {}", level.levelFinished);
}

}  // namespace debug
