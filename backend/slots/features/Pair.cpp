#include <algorithm>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// Two icons that land side by side are held while the reels spin some more times. All icons of that kind are
// held with them, also those that land meanwhile.
//
//   "icon": 9, "respins": 2
//   "key": "zeus.pair"   tells the client where the two are; "transformation.freeze" tells what is held
//
// Free spins, and spins that win some or a bonus game, have none.
class Pair : public Feature {
 public:
  explicit Pair(const Json& settings)
      : _icon(int(settings["icon"].Integer(-1))),
        _respins(settings["respins"].Integer(1)),
        _key(settings["key"].Text()) {}

  void OnSpin(Turn& turn, Round& round) const override {
    auto held = FindIcon(round.spin.back(), _icon);
    const auto pair = FindPair(held);
    if (pair.empty() || round.free || round.FreeSpins() > 0 || round.spin.back().bonusGame) return;
    round.spin.back().extra[_key] = WriteCells(pair);
    round.spin.back().extra["transformation.freeze"] = WriteCells(held);
    for (int64_t respin = 1; respin <= _respins; ++respin) {
      Stop next = SpinBelow(turn, held);
      const auto landed = Without(FindIcon(next, _icon), held);
      held.insert(held.end(), landed.begin(), landed.end());
      if (!landed.empty() && respin < _respins) next.extra["transformation.freeze"] = WriteCells(landed);
      round.spin.push_back(std::move(next));
    }
  }

 private:
  static std::vector<Cell> FindPair(const std::vector<Cell>& cells) {
    for (const auto& [reel, row] : cells)
      if (std::ranges::count(cells, Cell{reel + 1, row}) > 0) return {{reel, row}, {reel + 1, row}};
    return {};
  }
  // What isn't held wins on lines alone.
  Stop SpinBelow(Turn& turn, const std::vector<Cell>& held) const {
    Stop next = turn.slot.SpinOnce(turn.call.game.random, false);
    SetIcons(next, held, _icon);
    turn.slot.Evaluate(next);
    next.freeSpins = 0;
    next.bonusGame = next.respin = false;
    return next;
  }

  const int _icon;
  const int64_t _respins;
  const std::string _key;
};

}  // namespace

static const Feature::Registration<Pair> registration("pair");

}  // namespace backend
