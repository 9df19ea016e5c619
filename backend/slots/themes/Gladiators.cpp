#include <algorithm>
#include <cmath>
#include <set>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"
#include "../Theme.h"

namespace backend {

namespace {

// A fighter who fills his reel turns icons around a wild into wilds. In free spins fighters are smaller, and
// two on a row do so with all between them.
//
// In the bonus game the player takes the side of one of two fighters. The one answer holds the whole fight: a
// wheel tells how hard each hit is, until one of them has no health left.
class Gladiators : public Theme {
 public:
  void OnSpin(Turn& turn, Round& round) const override {
    for (Stop& stop : round.spin) {
      Json::Array changes = round.free ? FindCellsBetween(turn, stop) : LetOneAct(turn, stop);
      if (changes.empty()) continue;
      Stop changed = stop;
      for (const Json& change : std::as_const(changes))
        SetIcons(changed, ReadCells(change["newWilds"]), turn.slot.wild);
      stop.left = Left(stop, changed, round.free ? freeWild : turn.slot.wild);
      WinAs(turn.slot, stop, std::move(changed));
      stop.extra["gladiators.wild"] = std::move(changes);
    }
    Theme::OnSpin(turn, round);
  }
  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    if (std::as_const(turn.state)["bonusGame"].IsNull()) return;
    savedState["choices"][GameKey()] = turn.slot.prizes;
    savedState["extra"]["lastBet"] = turn.TotalBet();
  }

 protected:
  // Counts what the player's own fighter hits for, and twice that if he wins.
  Json::Object Step(Turn& turn, Json& game, int64_t side) const override {
    if (side < 0 || side > 1) throw CommandError(WrongRequest, "No such choice");
    static const std::vector<int> wheel{1, 3, 2, 5, 1, 4, 2, 8, 1, 3};
    constexpr int health = 100, damageByPoint = 12;
    Random& random = turn.call.game.random;
    int left[] = {health, health}, striker = 0;
    int64_t points = 1;
    Json::Array steps;
    while (left[0] > 0 && left[1] > 0) {
      striker = Draw(random, 2);
      const int sector = Draw(random, wheel.size());
      const int damage = 10 + damageByPoint * wheel[size_t(sector)];
      if (striker == side) points += wheel[size_t(sector)];
      left[1 - striker] -= damage;
      steps.push_back(Json::Array{striker, sector, damage});
    }
    if (striker == side) points *= 2;
    const int64_t coins = points * turn.TotalBet();
    game["coins"] = coins;
    game["picksLeft"] = 0;
    return {{"coins", coins},
            {"reward", coins},
            {"index", side},
            {"notifications", Json::Array()},
            {"extra", Json::Object{{"gladiators.bonusGame", Json::Object{{"steps", std::move(steps)}}},
                                   {"gladiators.bonusWheel", wheel},
                                   {"gladiators.initHealth", std::vector{health, health}}}}};
  }

 private:
  static constexpr int fighters = 4, idShift = 10;  // 1 to 4 fill a reel, 11 to 14 a cell
  static constexpr int freeWild = 10;

  // The icons that the player sees then. A fighter who has lost a cell of his reel to a wild fills but cells.
  static std::vector<std::vector<int>> Left(const Stop& before, const Stop& changed, int wild) {
    auto icons = before.icons;
    for (size_t reel = 0; reel < icons.size(); ++reel) {
      std::set<int> lost;
      for (size_t row = 0; row < icons[reel].size(); ++row)
        if (changed.icons[reel][row] != before.icons[reel][row])
          lost.insert(std::exchange(icons[reel][row], wild));
      for (int& icon : icons[reel])
        if (icon <= fighters && lost.contains(icon)) icon += idShift;
    }
    return icons;
  }

  // What wins in a way of its own stays.
  static bool CanChange(const Slot& slot, const Stop& stop, const Cell& cell) {
    const int icon = stop.icons[size_t(cell.reel)][size_t(cell.row)];
    return icon != slot.wild && icon != slot.scatter && icon != slot.bonus;
  }

  static Json::Array FindCellsBetween(const Turn& turn, const Stop& stop) {
    Json::Array changes;
    for (int row = 0; row < turn.slot.rows; ++row) {
      std::vector<int> reels;
      for (int reel = 0; reel < int(stop.icons.size()); ++reel)
        if (const int icon = stop.icons[size_t(reel)][size_t(row)];
            icon > idShift && icon <= idShift + fighters)
          reels.push_back(reel);
      std::vector<Cell> cells;
      for (int reel = reels.empty() ? 0 : reels.front() + 1; !reels.empty() && reel < reels.back(); ++reel)
        if (CanChange(turn.slot, stop, {reel, row})) cells.push_back({reel, row});
      if (!cells.empty()) changes.push_back(Json::Object{{"newWilds", WriteCells(cells)}});
    }
    return changes;
  }

  static Json::Array LetOneAct(Turn& turn, const Stop& stop) {
    const auto wilds = FindIcon(stop, turn.slot.wild);
    for (int reel = 0; reel < int(stop.icons.size()); ++reel) {
      const auto& icons = stop.icons[size_t(reel)];
      const bool isFull = icons[0] <= fighters && std::ranges::count(icons, icons[0]) == std::ssize(icons);
      if (wilds.empty() || !isFull) continue;
      const auto cells = Reach(turn, stop, icons[0], reel, wilds.front());
      if (cells.empty()) continue;
      std::vector<Cell> fighter;
      for (int row = 0; row < turn.slot.rows; ++row) fighter.push_back({reel, row});
      return {Json::Object{{"gladiator", WriteCells(fighter)},
                           {"gladiatorNumber", icons[0]},
                           {"wild", std::vector{wilds.front().reel, wilds.front().row}},
                           {"newWilds", WriteCells(cells)}}};
    }
    return {};
  }

  // A hammer reaches some cells around the wild, a sword some beside it, arrows any, a net those below.
  static std::vector<Cell> Reach(Turn& turn, const Stop& stop, int fighter, int ownReel, const Cell& wild) {
    const auto isReached = [&](const Cell& cell) {
      const int reels = std::abs(cell.reel - wild.reel), rows = std::abs(cell.row - wild.row);
      return fighter == 1   ? std::max(reels, rows) == 1
             : fighter == 2 ? rows == 0
             : fighter == 3 ? true
                            : reels == 0 && cell.row > wild.row;
    };
    std::vector<Cell> cells;
    for (int reel = 0; reel < int(stop.icons.size()); ++reel)
      for (int row = 0; row < turn.slot.rows; ++row)
        if (reel != ownReel && isReached({reel, row}) && CanChange(turn.slot, stop, {reel, row}))
          cells.push_back({reel, row});
    if (fighter == 4) return cells;
    std::ranges::shuffle(cells, turn.call.game.random);
    cells.resize(std::min<size_t>(cells.size(), size_t(2 + Draw(turn.call.game.random, 2))));
    std::ranges::sort(cells);
    return cells;
  }
};

}  // namespace

static const Theme::Registration<Gladiators> registration("gladiators");

}  // namespace backend
