#include <algorithm>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game in which the player shoots as long as there are bullets. Its outcome comes whole with the
// spin.
//
//   "key": "cowboy.bonusGame"
//   "shots": 6
//   "values": [1, 2, 5, 0, 0]   in total bets; one of them is drawn for each shot
//   "bullets": 20               so many percent of the hits bring one more
//   "steps": 12                 as many as there are at most
class Shots : public BonusGame {
 public:
  explicit Shots(const Json& settings)
      : BonusGame(settings),
        _shots(settings["shots"].Integer(1)),
        _values(settings["values"].Integers()),
        _bullets(settings["bullets"].Integer()),
        _steps(settings["steps"].Integer(1)) {
    if (_values.empty()) throw std::invalid_argument("Nothing to hit: " + settings.Write());
  }

 protected:
  Json Play(Turn& turn) const override {
    Random& random = turn.call.game.random;
    Json::Array steps;
    int64_t sum = 0;
    for (int64_t left = std::min(_shots, _steps); left > 0; --left) {
      const int value = DrawFrom(random, _values);
      const bool hasRoom = std::ssize(steps) + left < _steps;
      const bool isBullet = value > 0 && hasRoom && Draw(random, 100) < _bullets;
      steps.push_back(Json::Object{{"type", isBullet    ? "bullet"
                                            : value > 0 ? "money"
                                                        : "nothing"},
                                   {"reward", value}});
      sum += value;
      left += isBullet;
    }
    return Json::Object{{"steps", steps}, {"reward", sum * turn.TotalBet()}};
  }

 private:
  const int64_t _shots;
  const std::vector<int> _values;
  const int64_t _bullets, _steps;
};

}  // namespace

static const Feature::Registration<Shots> registration("shots");

}  // namespace backend
