#include <algorithm>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game in which a light runs around three small reels: it wins when it stops on a fruit that they
// show. A turn ends when it stops in a corner. The outcome comes whole with the spin.
//
//   "key": "fruitCocktail.bonusGame"
//   "rates": [20, 10, 5, 3, 2, 2, 1]    what each of the seven fruits pays, in total bets
//   "edge": [1, 2, 2, ...]              the twenty of them between the corners
//   "turns": 2, "longest": 5            spins that a turn has at most
class Cocktail : public BonusGame {
 public:
  explicit Cocktail(const Json& settings)
      : BonusGame(settings),
        _rates(settings["rates"].Integers()),
        _edge(settings["edge"].Integers()),
        _turns(settings["turns"].Integer(1)),
        _longest(settings["longest"].Integer(1)) {
    const auto isFruit = [](int item) { return 1 <= item && item <= 7; };
    if (_rates.size() != 7 || _edge.size() != 20 || !std::ranges::all_of(_edge, isFruit))
      throw std::invalid_argument("Seven fruits on twenty places: " + settings.Write());
  }

 protected:
  Json Play(Turn& turn) const override {
    Random& random = turn.call.game.random;
    auto edge = _edge;
    std::ranges::shuffle(edge, random);
    int64_t sum = 0;
    Json::Array steps;
    while (std::ssize(steps) < _turns || sum == 0) {
      if (std::ssize(steps) == _turns) steps.clear();  // nobody plays for nothing
      Json::Array spins;
      for (bool isOver = false; !isOver;) {
        constexpr int corners = 4;
        const int place = Draw(random, edge.size() + corners);
        isOver = place >= int(edge.size()) || std::ssize(spins) + 1 >= _longest;
        const int table = isOver ? 0 : edge[size_t(place)];
        std::vector<int> slot;
        for (int reel = 0; reel < 3; ++reel) slot.push_back(1 + Draw(random, _rates.size()));
        const int rate = table > 0 && std::ranges::count(slot, table) > 0 ? _rates[size_t(table - 1)] : 0;
        sum += rate;
        spins.push_back(Json::Object{{"slot", slot}, {"table", table}, {"rate", rate}});
      }
      steps.push_back(spins);
    }
    Json::Array payTable;
    for (size_t i = 0; i < _rates.size(); ++i)
      payTable.push_back(Json::Object{{"icon", int(i) + 1}, {"rate", _rates[i]}});
    return Json::Object{{"steps", steps},
                        {"reward", sum * turn.TotalBet()},
                        {"extra", Json::Object{{"paytable", payTable}, {"edge", edge}}}};
  }

 private:
  const std::vector<int> _rates, _edge;
  const int64_t _turns, _longest;
};

}  // namespace

static const Feature::Registration<Cocktail> registration("cocktail");

}  // namespace backend
