#include <algorithm>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// An icon on one reel makes another reel spin once more while all others stand still.
//
//   "icon": 9, "reel": 2
//   "key": "rarure777.respin"           tells the client which reel it is
//   "totalKey": "rarure777.totalReward" what both spins have won, in coins
class Rerun : public Feature {
 public:
  explicit Rerun(const Json& settings)
      : _icon(int(settings["icon"].Integer(-1))),
        _reel(int(settings["reel"].Integer(-1))),
        _key(settings["key"].Text()),
        _totalKey(settings["totalKey"].Text()) {}

  void OnSpin(Turn& turn, Round& round) const override {
    const Stop& last = round.spin.back();
    const bool hasMore = round.FreeSpins() > 0 || last.bonusGame;
    const auto cells = FindIcon(last, _icon);
    if (hasMore || std::ranges::none_of(cells, [&](const Cell& cell) { return cell.reel == _reel; })) return;

    Random& random = turn.call.game.random;
    const auto& strips = turn.slot.Strips(round.free);
    int reel = Draw(random, strips.size() - 1);
    reel += reel >= _reel;
    auto offsets = last.offsets;
    offsets[size_t(reel)] = Draw(random, strips[size_t(reel)].size());
    Stop next = turn.slot.StopAt(std::move(offsets), round.free);
    next.extra[_key] = reel;
    round.spin.push_back(std::move(next));
    if (const int64_t reward = round.LineReward())
      round.spin.back().extra[_totalKey] = reward * turn.state["bet"].Integer();
  }

 private:
  const int _icon, _reel;
  const std::string _key, _totalKey;
};

}  // namespace

static const Feature::Registration<Rerun> registration("rerun");

}  // namespace backend
