#include <algorithm>
#include <utility>

#include "../Feature.h"

namespace backend {

namespace {

// Something that grows from spin to spin, and begins anew after it was full.
//
//   "key": "notreDame.cardsForBonusGame"   under which the client reads it
//   "icon": 100                            grows by each such icon on the reels; by each spin without it
//   "full": 12
//   "game": true                           the full one starts the bonus game
//   "ofBet": true                          each bet has its own: nobody fills it with low ones for a high one
class Meter : public Feature {
 public:
  explicit Meter(const Json& settings)
      : _key(settings["key"].Text()),
        _icon(int(settings["icon"].Integer(-1))),
        _full(std::max<int64_t>(1, settings["full"].Integer(1))),
        _startsGame(settings["game"].Truth()),
        _isOfBet(settings["ofBet"].Truth()) {}

  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    Json& value = turn.state["meters"][PlaceOf(turn)];
    if (value.Integer() >= _full) value = 0;
    const int64_t step = _icon < 0 ? 1 : int64_t(FindIcon(stop, _icon).size());
    value = std::min(_full, value.Integer() + step);
    stop.extra[_key] = value;
    if (_startsGame && value == _full) stop.bonusGame = true;
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    savedState["extra"][_key] = std::as_const(turn.state)["meters"][PlaceOf(turn)].Integer();
  }

 private:
  std::string PlaceOf(const Turn& turn) const {
    return _isOfBet ? _key + " " + std::as_const(turn.state)["bet"].Write() : _key;
  }

  const std::string _key;
  const int _icon;
  const int64_t _full;
  const bool _startsGame, _isOfBet;
};

}  // namespace

static const Feature::Registration<Meter> registration("meter");

}  // namespace backend
