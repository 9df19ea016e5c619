#include <stdexcept>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// The spin that wins free spins draws an icon. In them it fills each reel on which it is seen, once it is
// seen on enough of them.
//
//   "icons": [1, 2, 3]   "reels": 3
//
// The client reads "freeSpin.icon" and "freeSpin.icons", and in "reels" and "icon" what has been filled.
class Special : public Feature {
 public:
  explicit Special(const Json& settings) : _icons(settings["icons"].Integers()) {
    if (_icons.empty()) throw std::invalid_argument("Nothing special: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    if (round.free) {
      for (Stop& stop : round.spin) Fill(turn, stop);
    } else if (round.FreeSpins() > 0) {
      const int icon = DrawFrom(turn.call.game.random, _icons);
      turn.state["special"] = icon;
      round.spin.back().extra["freeSpin.icon"] = icon;
      round.spin.back().extra[key] = std::vector{icon};
    }
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    if (turn.HasFreeSpins()) savedState["extra"][key] = std::vector{IconOf(turn)};
  }

 private:
  static constexpr const char* key = "freeSpin.icons";

  int IconOf(const Turn& turn) const {
    return int(std::as_const(turn.state)["special"].Integer(_icons.front()));
  }
  void Fill(const Turn& turn, Stop& stop) const {
    const int icon = IconOf(turn);
    stop.extra[key] = std::vector{icon};
    std::vector<int> reels;
    for (const Cell& cell : FindIcon(stop, icon))
      if (reels.empty() || reels.back() != cell.reel) reels.push_back(cell.reel);
    Stop filled = stop;
    for (const int reel : reels)
      for (int& shown : filled.icons[size_t(reel)]) shown = icon;
    turn.slot.Evaluate(filled);
    if (filled.reward <= stop.reward) return;
    stop.lines = filled.lines;
    stop.reward = filled.reward;
    stop.extra["reels"] = reels;
    stop.extra["icon"] = icon;
  }

  const std::vector<int> _icons;
};

}  // namespace

static const Feature::Registration<Special> registration("special");

}  // namespace backend
