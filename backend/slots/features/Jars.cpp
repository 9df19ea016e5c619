#include <algorithm>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game on floors of closed jars. The player opens one on each, until there is one that ends the game,
// or no floor is left. What they hold comes whole with the spin.
//
//   "key": "china.bonusGame"
//   "floors": [5, 4, 3]      jars on each. From the second floor on one of them ends the game, one gives all
//                            that lies beside it, and one multiplies
//   "money": [1, 2, 3, 5]    in total bets, one for each other jar
//   "multipliers": [2, 3]
class Jars : public BonusGame {
 public:
  explicit Jars(const Json& settings)
      : BonusGame(settings),
        _floors(settings["floors"].Integers()),
        _money(settings["money"].Integers()),
        _multipliers(settings["multipliers"].Integers()) {
    if (_floors.empty() || std::ranges::min(_floors) < 4 || _money.empty() || _multipliers.empty())
      throw std::invalid_argument("Too few jars: " + settings.Write());
  }

 protected:
  Json Play(Turn& turn) const override {
    Random& random = turn.call.game.random;
    Json::Array steps, floors;
    int64_t money = 0, multiplier = 0;
    for (const int count : _floors) {
      const auto jars = Fill(random, count, floors.empty());
      const Jar& picked = DrawFrom(random, jars);
      steps.push_back(picked.Write());
      Json::Array floor;
      for (const Jar& jar : jars) {
        floor.push_back(jar.Write());
        if (jar.type == "money" && (&jar == &picked || picked.type == "all")) money += jar.amount;
      }
      floors.push_back(floor);
      if (picked.type == "multiplier") multiplier += picked.amount;
      if (picked.type == "collect") break;
    }
    const int64_t reward = money * std::max<int64_t>(1, multiplier) * turn.TotalBet();
    return Json::Object{{"steps", steps}, {"couldBe", floors}, {"reward", reward}};
  }

 private:
  struct Jar {
    std::string type;
    int amount = 0;
    Json Write() const { return Json::Object{{"type", type}, {"amount", amount}}; }
  };

  std::vector<Jar> Fill(Random& random, int count, bool isFirst) const {
    std::vector<Jar> jars;
    if (!isFirst) jars = {{"collect"}, {"all"}, {"multiplier", DrawFrom(random, _multipliers)}};
    while (std::ssize(jars) < count) jars.push_back({"money", DrawFrom(random, _money)});
    std::ranges::shuffle(jars, random);
    return jars;
  }

  const std::vector<int> _floors, _money, _multipliers;
};

}  // namespace

static const Feature::Registration<Jars> registration("jars");

}  // namespace backend
