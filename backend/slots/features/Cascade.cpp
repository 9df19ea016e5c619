#include <algorithm>

#include "../Feature.h"

namespace backend {

namespace {

// Icons that win go, those above slide down, and new ones come from the strip, as long as that wins again.
//
//   "in": "free"                                 only in free spins
//   "key": "explosions"                          tells the client which cells go
//   "freeSpins": [0, 0, 5, 10],                  what each respin of a chain gives, the first one first; the
//   "freeSpinsKey": "pirates.freeSpinsOnRespins" last one is for all that follow. The client reads them there
class Cascade : public Feature {
 public:
  explicit Cascade(const Json& settings)
      : _onlyInFreeSpins(settings["in"] == "free"),
        _key(settings["key"].Text()),
        _freeSpins(settings["freeSpins"].Integers()),
        _freeSpinsKey(settings["freeSpinsKey"].Text()) {}

  void OnSpin(Turn& turn, Round& round) const override {
    if (_onlyInFreeSpins && !round.free) return;
    constexpr int longestChain = 50;  // some strips would win for ever
    for (int respin = 0; respin < longestChain && round.spin.back().reward > 0; ++respin) {
      const auto cells = WinningCells(turn.slot, round.spin.back());
      if (!_key.empty()) round.spin.back().extra[_key] = WriteCells(cells);
      AddRespin(turn.slot, round, Fall(turn.slot.Strips(round.free), round.spin.back(), cells));
      if (!_freeSpins.empty())
        round.spin.back().freeSpins += _freeSpins[std::min(size_t(respin), _freeSpins.size() - 1)];
    }
  }

  void OnOpen(Turn&, Json& configuration, Json&) const override {
    if (!_freeSpinsKey.empty()) configuration["extra"][_freeSpinsKey] = _freeSpins;
  }

 private:
  static Stop Fall(const std::vector<std::vector<int>>& strips, const Stop& stop,
                   const std::vector<Cell>& cells) {
    Stop next{.offsets = stop.offsets, .icons = {}};
    for (int reel = 0; reel < int(stop.icons.size()); ++reel) {
      std::vector<int> icons;
      for (int row = 0; row < int(stop.icons[reel].size()); ++row)
        if (!std::ranges::count(cells, Cell{reel, row})) icons.push_back(stop.icons[reel][row]);
      const auto& strip = strips[reel];
      int& offset = next.offsets[reel];
      while (icons.size() < stop.icons[reel].size()) {
        offset = (offset > 0 ? offset : int(strip.size())) - 1;
        icons.insert(icons.begin(), strip[offset]);
      }
      next.icons.push_back(std::move(icons));
    }
    return next;
  }

  const bool _onlyInFreeSpins;
  const std::string _key;
  const std::vector<int> _freeSpins;
  const std::string _freeSpinsKey;
};

}  // namespace

static const Feature::Registration<Cascade> registration("cascade");

}  // namespace backend
