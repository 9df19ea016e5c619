#include <algorithm>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game of two wheels, whose outcome comes whole with the spin. At each turn the outer one lights a
// lamp of one character, and the inner one doubles the points of one. Whose lamps are all lit first wins his
// points.
//
//   "key": "zeus.bonusGame"
//   "bets": [2, 3, 4, 5]   the points with which they begin, in total bets
class Lamps : public BonusGame {
 public:
  explicit Lamps(const Json& settings) : BonusGame(settings), _bets(settings["bets"].Integers()) {
    if (_bets.empty()) throw std::invalid_argument("Nobody waits for the wheels: " + settings.Write());
  }

 protected:
  Json Play(Turn& turn) const override {
    Random& random = turn.call.game.random;
    std::vector<int64_t> points(_bets.begin(), _bets.end());
    std::vector<int> lit(_bets.size());
    Json::Array steps;
    for (int outer = -1; outer < 0 || lit[size_t(outer)] < 3;) {
      outer = Draw(random, _bets.size());
      const int inner = Draw(random, _bets.size());
      ++lit[size_t(outer)];
      points[size_t(inner)] *= 2;
      steps.push_back(Json::Object{{"outer", outer}, {"inner", inner}});
    }
    const auto winner = size_t(std::ranges::max_element(lit) - lit.begin());
    return Json::Object{{"steps", std::move(steps)},
                        {"reward", points[winner] * turn.TotalBet()},
                        {"extra", Json::Object{{"bets", _bets}}}};
  }

 private:
  const std::vector<int> _bets;
};

}  // namespace

static const Feature::Registration<Lamps> registration("lamps");

}  // namespace backend
