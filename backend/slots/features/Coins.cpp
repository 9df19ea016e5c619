#include <algorithm>
#include <stdexcept>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// Icons that hold coins, which are a part of what the spin wins.
//
//   "icon": 9, "least": 2       on so many cells at least
//   "values": [1, 2, 5]         in total bets; one of them is drawn for each
//   "in": "paid"                not in free spins
//   "key": "indians.wild"       tells the client the cells as "coordinates", and "rewards"; with
//   "points": true              the same as [{"point": cell, "reward": coins}], also when there are none, and
//                               when the slot is opened
class Coins : public Feature {
 public:
  explicit Coins(const Json& settings)
      : _icon(int(settings["icon"].Integer(-1))),
        _least(size_t(std::max<int64_t>(1, settings["least"].Integer(1)))),
        _values(settings["values"].Integers()),
        _onlyInPaidSpins(settings["in"] == "paid"),
        _key(settings["key"].Text()),
        _isByPoints(settings["points"].Truth()) {
    if (_values.empty()) throw std::invalid_argument("Holds nothing: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    auto cells = FindIcon(stop, _icon);
    if (cells.size() < _least || (round.free && _onlyInPaidSpins)) cells.clear();
    std::vector<int64_t> rewards;
    for ([[maybe_unused]] const Cell& cell : cells) {
      const int value = DrawFrom(turn.call.game.random, _values);
      stop.reward += value * int64_t(turn.slot.lines.size());
      rewards.push_back(value * turn.TotalBet());
    }
    if (_isByPoints) {
      Json::Array points;
      for (size_t i = 0; i < cells.size(); ++i)
        points.push_back(
            Json::Object{{"point", Json::Array{cells[i].reel, cells[i].row}}, {"reward", rewards[i]}});
      stop.extra[_key] = turn.state["coins"] = points;
    } else if (!cells.empty()) {
      stop.extra[_key] = Json::Object{{"coordinates", WriteCells(cells)},
                                      {"rewards", Json::Array(rewards.begin(), rewards.end())}};
    }
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    if (_isByPoints)
      savedState["extra"][_key] = Json(Json::Array(std::as_const(turn.state)["coins"].Items()));
  }

 private:
  const int _icon;
  const size_t _least;
  const std::vector<int> _values;
  const bool _onlyInPaidSpins;
  const std::string _key;
  const bool _isByPoints;
};

}  // namespace

static const Feature::Registration<Coins> registration("coins");

}  // namespace backend
