#include <algorithm>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A reel full of one icon may win some coins beside the lines.
//
//   "icons": [1, 2]
//   "rewards": [1, 2, 5]   in total bets: one of these, every other time
//   "key": "werewolfAndVampire.extraReward"   tells the client how many coins; below zero, how many it missed
class Stack : public Feature {
 public:
  explicit Stack(const Json& settings)
      : _icons(settings["icons"].Integers()),
        _rewards(settings["rewards"].Integers()),
        _key(settings["key"].Text()) {
    if (_rewards.empty()) throw std::invalid_argument("Wins nothing: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    const bool hasMore = round.free || round.FreeSpins() > 0 || stop.bonusGame;
    if (hasMore || std::ranges::none_of(stop.icons, [&](const auto& reel) { return IsFull(reel); })) return;
    Random& random = turn.call.game.random;
    const int64_t reward = DrawFrom(random, _rewards) * turn.TotalBet();
    stop.extra[_key] = Draw(random, 2) == 0 ? reward : -reward;
  }

 private:
  bool IsFull(const std::vector<int>& reel) const {
    return std::ranges::any_of(_icons,
                               [&](int icon) { return std::ranges::count(reel, icon) == std::ssize(reel); });
  }

  const std::vector<int> _icons, _rewards;
  const std::string _key;
};

}  // namespace

static const Feature::Registration<Stack> registration("stack");

}  // namespace backend
