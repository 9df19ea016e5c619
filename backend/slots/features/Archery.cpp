#include <set>
#include <stdexcept>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// In free spins bows that land are wild, and each shoots an arrow along its row of a range beside the reels.
// With every free spin all arrows fly on by a column, and the target moves by a row or stays. Who leaves the
// last column in the target's row wins one of its sectors, in free spins.
//
//   "icon": 13, "becomes": 9
//   "columns": 4
//   "sectors": [2, 3, 5]
//
// The client reads "robin.arches", "robin.arrows", "robin.targetPosition", "robin.targetDirection",
// "robin.targetSectors" and "robin.freeSpinsEarned".
class Archery : public Feature {
 public:
  explicit Archery(const Json& settings)
      : _icon(int(settings["icon"].Integer(-1))),
        _becomes(int(settings["becomes"].Integer(-1))),
        _columns(int(settings["columns"].Integer(1))),
        _sectors(settings["sectors"].Integers()) {
    if (_sectors.empty()) throw std::invalid_argument("Nothing to hit: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    Random& random = turn.call.game.random;
    Range range = ReadRange(turn);
    if (!round.free) {
      if (round.FreeSpins() == 0) return;
      range = {.arrows = {}, .target = 1, .direction = 0};
    } else {
      const auto bows = FindIcon(stop, _icon);
      if (!bows.empty()) Gild(turn.slot, stop, bows);
      if (FlyOn(range)) {
        const int won = DrawFrom(random, _sectors);
        stop.freeSpins += won;
        stop.extra["robin.freeSpinsEarned"] = won;
        stop.extra["robin.targetSectors"] = _sectors;
      }
      for (const Cell& bow : bows) range.arrows.insert({0, bow.row});
    }
    range.direction = Draw(random, 3) - 1;
    if (range.target + range.direction < 0 || range.target + range.direction >= turn.slot.rows)
      range.direction = 0;
    turn.state["range"] = Write(range);
    for (const auto& [key, value] : Write(range).Members()) stop.extra[key] = value;
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    if (!turn.HasFreeSpins()) return;
    for (const auto& [key, value] : std::as_const(turn.state)["range"].Members())
      savedState["extra"][key] = value;
  }

 private:
  struct Range {
    std::set<Cell> arrows;  // by column and row
    int target, direction;
  };
  static Range ReadRange(const Turn& turn) {
    const Json& range = std::as_const(turn.state)["range"];
    const auto arrows = ReadCells(range["robin.arrows"]);
    return {{arrows.begin(), arrows.end()},
            int(range["robin.targetPosition"].Integer()),
            int(range["robin.targetDirection"].Integer())};
  }
  static Json Write(const Range& range) {
    return Json::Object{{"robin.arrows", WriteCells({range.arrows.begin(), range.arrows.end()})},
                        {"robin.targetPosition", range.target},
                        {"robin.targetDirection", range.direction}};
  }

  void Gild(const Slot& slot, Stop& stop, const std::vector<Cell>& bows) const {
    Stop gilded = stop;
    SetIcons(gilded, bows, _becomes);
    WinAs(slot, stop, std::move(gilded));
    stop.extra["robin.arches"] = WriteCells(bows);
  }

  // Whether one has hit.
  bool FlyOn(Range& range) const {
    range.target += range.direction;
    bool hasHit = false;
    for (const auto& [column, row] : std::exchange(range.arrows, {}))
      if (column + 1 < _columns)
        range.arrows.insert({column + 1, row});
      else
        hasHit |= row == range.target;
    return hasHit;
  }

  const int _icon, _becomes, _columns;
  const std::vector<int> _sectors;
};

}  // namespace

static const Feature::Registration<Archery> registration("archery");

}  // namespace backend
