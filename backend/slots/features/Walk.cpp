#include <algorithm>
#include <array>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game on a board of 5 by 5 cells with walls and gems. The walk over it comes whole with the spin;
// its last step runs into a wall or over the edge.
//
//   "key": "gnomes.bonusGame"
//   "gems": [2, 3, 5, 50]   what each kind of gem is worth in total bets, the commonest first
//   "rate": 1               what each step brings
//   "steps": [4, 9]         the shortest and the longest walk
class Walk : public BonusGame {
 public:
  explicit Walk(const Json& settings)
      : BonusGame(settings),
        _gems(settings["gems"].Integers()),
        _rate(settings["rate"].Integer()),
        _steps(settings["steps"].Integers()) {
    if (_gems.empty() || _steps.size() != 2 || _steps[0] < 1 || _steps[1] < _steps[0] || _steps[1] > 12)
      throw std::invalid_argument("Leads nowhere: " + settings.Write());
  }

 protected:
  Json Play(Turn& turn) const override {
    Random& random = turn.call.game.random;
    const size_t steps = size_t(_steps[0] + Draw(random, size_t(_steps[1] - _steps[0] + 1)));
    std::vector<Cell> path;
    while (path.size() <= steps) path = TryToWalk(random, steps);
    return Describe(random, path, turn.TotalBet());
  }

 private:
  static constexpr int size = 5;
  static bool IsOnBoard(const Cell& cell) {
    return cell.reel >= 0 && cell.reel < size && cell.row >= 0 && cell.row < size;
  }

  // Never meets itself; a walk that has nowhere to go stays too short.
  static std::vector<Cell> TryToWalk(Random& random, size_t steps) {
    std::vector<Cell> path{{size / 2, size - 1}};
    while (path.size() <= steps) {
      const Cell now = path.back();
      std::vector<Cell> ways;
      for (const Cell way : {Cell{now.reel + 1, now.row}, Cell{now.reel - 1, now.row},
                             Cell{now.reel, now.row + 1}, Cell{now.reel, now.row - 1}})
        if (!std::ranges::count(path, way) && (IsOnBoard(way) || path.size() == steps)) ways.push_back(way);
      if (ways.empty()) break;
      path.push_back(DrawFrom(random, ways));
    }
    return path;
  }

  Json Describe(Random& random, const std::vector<Cell>& path, int64_t bet) const {
    std::array<std::array<std::string, size>, size> board;
    for (auto& column : board)
      for (auto& cell : column) cell = Draw(random, 4) == 0 ? "wall" : "s" + std::to_string(DrawGem(random));
    std::vector<int> values;
    for (size_t i = 0; i < path.size(); ++i) {
      const bool isEnd = i + 1 == path.size(), hasGem = i > 0 && !isEnd && Draw(random, 2) == 0;
      const int gem = DrawGem(random);
      if (i > 0) values.push_back(hasGem ? _gems[size_t(gem - 1)] : 0);
      if (IsOnBoard(path[i]))
        board[size_t(path[i].reel)][size_t(path[i].row)] = isEnd    ? "wall"
                                                           : hasGem ? "s" + std::to_string(gem)
                                                                    : "pass";
    }
    int64_t sum = _rate * int64_t(values.size());
    for (const int value : values) sum += value;
    Json::Array map;
    for (const auto& column : board) map.push_back(Json::Array(column.begin(), column.end()));
    return Json::Object{{"steps", WriteCells(path)},
                        {"couldBe", values},
                        {"reward", sum * bet},
                        {"extra", Json::Object{{"map", map}, {"rate", _rate}}}};
  }

  // Counted from 1. Each further kind is rarer.
  int DrawGem(Random& random) const {
    return 1 + std::min(Draw(random, _gems.size()), Draw(random, _gems.size()));
  }

  const std::vector<int> _gems;
  const int64_t _rate;
  const std::vector<int> _steps;
};

}  // namespace

static const Feature::Registration<Walk> registration("walk");

}  // namespace backend
