#include <algorithm>
#include <stdexcept>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A tall icon that fills its reel opens a fan of closed feathers. The player picks one, which holds coins or
// free spins. The fan stays open over other spins until then. Spins that win free spins or a bonus game open
// none.
//
//   "icon": 4
//   "choice": "cabaret.fan"   asks the player; its value is ignored
//   "key": "girl_3"           under which the answer tells what the feathers held
//   "feathers": 5
//   "coins": [1, 2, 5]        in total bets
//   "freeSpins": [5, 8]       one feather may hold them
class Fan : public Feature {
 public:
  explicit Fan(const Json& settings)
      : _icon(int(settings["icon"].Integer(-1))),
        _choice(settings["choice"].Text()),
        _key(settings["key"].Text()),
        _feathers(settings["feathers"].Integer(1)),
        _coins(settings["coins"].Integers()),
        _freeSpins(settings["freeSpins"].Integers()) {
    if (_coins.empty() || _freeSpins.empty())
      throw std::invalid_argument("An empty fan: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    const Stop& stop = round.spin.back();
    const auto reels = FullReels(stop, _icon);
    const bool isOpen = !std::as_const(turn.state)["offers"][_choice].IsNull();
    if (reels.empty() || isOpen || round.free || round.FreeSpins() > 0 || stop.bonusGame) return;
    round.choices[_choice] = turn.state["offers"][_choice] = reels;
    turn.state["fanBet"] = turn.state["bet"];
  }

  std::optional<Json::Object> Choose(Turn& turn, const std::string& choice, int64_t) const override {
    if (choice != _choice) return {};
    if (std::as_const(turn.state)["offers"][_choice].IsNull())
      throw CommandError(WrongRequest, "There is no fan to pick from");
    turn.state["offers"].Remove(_choice);
    // It pays at the bet that has opened it, and so do its free spins; others go on at their own.
    const int64_t totalBet = turn.state["fanBet"].Integer() * int64_t(turn.slot.lines.size());
    if (!turn.HasFreeSpins()) turn.state["bet"] = turn.state["fanBet"];

    Random& random = turn.call.game.random;
    Json::Array feathers{Json::Object{{"type", "freeSpins"}, {"value", DrawFrom(random, _freeSpins)}}};
    while (std::ssize(feathers) < _feathers)
      feathers.push_back(Json::Object{{"type", "coins"}, {"value", DrawFrom(random, _coins) * totalBet}});
    std::ranges::shuffle(feathers, random);
    const Json prize = feathers.back();
    feathers.pop_back();
    const int64_t value = prize["value"].Integer();
    const bool isSpins = prize["type"] == "freeSpins";
    if (isSpins)
      turn.state["freeSpinsLeft"] += value;
    else
      turn.call.player.Pay(value);
    const Json game = Json::Object{{"reward", prize}, {"couldBe", feathers}};
    return Json::Object{{"freeSpinsEarned", isSpins ? value : 0},
                        {"extra", Json::Object{{_key, Json::Object{{"game", game}}}}}};
  }

 private:
  const int _icon;
  const std::string _choice, _key;
  const int64_t _feathers;
  const std::vector<int> _coins, _freeSpins;
};

}  // namespace

static const Feature::Registration<Fan> registration("fan");

}  // namespace backend
