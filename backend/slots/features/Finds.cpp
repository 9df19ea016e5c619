#include <algorithm>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game whose outcome comes whole with the spin: the player taps things, and each hides a value.
//
//   "key": "sherlock.bonusGame"
//   "values": [5, 5, 10, 20, 0]   in total bets; one of them is drawn for each step
//   "steps": 4                    as many as there are at most
//   "last": 0                     a value that ends the game; never the first one
class Finds : public BonusGame {
 public:
  explicit Finds(const Json& settings)
      : BonusGame(settings),
        _values(settings["values"].Integers()),
        _steps(settings["steps"].Integer(1)),
        _last(settings["last"].Integer(-1)) {
    if (std::ranges::count(_values, _last) == std::ssize(_values))
      throw std::invalid_argument("Nothing to find: " + settings.Write());
  }

 protected:
  Json Play(Turn& turn) const override {
    std::vector<int> steps;
    int64_t sum = 0;
    while (steps.empty() || (std::ssize(steps) < _steps && steps.back() != _last)) {
      const int value = DrawFrom(turn.call.game.random, _values);
      if (steps.empty() && value == _last) continue;
      steps.push_back(value);
      sum += std::max(0, value);
    }
    return Json::Object{{"steps", steps}, {"reward", sum * turn.TotalBet()}};
  }

 private:
  const std::vector<int> _values;
  const int64_t _steps, _last;
};

}  // namespace

static const Feature::Registration<Finds> registration("finds");

}  // namespace backend
