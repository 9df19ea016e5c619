#include <algorithm>
#include <iterator>
#include <utility>

#include "../Feature.h"

namespace backend {

// An icon that lands in free spins stays where it is until they end.
//
//   "icon": 10
//
// The state's "frozen" has the cells. A spin tells its client of the new ones, an opened slot of all.
class Sticky : public Feature {
 public:
  explicit Sticky(const Json& settings) : _icon(int(settings["icon"].Integer(-1))) {}

  void OnSpin(Turn& turn, Round& round) const override {
    if (!round.free) return turn.state.Remove("frozen");
    auto frozen = ReadCells(std::as_const(turn.state)["frozen"]);
    for (Stop& stop : round.spin) {
      SetIcons(stop, frozen, _icon);
      const bool respin = stop.respin;
      turn.slot.Evaluate(stop);
      stop.respin = respin;
      const auto all = FindIcon(stop, _icon);
      std::vector<Cell> landed;
      std::ranges::copy_if(all, std::back_inserter(landed),
                           [&](const Cell& cell) { return !std::ranges::count(frozen, cell); });
      if (!landed.empty()) stop.extra[key] = WriteCells(landed);
      frozen = all;
    }
    turn.state["frozen"] = WriteCells(frozen);
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    const Json& frozen = std::as_const(turn.state)["frozen"];
    if (!frozen.Items().empty() && turn.state["freeSpinsLeft"].Integer() > 0)
      savedState["extra"][key] = frozen;
  }

 private:
  static constexpr const char* key = "transformation.freeze";
  const int _icon;
};
static const Feature::Registration<Sticky> registration("sticky");

}  // namespace backend
