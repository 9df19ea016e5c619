#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A number beside the reels that multiplies what they win.
//
//   "key": "classic.multiplier"                  tells the client
//   "values": {"1": 70, "2": 20, "5": 10}        each with its share of the draws
//   "in": "free"                                 only in free spins
class Multiplier : public Feature {
 public:
  explicit Multiplier(const Json& settings)
      : _key(settings["key"].Text()), _onlyInFreeSpins(settings["in"] == "free") {
    for (const auto& [value, share] : settings["values"].Members())
      _draws.insert(_draws.end(), size_t(share.Integer()), std::stoi(value));
    if (_draws.empty()) throw std::invalid_argument("Multiplies by nothing: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    if (_onlyInFreeSpins && !round.free) {
      turn.state.Remove("multiplier");
      return;
    }
    const int multiplier = DrawFrom(turn.call.game.random, _draws);
    for (Stop& stop : round.spin) {
      for (auto& line : stop.lines) line.reward *= multiplier;
      stop.reward *= multiplier;
    }
    round.spin.back().extra[_key] = turn.state["multiplier"] = multiplier;
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    if (_onlyInFreeSpins && turn.state["freeSpinsLeft"].Integer() == 0) return;
    if (const Json& multiplier = std::as_const(turn.state)["multiplier"]; !multiplier.IsNull())
      savedState["extra"][_key] = multiplier;
  }

 private:
  const std::string _key;
  const bool _onlyInFreeSpins;
  std::vector<int> _draws;
};

}  // namespace

static const Feature::Registration<Multiplier> registration("multiplier");

}  // namespace backend
