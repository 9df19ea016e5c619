#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game in which matches lead up a pole of ten heights, until nine of them or four misses. Its outcome
// comes whole with the spin.
//
//   "key": "indians.bonusGame"
//   "heights": [1, 2, 3, 5, 8, 12, 18, 25, 40, 75]   in total bets, from the ground up
//   "matches": 60                                    so many percent of the picks are
class Dreams : public BonusGame {
 public:
  explicit Dreams(const Json& settings)
      : BonusGame(settings),
        _heights(settings["heights"].Integers()),
        _matches(settings["matches"].Integer()) {
    if (_heights.size() != 10) throw std::invalid_argument("Ten heights are needed: " + settings.Write());
  }

 protected:
  Json Play(Turn& turn) const override {
    Json::Array steps;
    int matches = 0, misses = 0;
    while (matches < 9 && misses < 4) {
      const bool isMatch = Draw(turn.call.game.random, 100) < _matches;
      ++(isMatch ? matches : misses);
      steps.push_back(isMatch);
    }
    return Json::Object{
        {"steps", steps}, {"couldBe", _heights}, {"reward", _heights[size_t(matches)] * turn.TotalBet()}};
  }

 private:
  const std::vector<int> _heights;
  const int64_t _matches;
};

}  // namespace

static const Feature::Registration<Dreams> registration("dreams");

}  // namespace backend
