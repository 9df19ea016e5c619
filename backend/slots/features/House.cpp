#include <algorithm>
#include <stdexcept>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// A chest that grows, and a bonus game in a house of doors where it can be found. The game's outcome comes
// whole with the spin: doors are opened until a soldier or the chest stands behind one.
//
//   "icon": 11, "percent": 25    of the total bet, that each such icon puts into the chest
//   "floors": [[2, 3, "stairs", "soldier", "chest"], [5, "stairs", "soldier", "chest"], ["chest", "chest",
//   "chest"]]
//                                behind the doors of each floor; numbers are total bets
//
// The client reads "musketeers.chest" and "musketeers.bonusGame".
class House : public Feature {
 public:
  explicit House(const Json& settings)
      : _icon(int(settings["icon"].Integer(-1))), _percent(settings["percent"].Integer()) {
    for (const Json& floor : settings["floors"].Items()) _floors.push_back(floor.Items());
    const auto leadsUp = [](const Json::Array& floor) {
      return std::ranges::count(floor, Json("stairs")) > 0;
    };
    if (_floors.empty() || _floors.front().empty() || leadsUp(_floors.back()))
      throw std::invalid_argument("Leads nowhere: " + settings.Write());
  }

  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    Json& chest = turn.state["chest"];
    const auto icons = int64_t(FindIcon(round.spin.front(), _icon).size());
    chest += icons * turn.TotalBet() * _percent / 100;
    round.spin.front().extra[chestKey] = chest;  // the player finds it as full as it is seen
    if (round.HasBonusGame()) Enter(turn, stop);
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    savedState["extra"][chestKey] = std::as_const(turn.state)["chest"].Integer();
  }

 private:
  static constexpr const char* chestKey = "musketeers.chest";

  void Enter(Turn& turn, Stop& stop) const {
    Json::Array steps, couldBe;
    int64_t reward = 0;
    for (size_t floor = 0; floor < _floors.size(); ++floor) {
      auto doors = _floors[floor];
      do std::ranges::shuffle(doors, turn.call.game.random);
      while (floor == 0 && !IsMoney(doors.front()));
      Json::Array all;
      for (const Json& door : doors) all.push_back(Describe(door, "value"));
      couldBe.push_back(all);
      const auto last = std::ranges::find_if_not(doors, IsMoney);
      for (auto door = doors.begin(); door != last; ++door) {
        steps.push_back(Describe(*door, "amount"));
        reward += door->Integer() * turn.TotalBet();
      }
      if (last == doors.end()) break;
      steps.push_back(Describe(*last, "amount"));
      if (*last == "chest") reward += std::exchange(turn.state["chest"], 0).Integer();
      if (*last != "stairs") break;
    }
    stop.extra["musketeers.bonusGame"] =
        Json::Object{{"steps", steps}, {"couldBe", couldBe}, {"reward", reward}};
  }

  static bool IsMoney(const Json& door) { return door.Text().empty(); }
  static Json Describe(const Json& door, const char* amount) {
    if (IsMoney(door)) return Json::Object{{"type", "money"}, {amount, door}};
    return Json::Object{{"type", door}};
  }

  const int _icon;
  const int64_t _percent;
  std::vector<Json::Array> _floors;
};

}  // namespace

static const Feature::Registration<House> registration("house");

}  // namespace backend
