#include <algorithm>
#include <set>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// An icon that lands becomes another one, and turns some of those around it into the same, anywhere on the
// reels. They stand still and show it in a respin.
//
//   "icon": 11, "becomes": 9
//   "counts": [2, 3, 4]     how many others: one of these
//   "in": "free"            only in free spins
//   "key": "strewn"         tells the client in the respin which cells change, as [reel, row]
class Strew : public Feature {
 public:
  explicit Strew(const Json& settings)
      : _icon(int(settings["icon"].Integer(-1))),
        _becomes(int(settings["becomes"].Integer(-1))),
        _counts(settings["counts"].Integers()),
        _onlyInFreeSpins(settings["in"] == "free"),
        _key(settings["key"].Text()) {
    if (_counts.empty()) throw std::invalid_argument("Strews nothing: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    const Stop& stop = round.spin.back();
    const auto sources = FindIcon(stop, _icon);
    if (sources.empty() || (_onlyInFreeSpins && !round.free)) return;
    std::set<Cell> cells(sources.begin(), sources.end());
    auto others = PlainCells(turn.slot, stop);
    std::ranges::shuffle(others, turn.call.game.random);
    const int count = DrawFrom(turn.call.game.random, _counts);
    others.resize(std::min(others.size(), size_t(count)));
    cells.insert(others.begin(), others.end());

    const std::vector<Cell> changed(cells.begin(), cells.end());
    Stop next = stop;
    SetIcons(next, changed, _becomes);
    next.extra = Json::Object{{_key, WriteCells(changed)}};
    AddRespin(turn.slot, round, std::move(next));
  }

 private:
  // What wins in a way of its own stays.
  std::vector<Cell> PlainCells(const Slot& slot, const Stop& stop) const {
    std::vector<Cell> cells;
    for (int reel = 0; reel < int(stop.icons.size()); ++reel)
      for (int row = 0; row < slot.rows; ++row)
        if (const int icon = stop.icons[size_t(reel)][size_t(row)];
            icon != _icon && icon != _becomes && icon != slot.scatter && icon != slot.bonus)
          cells.push_back({reel, row});
    return cells;
  }

  const int _icon, _becomes;
  const std::vector<int> _counts;
  const bool _onlyInFreeSpins;
  const std::string _key;
};

}  // namespace

static const Feature::Registration<Strew> registration("strew");

}  // namespace backend
