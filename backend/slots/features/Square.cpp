#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// Now and then one icon fills whole reels. Free spins, and spins that win some or a bonus game, have none.
//
//   "icons": [1, 2, 3]   one of which it is
//   "reels": [0, 1, 2]
//   "oneIn": 60          spins
//   "key": "square"      tells the client, as {"reels": [0, 1, 2], "icon": 1}
//   "isPlain": true      tells it the icon alone
class Square : public Feature {
 public:
  explicit Square(const Json& settings)
      : _icons(settings["icons"].Integers()),
        _reels(settings["reels"].Integers()),
        _oneIn(settings["oneIn"].Integer()),
        _key(settings["key"].Text()),
        _isPlain(settings["isPlain"].Truth()) {
    if (_icons.empty() || _oneIn < 1) throw std::invalid_argument("Never comes: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    if (round.free || round.FreeSpins() > 0 || stop.bonusGame) return;
    if (Draw(turn.call.game.random, size_t(_oneIn)) > 0) return;
    const int icon = DrawFrom(turn.call.game.random, _icons);
    for (const int reel : _reels)
      for (int& cell : stop.icons.at(size_t(reel))) cell = icon;
    turn.slot.Evaluate(stop);
    stop.extra[_key] = _isPlain ? Json(icon) : Json::Object{{"reels", _reels}, {"icon", icon}};
  }

 private:
  const std::vector<int> _icons, _reels;
  const int64_t _oneIn;
  const std::string _key;
  const bool _isPlain;
};

}  // namespace

static const Feature::Registration<Square> registration("square");

}  // namespace backend
