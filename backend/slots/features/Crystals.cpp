#include <algorithm>
#include <stdexcept>
#include <tuple>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// In free spins icons are collected as they burst in a cascade. With enough of a kind all its icons rise to
// the next level, where they are other icons, which pay more. Stands behind "cascade" in a slot's list.
//
//   "icons": [11, 12]     the kinds; those of the next level have the numbers 21, 22, and so on
//   "needs": [5, 12]      how many lead to the second level, to the third, ...
//   "explosions": "key"   under which the cascade tells which cells burst
//
// The client reads each kind's state under its number: level "l", collected "v", needed "n", and whether
// there is a next level, "n2".
class Crystals : public Feature {
 public:
  explicit Crystals(const Json& settings)
      : _icons(settings["icons"].Integers()),
        _needs(settings["needs"].Integers()),
        _explosions(settings["explosions"].Text()) {
    if (_icons.empty() || _needs.empty())
      throw std::invalid_argument("Collects nothing: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    Json& counts = turn.state["crystals"];
    if (!round.free) {
      counts = Json::Object();
      if (round.FreeSpins() > 0) Tell(counts, counts, round.spin.back().extra);
      return;
    }
    for (Stop& stop : round.spin) {
      const Json before = counts;
      const auto burst = ReadCells(std::as_const(stop.extra)[_explosions]);
      std::vector<int> collected;
      for (const auto& [reel, row] : burst) collected.push_back(stop.icons[size_t(reel)][size_t(row)]);
      Raise(turn.slot, counts, stop);
      for (const int kind : _icons) {
        Json& count = counts[std::to_string(kind)];
        count += std::ranges::count(collected, kind);
      }
      Tell(before, counts, stop.extra);
    }
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    if (turn.HasFreeSpins()) Tell(turn.state["crystals"], turn.state["crystals"], savedState["extra"]);
  }

 private:
  // The icons of the stop are those of the levels that the player had reached before it.
  void Raise(const Slot& slot, const Json& counts, Stop& stop) const {
    for (auto& reel : stop.icons)
      for (int& icon : reel)
        if (std::ranges::count(_icons, icon) > 0) icon += 10 * (LevelOf(CountOf(counts, icon)) - 1);
    const auto [freeSpins, bonusGame, respin] = std::tuple(stop.freeSpins, stop.bonusGame, stop.respin);
    slot.Evaluate(stop);
    std::tie(stop.freeSpins, stop.bonusGame, stop.respin) = std::tuple(freeSpins, bonusGame, respin);
  }

  // The client lets a kind rise by itself when it has enough.
  void Tell(const Json& before, const Json& counts, Json& extra) const {
    for (const int kind : _icons) {
      const int64_t count = CountOf(counts, kind);
      const int level = LevelOf(CountOf(before, kind)), top = int(_needs.size()) + 1;
      extra[std::to_string(kind)] = Json::Object{{"l", level},
                                                 {"v", count},
                                                 {"n", _needs[size_t(std::min(level, top - 1) - 1)]},
                                                 {"n2", level < top ? _needs.back() : 0}};
    }
  }

  static int64_t CountOf(const Json& counts, int kind) { return counts[std::to_string(kind)].Integer(); }
  int LevelOf(int64_t count) const {
    return 1 + int(std::ranges::count_if(_needs, [&](int need) { return count >= need; }));
  }

  const std::vector<int> _icons, _needs;
  const std::string _explosions;
};

}  // namespace

static const Feature::Registration<Crystals> registration("crystals");

}  // namespace backend
