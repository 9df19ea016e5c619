#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game on a wheel, whose outcome comes whole with the spin. The player guesses before each turn; the
// server knows already after how many of them he is wrong. Each turn wins its value, the last one too.
//
//   "key": "werewolfAndVampire.bonusGame"
//   "values": [2, 4, 6, 8, 10]   in total bets
//   "turns": 5                   at most
//   "wrong": 40                  how often a guess fails, in percent
class Guess : public BonusGame {
 public:
  explicit Guess(const Json& settings)
      : BonusGame(settings),
        _values(settings["values"].Integers()),
        _turns(settings["turns"].Integer(1)),
        _wrong(settings["wrong"].Integer(50)) {
    if (_values.empty()) throw std::invalid_argument("A wheel without values: " + settings.Write());
  }

 protected:
  Json Play(Turn& turn) const override {
    Random& random = turn.call.game.random;
    std::vector<int> steps;
    int64_t sum = 0;
    do {
      steps.push_back(DrawFrom(random, _values));
      sum += steps.back();
    } while (std::ssize(steps) < _turns && Draw(random, 100) >= _wrong);
    return Json::Object{{"steps", steps}, {"couldBe", _values}, {"reward", sum * turn.TotalBet()}};
  }

 private:
  const std::vector<int> _values;
  const int64_t _turns, _wrong;
};

}  // namespace

static const Feature::Registration<Guess> registration("guess");

}  // namespace backend
