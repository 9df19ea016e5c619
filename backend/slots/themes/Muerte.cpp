#include <algorithm>
#include <iterator>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"
#include "../Theme.h"

namespace backend {

namespace {

// Unpainted skulls on the reels all become one icon, which the spin before has named. Three bonus icons open
// a wheel, on which the player finds free spins, with an icon that all skulls then become, or paper animals
// full of sweets. Chance has decided before he turns it.
//
// The state's "nextIcon" is what the skulls become.
class Muerte : public Theme {
 public:
  Slot::Spin Play(Turn& turn, bool free) const override {
    Slot::Spin spin = Theme::Play(turn, free);
    for (Stop& stop : spin) {
      SetIcons(stop, FindIcon(stop, unpainted), NextIcon(turn));
      turn.slot.Evaluate(stop);
    }
    return spin;
  }

  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.back();
    const bool goesOn = round.free && turn.state["freeSpinsLeft"].Integer() > 1;
    if (!goesOn) turn.state.Remove("nextIcon");
    stop.extra[nextIconKey] = NextIcon(turn);
    if (!stop.bonusGame || round.free) return;
    Json wheel = MakeWheel(turn);
    round.choices[GameKey()] = Json::Array{wheel};
    turn.state["bonusGame"] = std::move(wheel);
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    savedState["extra"][nextIconKey] = NextIcon(turn);
    const Json& wheel = std::as_const(turn.state)["bonusGame"];
    if (!wheel.IsNull()) savedState["choices"][GameKey()] = Json::Array{wheel};
  }

  // The player has seen where the wheel stops.
  Json::Object Choose(Turn& turn, const std::string& key, int64_t) const override {
    const Json wheel = std::as_const(turn.state)["bonusGame"];
    if (wheel.IsNull() || key != GameKey()) throw CommandError(WrongRequest, "Nothing to choose");
    turn.state.Remove("bonusGame");
    const int64_t freeSpins = wheel["freeSpins"].Integer();
    if (freeSpins > 0) turn.state["nextIcon"] = wheel["icon"];
    turn.state["freeSpinsLeft"] += freeSpins;
    turn.call.player.Pay(wheel["bonusGame"]["reward"].Integer());
    return {{"freeSpinsEarned", freeSpins}, {"notifications", Json::Array()}};
  }

  void PlayGame(Turn& turn) const override {
    if (!std::as_const(turn.state)["bonusGame"].IsNull()) Choose(turn, GameKey(), 0);
  }

 protected:
  std::string GameKey() const override { return "deadDay.wheel"; }

 private:
  static constexpr int unpainted = 10;
  static constexpr auto nextIconKey = "deadDay.nextIcon";

  static int NextIcon(Turn& turn) {
    constexpr int paints = 8;
    Json& icon = turn.state["nextIcon"];
    if (icon.IsNull()) icon = 1 + Draw(turn.call.game.random, paints);
    return int(icon.Integer());
  }

  static Json MakeWheel(Turn& turn) {
    constexpr struct {
      int icon, freeSpins;  // none for the paper animals
    } sectors[] = {{1, 7}, {0, 0}, {4, 12}, {0, 0}, {3, 9}, {0, 0}, {2, 8}, {0, 0}, {4, 10}, {0, 0}};
    Json wheel = Json::Object();
    for (const auto& [icon, freeSpins] : sectors)
      wheel["sectors"].Add(freeSpins > 0
                               ? Json::Object{{"type", "freeSpins"}, {"icon", icon}, {"count", freeSpins}}
                               : Json::Object{{"type", "bonusGame"}});
    const int sector = Draw(turn.call.game.random, std::size(sectors));
    wheel["sector"] = sector;
    if (sectors[sector].freeSpins > 0) {
      wheel["icon"] = sectors[sector].icon;
      wheel["freeSpins"] = sectors[sector].freeSpins;
    } else {
      wheel["bonusGame"] = FillAnimals(turn);
    }
    return wheel;
  }

  // The player breaks one after another until he finds nothing.
  static Json FillAnimals(Turn& turn) {
    constexpr int sweets[] = {2, 3, 4, 5, 6, 8, 10, 12, 20};
    constexpr int fewest = 3;
    const auto draw = [&] {
      const int value = DrawFrom(turn.call.game.random, sweets);
      return Json::Object{{"type", "points"}, {"value", value}};
    };
    Json::Array steps, couldBe;
    int64_t bets = 0;
    for (int i = fewest + Draw(turn.call.game.random, 4); i > 0; --i) {
      steps.push_back(draw());
      bets += steps.back()["value"].Integer();
    }
    for (int i = 0; i < 3; ++i) couldBe.push_back(draw());
    return Json::Object{{"steps", steps}, {"couldBe", couldBe}, {"reward", bets * turn.TotalBet()}};
  }
};

}  // namespace

static const Theme::Registration<Muerte> registration("muerte");

}  // namespace backend
