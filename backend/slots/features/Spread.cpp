#include <map>
#include <stdexcept>

#include "../Feature.h"

namespace backend {

namespace {

// An icon changes what lies beside it, up to the edge of the reels.
//
//   "icon": 11, "to": "right"   or "left", "up", "down", "reel" (both up and down)
//   "icons": {"11": "right", "12": "left"}   several that do it together
//   "becomes": 9
//   "respin": true              the reels stand still and show the change in a respin; without it the cells
//                               keep their icons and only count as the other one
//   "in": "free"                only in free spins; "paid" only in others
//   "key": "wilds"              tells the client where the spreading icons are, as [reel, row]
//   "plain": true               tells only that there are some, as [{}]
class Spread : public Feature {
 public:
  explicit Spread(const Json& settings)
      : _becomes(int(settings["becomes"].Integer(-1))),
        _isRespin(settings["respin"].Truth()),
        _onlyInFreeSpins(settings["in"] == "free"),
        _onlyInPaidSpins(settings["in"] == "paid"),
        _key(settings["key"].Text()),
        _isPlain(settings["plain"].Truth()) {
    for (const auto& [icon, way] : settings["icons"].Members()) _reaches[std::stoi(icon)] = ReadReach(way);
    if (_reaches.empty()) _reaches[int(settings["icon"].Integer(-1))] = ReadReach(settings["to"]);
  }

  void OnSpin(Turn& turn, Round& round) const override {
    if (round.free ? _onlyInPaidSpins : _onlyInFreeSpins) return;
    if (_isRespin) {
      Stop next = round.spin.back();
      if (!Change(next, round.spin.back())) return;
      next.extra = {};
      AddRespin(turn.slot, round, std::move(next));
      return;
    }
    for (Stop& stop : round.spin) {
      Stop changed = stop;
      if (!Change(changed, stop)) continue;
      WinAs(turn.slot, stop, std::move(changed));
    }
  }

 private:
  struct Reach {
    bool left, right, up, down;
  };
  static Reach ReadReach(const Json& way) {
    static const std::map<std::string, Reach> reaches{{"right", {0, 1, 0, 0}},
                                                      {"left", {1, 0, 0, 0}},
                                                      {"up", {0, 0, 1, 0}},
                                                      {"down", {0, 0, 0, 1}},
                                                      {"reel", {0, 0, 1, 1}}};
    const auto reach = reaches.find(way.Text());
    if (reach == reaches.end()) throw std::invalid_argument("Spreads nowhere: " + way.Write());
    return reach->second;
  }

  bool Change(Stop& changed, Stop& stop) const {
    std::vector<Cell> all;
    for (const auto& [icon, reach] : _reaches) {
      const auto sources = FindIcon(stop, icon);
      for (const Cell& source : sources) SetIcons(changed, CellsFrom(source, reach, stop), _becomes);
      all.insert(all.end(), sources.begin(), sources.end());
    }
    if (!all.empty() && !_key.empty())
      stop.extra[_key] = _isPlain ? Json(Json::Array{Json::Object()}) : WriteCells(all);
    return !all.empty();
  }

  static std::vector<Cell> CellsFrom(const Cell& source, const Reach& reach, const Stop& stop) {
    const int reels = int(stop.icons.size()), rows = int(stop.icons[source.reel].size());
    std::vector<Cell> cells{source};
    for (int reel = 0; reel < reels; ++reel)
      if ((reach.left && reel < source.reel) || (reach.right && reel > source.reel))
        cells.push_back({reel, source.row});
    for (int row = 0; row < rows; ++row)
      if ((reach.up && row < source.row) || (reach.down && row > source.row))
        cells.push_back({source.reel, row});
    return cells;
  }

  const int _becomes;
  const bool _isRespin, _onlyInFreeSpins, _onlyInPaidSpins;
  const std::string _key;
  const bool _isPlain;
  std::map<int, Reach> _reaches;  // by icon
};

}  // namespace

static const Feature::Registration<Spread> registration("spread");

}  // namespace backend
