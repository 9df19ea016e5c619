#include <algorithm>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// An icon that lands in free spins stays where it is until they end.
//
//   "icon": 10
//   "respinReel": 2   on this reel it also stays in other spins, while the reels spin once more
//
// The state's "frozen" has the cells. A spin tells its client of the new ones, an opened slot of all.
class Sticky : public Feature {
 public:
  explicit Sticky(const Json& settings)
      : _icon(int(settings["icon"].Integer(-1))), _respinReel(int(settings["respinReel"].Integer(-1))) {}

  void OnSpin(Turn& turn, Round& round) const override {
    if (!round.free) {
      turn.state.Remove("frozen");
      return Respin(turn, round);
    }
    auto frozen = ReadCells(std::as_const(turn.state)["frozen"]);
    for (Stop& stop : round.spin) {
      SetIcons(stop, frozen, _icon);
      const bool respin = stop.respin;
      turn.slot.Evaluate(stop);
      stop.respin = respin;
      const auto all = FindIcon(stop, _icon);
      const auto landed = Without(all, frozen);
      if (!landed.empty()) stop.extra[key] = WriteCells(landed);
      frozen = all;
    }
    turn.state["frozen"] = WriteCells(frozen);
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    const Json& frozen = std::as_const(turn.state)["frozen"];
    if (!frozen.Items().empty() && turn.HasFreeSpins()) savedState["extra"][key] = frozen;
  }

 private:
  void Respin(Turn& turn, Round& round) const {
    auto cells = FindIcon(round.spin.back(), _icon);
    std::erase_if(cells, [&](const Cell& cell) { return cell.reel != _respinReel; });
    const bool hasMore = round.FreeSpins() > 0 || round.spin.back().bonusGame;
    if (cells.empty() || hasMore) return;
    round.spin.back().extra[key] = WriteCells(cells);
    Stop next = turn.slot.SpinOnce(turn.call.game.random, false);
    SetIcons(next, cells, _icon);
    turn.slot.Evaluate(next);
    round.spin.push_back(std::move(next));
  }

  static constexpr const char* key = "transformation.freeze";
  const int _icon, _respinReel;
};

}  // namespace

static const Feature::Registration<Sticky> registration("sticky");

}  // namespace backend
