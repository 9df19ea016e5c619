#include <iterator>
#include <stdexcept>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// The spin that wins free spins draws their kind. In them one icon, by the kind, takes another form.
//
//   "kinds": {"210": [1, 16], "220": [2, 17]}   the icon, and what it becomes
//   "key": "werewolfAndVampire.freeSpinsType"   tells the client the kind
class Possess : public Feature {
 public:
  explicit Possess(const Json& settings) : _key(settings["key"].Text()) {
    for (const auto& [kind, icons] : settings["kinds"].Members())
      if (const auto pair = icons.Integers(); pair.size() == 2) _kinds[std::stoi(kind)] = {pair[0], pair[1]};
    if (_kinds.empty()) throw std::invalid_argument("Free spins of no kind: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    if (!round.free) {
      if (round.FreeSpins() == 0) return;
      const int kind = std::next(_kinds.begin(), Draw(turn.call.game.random, _kinds.size()))->first;
      round.spin.back().extra[_key] = turn.state["kind"] = kind;
      return;
    }
    const auto kind = _kinds.find(KindOf(turn));
    if (kind == _kinds.end()) return;
    for (Stop& stop : round.spin) {
      SetIcons(stop, FindIcon(stop, kind->second.first), kind->second.second);
      turn.slot.Evaluate(stop);
    }
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    if (turn.HasFreeSpins()) savedState["extra"][_key] = KindOf(turn);
  }

 private:
  int KindOf(const Turn& turn) const {
    return int(std::as_const(turn.state)["kind"].Integer(_kinds.begin()->first));
  }

  const std::string _key;
  std::map<int, std::pair<int, int>> _kinds;
};

}  // namespace

static const Feature::Registration<Possess> registration("possess");

}  // namespace backend
