#include <stdexcept>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// In free spins one huge icon covers whole reels: what turns below it counts as that icon.
//
//   "icons": [11, 12, 13]      the spin that wins the free spins draws one
//   "reels": [1, 2, 3]
//   "key": "freeSpin.icon"     tells the client which
class Cover : public Feature {
 public:
  explicit Cover(const Json& settings)
      : _icons(settings["icons"].Integers()),
        _reels(settings["reels"].Integers()),
        _key(settings["key"].Text()) {
    if (_icons.empty()) throw std::invalid_argument("Covers with nothing: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    if (round.free) {
      for (Stop& stop : round.spin) CoverReels(turn, stop);
    } else if (round.FreeSpins() > 0) {
      const int icon = DrawFrom(turn.call.game.random, _icons);
      round.spin.back().extra[_key] = turn.state["cover"] = icon;
    }
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    const Json& icon = std::as_const(turn.state)["cover"];
    if (!icon.IsNull() && turn.HasFreeSpins()) savedState["extra"][_key] = icon;
  }

 private:
  void CoverReels(const Turn& turn, Stop& stop) const {
    Stop covered = stop;
    for (const int reel : _reels)
      for (int& icon : covered.icons.at(size_t(reel)))
        icon = int(std::as_const(turn.state)["cover"].Integer(_icons.front()));
    WinAs(turn.slot, stop, std::move(covered));
  }

  const std::vector<int> _icons, _reels;
  const std::string _key;
};

}  // namespace

static const Feature::Registration<Cover> registration("cover");

}  // namespace backend
