#include <stdexcept>

#include "../Feature.h"
#include "../Game.h"

namespace backend {

// A bonus game on a wheel, whose outcome comes whole with the spin.
//
//   "key": "classic.bonusGame"
//   "sectors": [5, 10, 25]   in total bets
//   "turns": 1
class Wheel : public Feature {
 public:
  explicit Wheel(const Json& settings)
      : _key(settings["key"].Text()),
        _sectors(settings["sectors"].Integers()),
        _turns(settings["turns"].Integer(1)) {
    if (_sectors.empty()) throw std::invalid_argument("A wheel without sectors: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    if (!round.HasBonusGame()) return;
    std::vector<int> steps;
    int64_t sum = 0;
    for (int i = 0; i < _turns; ++i) {
      steps.push_back(Draw(turn.call.game.random, _sectors.size()));
      sum += _sectors[size_t(steps.back())];
    }
    round.spin.back().extra[_key] =
        Json::Object{{"steps", steps}, {"couldBe", _sectors}, {"reward", sum * turn.TotalBet()}};
  }

 private:
  const std::string _key;
  const std::vector<int> _sectors;
  const int64_t _turns;
};
static const Feature::Registration<Wheel> registration("wheel");

}  // namespace backend
