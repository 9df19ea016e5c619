#include <algorithm>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// In free spins an icon that has landed flies to another cell with the next spin, and changes it.
//
//   "icon": 10, "becomes": 9
//
// "transformation.move" tells the client from where to where.
class Fairies : public Feature {
 public:
  explicit Fairies(const Json& settings)
      : _icon(int(settings["icon"].Integer(-1))), _becomes(int(settings["becomes"].Integer(-1))) {}

  void OnSpin(Turn& turn, Round& round) const override {
    if (!round.free) return;
    Stop& stop = round.spin.back();
    const Json& map = std::as_const(turn.state)["map"];
    Json::Array moves;
    std::vector<Cell> targets;
    for (int reel = 0; reel < int(map.Items().size()); ++reel) {
      const auto icons = map.Items()[size_t(reel)].Integers();
      for (int row = 0; row < int(icons.size()); ++row) {
        if (icons[size_t(row)] != _icon) continue;
        Cell target;
        do
          target = {Draw(turn.call.game.random, stop.icons.size()),
                    Draw(turn.call.game.random, icons.size())};
        while (std::ranges::count(targets, target) > 0);
        targets.push_back(target);
        moves.push_back(Json::Object{{"source", std::vector{reel, row}},
                                     {"target", std::vector{target.reel, target.row}}});
      }
    }
    if (targets.empty()) return;
    SetIcons(stop, targets, _becomes);
    turn.slot.Evaluate(stop);
    stop.extra["transformation.move"] = moves;
  }

 private:
  const int _icon, _becomes;
};

}  // namespace

static const Feature::Registration<Fairies> registration("fairies");

}  // namespace backend
