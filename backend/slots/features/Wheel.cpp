#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game on a wheel, whose outcome comes whole with the spin.
//
//   "key": "classic.bonusGame"
//   "sectors": [5, 10, 25]   in total bets
//   "turns": 1
class Wheel : public BonusGame {
 public:
  explicit Wheel(const Json& settings)
      : BonusGame(settings), _sectors(settings["sectors"].Integers()), _turns(settings["turns"].Integer(1)) {
    if (_sectors.empty()) throw std::invalid_argument("A wheel without sectors: " + settings.Write());
  }

 protected:
  Json Play(Turn& turn) const override {
    std::vector<int> steps;
    int64_t sum = 0;
    for (int i = 0; i < _turns; ++i) {
      steps.push_back(Draw(turn.call.game.random, _sectors.size()));
      sum += _sectors[size_t(steps.back())];
    }
    return Json::Object{{"steps", steps}, {"couldBe", _sectors}, {"reward", sum * turn.TotalBet()}};
  }

 private:
  const std::vector<int> _sectors;
  const int64_t _turns;
};

}  // namespace

static const Feature::Registration<Wheel> registration("wheel");

}  // namespace backend
