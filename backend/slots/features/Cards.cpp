#include <algorithm>
#include <map>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A bonus game on a table of cards, three of each value: the first value that is turned three times wins. It
// pays on the average of the bets since the last game.
//
//   "key": "notreDame.bonusGame", "values": [5, 10, 15, 20]
//   "averageKey": "notreDame.averageBetForBG"
class Cards : public Feature {
 public:
  explicit Cards(const Json& settings)
      : _key(settings["key"].Text()),
        _averageKey(settings["averageKey"].Text()),
        _values(settings["values"].Integers()) {}

  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    if (!round.free) {
      Json& bets = turn.state["cardBets"];
      bets["sum"] += turn.TotalBet();
      bets["spins"] += 1;
    }
    const int64_t average = Average(turn);
    stop.extra[_averageKey] = average;
    if (!round.HasBonusGame()) return;
    std::vector<int> table;
    for (const int value : _values) table.insert(table.end(), 3, value);
    std::ranges::shuffle(table, turn.call.game.random);
    std::vector<int> steps;
    do steps.push_back(table[steps.size()]);
    while (std::ranges::count(steps, steps.back()) < 3);
    stop.extra[_key] = Json::Object{{"steps", steps}, {"reward", average * steps.back()}};
    turn.state.Remove("cardBets");
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    savedState["extra"][_averageKey] = Average(turn);
  }

 private:
  static int64_t Average(const Turn& turn) {
    const Json& bets = std::as_const(turn.state)["cardBets"];
    return bets["sum"].Integer() / std::max<int64_t>(1, bets["spins"].Integer());
  }

  const std::string _key, _averageKey;
  const std::vector<int> _values;
};

}  // namespace

static const Feature::Registration<Cards> registration("cards");

}  // namespace backend
