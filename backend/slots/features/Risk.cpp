#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// After a plain win the player may guess a colour, 0 or 1, to double it or lose it. The offer stands until
// the next spin. This feature has no settings.
class Risk : public Feature {
 public:
  explicit Risk(const Json&) {}

  void OnSpin(Turn& turn, Round& round) const override {
    Json& offers = turn.state["offers"];
    offers.Remove(key);
    const int64_t coins = round.LineReward() * turn.state["bet"].Integer();
    if (coins == 0 || round.free || round.HasBonusGame() || round.FreeSpins() > 0) return;
    offers[key] = coins;
    round.choices[key] = coins;
  }

  // The win may have gone into another slot meanwhile.
  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    if (std::as_const(turn.state)["offers"][key].Integer() > turn.call.player.Money())
      savedState["choices"].Remove(key);
  }

  std::optional<Json::Object> Choose(Turn& turn, const std::string& choice, int64_t colour) const override {
    const int64_t coins = std::as_const(turn.state)["offers"][key].Integer();
    if (choice != key) return {};
    if (coins == 0 || colour < 0 || colour > 1) throw CommandError(WrongRequest, "Nothing to risk");
    if (coins > turn.call.player.Money()) throw CommandError(WrongRequest, "Not enough money");
    turn.state["offers"].Remove(key);
    const bool isWon = Draw(turn.call.game.random, 2) == colour;
    turn.call.player.Pay(isWon ? coins : -coins);
    return Json::Object{{"extra", Json::Object{{"win", isWon}, {"reward", isWon ? coins : 0}}}};
  }

 private:
  static constexpr const char* key = "risk";
};

}  // namespace

static const Feature::Registration<Risk> registration("risk");

}  // namespace backend
