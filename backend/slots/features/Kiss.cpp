#include <algorithm>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A tall icon that fills its reel turns some others into wilds. The reels stand still and show it in a
// respin. Spins that win free spins or a bonus game have none.
//
//   "icon": 3, "becomes": 9
//   "others": [1, 5, 6, 7, 8]   icons that can turn
//   "counts": [2, 3, 4]         how many: one of these for each reel
//   "key": "girl_2"             tells the client, as {"animation": [reels], "wilds": [[reel, row]]}
class Kiss : public Feature {
 public:
  explicit Kiss(const Json& settings)
      : _icon(int(settings["icon"].Integer(-1))),
        _becomes(int(settings["becomes"].Integer(-1))),
        _others(settings["others"].Integers()),
        _counts(settings["counts"].Integers()),
        _key(settings["key"].Text()) {
    if (_counts.empty() || _others.empty()) throw std::invalid_argument("Kisses nobody: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    const auto reels = FullReels(stop, _icon);
    if (reels.empty() || round.FreeSpins() > 0 || stop.bonusGame) return;
    std::vector<Cell> cells;
    for (const int other : _others) std::ranges::copy(FindIcon(stop, other), std::back_inserter(cells));
    std::ranges::shuffle(cells, turn.call.game.random);
    int count = 0;
    for (size_t i = 0; i < reels.size(); ++i) count += DrawFrom(turn.call.game.random, _counts);
    cells.resize(std::min(cells.size(), size_t(count)));

    Stop next = stop;  // which takes over what other icons tell of the next spin
    SetIcons(next, cells, _becomes);
    stop.extra = Json::Object{{_key, Json::Object{{"animation", reels}, {"wilds", WriteCells(cells)}}}};
    AddRespin(turn.slot, round, std::move(next));
  }

 private:
  const int _icon, _becomes;
  const std::vector<int> _others, _counts;
  const std::string _key;
};

}  // namespace

static const Feature::Registration<Kiss> registration("kiss");

}  // namespace backend
