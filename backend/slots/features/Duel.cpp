#include <algorithm>
#include <stdexcept>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// An icon that lands at the right time calls for a duel: the reels spin once more, and some of them stop full
// of one icon. Free spins, and spins that win some or a bonus game, have none. Stands behind the "meter" that
// tells the time.
//
//   "icon": 10
//   "meter": "cowboy.clockPhase", "every": 4   at each fourth phase
//   "reels": [1, 2, 3], "icons": [1, 2, 3, 4]  one of which fills them
class Duel : public Feature {
 public:
  explicit Duel(const Json& settings)
      : _icon(int(settings["icon"].Integer(-1))),
        _meter(settings["meter"].Text()),
        _every(settings["every"].Integer()),
        _reels(settings["reels"].Integers()),
        _icons(settings["icons"].Integers()) {
    if (_icons.empty() || _every < 1) throw std::invalid_argument("Never comes: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    const Stop& last = round.spin.back();
    const int64_t time = last.extra[_meter].Integer();
    if (round.free || round.FreeSpins() > 0 || last.bonusGame) return;
    if (time == 0 || time % _every != 0 || FindIcon(last, _icon).empty()) return;

    Random& random = turn.call.game.random;
    Stop next = turn.slot.SpinOnce(random, false);
    const int icon = DrawFrom(random, _icons);
    for (const int reel : _reels) std::ranges::fill(next.icons.at(size_t(reel)), icon);
    turn.slot.Evaluate(next);
    round.spin.push_back(std::move(next));
  }

 private:
  const int _icon;
  const std::string _meter;
  const int64_t _every;
  const std::vector<int> _reels, _icons;
};

}  // namespace

static const Feature::Registration<Duel> registration("duel");

}  // namespace backend
