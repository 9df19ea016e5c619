#include <algorithm>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game in which some of many targets are hit. Its outcome comes whole with the spin.
//
//   "key": "robin.bonusGame"
//   "points": [1, 2, 3, 5], "multipliers": [2, 3]   one behind each target; points are total bets
//   "shots": 4
class Targets : public BonusGame {
 public:
  explicit Targets(const Json& settings) : BonusGame(settings), _shots(settings["shots"].Integer(1)) {
    for (const int points : settings["points"].Integers()) _targets.push_back({true, points});
    for (const int multiplier : settings["multipliers"].Integers()) _targets.push_back({false, multiplier});
    if (std::ssize(_targets) < _shots) throw std::invalid_argument("Too few targets: " + settings.Write());
  }

 protected:
  Json Play(Turn& turn) const override {
    auto targets = _targets;
    do std::ranges::shuffle(targets, turn.call.game.random);
    while (std::none_of(targets.begin(), targets.begin() + _shots,
                        [](const Target& hit) { return hit.isPoints; }));
    Json::Array steps, couldBe;
    int64_t points = 0, multiplier = 0;
    for (const auto& [isPoints, value] : targets) {
      const bool isHit = std::ssize(steps) < _shots;
      (isHit ? steps : couldBe)
          .push_back(Json::Object{{"type", isPoints ? "points" : "mult"}, {"value", value}});
      if (isHit) (isPoints ? points : multiplier) += value;
    }
    return Json::Object{{"steps", steps},
                        {"couldBe", couldBe},
                        {"reward", points * std::max<int64_t>(1, multiplier) * turn.TotalBet()}};
  }

 private:
  struct Target {
    bool isPoints;
    int value;
  };
  const int64_t _shots;
  std::vector<Target> _targets;
};

}  // namespace

static const Feature::Registration<Targets> registration("targets");

}  // namespace backend
