#include <algorithm>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// Now and then several kinds of icons all turn into one, and win together.
//
//   "icons": [1, 2, 3, 4], "becomes": 10
//   "least": 4        only where so many of them are seen
//   "oneIn": 5        of those spins
//   "key": "animals"  tells the client which cells turn, as [reel, row]
class Change : public Feature {
 public:
  explicit Change(const Json& settings)
      : _icons(settings["icons"].Integers()),
        _becomes(int(settings["becomes"].Integer(-1))),
        _least(settings["least"].Integer(1)),
        _oneIn(settings["oneIn"].Integer(1)),
        _key(settings["key"].Text()) {
    if (_icons.empty() || _oneIn < 1 || _least < 1)
      throw std::invalid_argument("Changes nothing: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    std::vector<Cell> cells;
    for (const int icon : _icons) std::ranges::copy(FindIcon(stop, icon), std::back_inserter(cells));
    if (std::ssize(cells) < _least || Draw(turn.call.game.random, size_t(_oneIn)) > 0) return;
    std::ranges::sort(cells);
    Stop changed = stop;
    SetIcons(changed, cells, _becomes);
    stop.left = changed.icons;
    WinAs(turn.slot, stop, std::move(changed));
    stop.extra[_key] = WriteCells(cells);
  }

 private:
  const std::vector<int> _icons;
  const int _becomes;
  const int64_t _least, _oneIn;
  const std::string _key;
};

}  // namespace

static const Feature::Registration<Change> registration("change");

}  // namespace backend
