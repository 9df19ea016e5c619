#include <random>
#include <stdexcept>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A jackpot that grows with what is bet, until a spin wins it whole. A larger bet wins it more often.
//
//   "key": "bonus", "wonKey": "winBonus"   tell the client how large it is, and what was won
//   "start": 5000                          coins
//   "grows": 1, "wins": 1                  percent of the bets that it takes, and that its start gives back
class Pot : public Feature {
 public:
  explicit Pot(const Json& settings)
      : _key(settings["key"].Text()),
        _wonKey(settings["wonKey"].Text()),
        _start(settings["start"].Integer()),
        _grows(settings["grows"].Integer()),
        _wins(settings["wins"].Integer()) {
    if (_start < 1 || _grows < 0 || _wins < 0)
      throw std::invalid_argument("Holds nothing: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    if (!round.free) {
      const int64_t bet = turn.TotalBet();
      turn.state["pot"] = Hundredths(turn) + bet * _grows;
      if (std::uniform_int_distribution<int64_t>(1, _start * 100)(turn.call.game.random) <= bet * _wins) {
        stop.jackpot = Coins(turn);
        stop.extra[_wonKey] = stop.jackpot;
        turn.state.Remove("pot");
      }
    }
    stop.extra[_key] = Coins(turn);
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override { savedState["extra"][_key] = Coins(turn); }

 private:
  int64_t Hundredths(const Turn& turn) const {
    return std::as_const(turn.state)["pot"].Integer(_start * 100);
  }
  int64_t Coins(const Turn& turn) const { return Hundredths(turn) / 100; }

  const std::string _key, _wonKey;
  const int64_t _start, _grows, _wins;
};

}  // namespace

static const Feature::Registration<Pot> registration("pot");

}  // namespace backend
