#include <algorithm>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// Now and then some reels turn wild in a free spin, while all stand still for a respin.
//
//   "becomes": 9
//   "oneIn": 4                 free spins
//   "counts": [1, 1, 2]        how many reels: one of these
//   "key": "musketeers.flag"   tells the client in the respin which they are
class Flags : public Feature {
 public:
  explicit Flags(const Json& settings)
      : _becomes(int(settings["becomes"].Integer(-1))),
        _oneIn(settings["oneIn"].Integer()),
        _counts(settings["counts"].Integers()),
        _key(settings["key"].Text()) {
    if (_oneIn < 1 || _counts.empty()) throw std::invalid_argument("Never comes: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    Random& random = turn.call.game.random;
    if (!round.free || Draw(random, size_t(_oneIn)) > 0) return;
    Stop next = round.spin.back();
    std::vector<int> reels(next.icons.size());
    for (size_t reel = 0; reel < reels.size(); ++reel) reels[reel] = int(reel);
    std::ranges::shuffle(reels, random);
    reels.resize(std::min(reels.size(), size_t(DrawFrom(random, _counts))));
    std::ranges::sort(reels);
    for (const int reel : reels) std::ranges::fill(next.icons[size_t(reel)], _becomes);
    next.extra = Json::Object{{_key, reels}};
    AddRespin(turn.slot, round, std::move(next));
  }

 private:
  const int _becomes;
  const int64_t _oneIn;
  const std::vector<int> _counts;
  const std::string _key;
};

}  // namespace

static const Feature::Registration<Flags> registration("flags");

}  // namespace backend
