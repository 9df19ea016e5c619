#include <algorithm>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"

namespace backend {

namespace {

// After a plain win the player may put it on a card that has to beat the dealer's: double or nothing, again
// and again. The offer stands until the next spin; each pick is booked at once.
//
//   "cards": 4   to pick from
class Dealer : public Feature {
 public:
  explicit Dealer(const Json& settings) : _cards(std::max<int64_t>(1, settings["cards"].Integer(1))) {}

  void OnSpin(Turn& turn, Round& round) const override {
    Json& offers = turn.state["offers"];
    offers.Remove("risk");
    turn.state.Remove("dealer");
    const int64_t coins = round.LineReward() * turn.state["bet"].Integer();
    if (coins == 0 || round.free || round.HasBonusGame() || round.FreeSpins() > 0) return;
    offers["risk"] = coins;
    round.choices["risk"] = coins;
  }

  // The win may have gone into another slot meanwhile.
  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    if (std::as_const(turn.state)["offers"]["risk"].Integer() > turn.call.player.Money())
      savedState["choices"].Remove("risk");
  }

  std::optional<Json::Object> Choose(Turn& turn, const std::string& choice, int64_t value) const override {
    if (choice != "risk" && choice != "picked") return {};
    Random& random = turn.call.game.random;
    const int64_t stake = std::as_const(turn.state)["offers"]["risk"].Integer();
    if (stake == 0) throw CommandError(WrongRequest, "Nothing to risk");
    if (stake > turn.call.player.Money()) throw CommandError(WrongRequest, "Not enough money");
    int64_t dealer = std::as_const(turn.state)["dealer"].Integer();
    if (choice == "risk") {
      if (dealer == 0) turn.state["dealer"] = dealer = DrawDealer(random);
      return Answer(choice, 0, {DealOf(dealer, random)});
    }

    if (dealer == 0 || value < 1 || value > _cards) throw CommandError(WrongRequest, "No such card");
    const bool isWon = Draw(random, 2) == 0;
    const auto picked =
        isWon ? dealer + 1 + Draw(random, size_t(joker - dealer)) : 2 + Draw(random, size_t(dealer - 2));
    Json::Array others;
    for (int64_t card = 1; card < _cards; ++card)
      others.push_back(CardOf(2 + Draw(random, joker - 1), random));
    Json::Array deals{Json::Object{
        {"dealer", CardOf(dealer, random)}, {"picked", CardOf(picked, random)}, {"others", others}}};
    turn.call.player.Pay(isWon ? stake : -stake);
    turn.state.Remove("dealer");
    if (isWon) {
      turn.state["offers"]["risk"] = 2 * stake;
      turn.state["dealer"] = dealer = DrawDealer(random);
      deals.push_back(DealOf(dealer, random));
    } else {
      turn.state["offers"].Remove("risk");
    }
    return Answer(choice, isWon ? stake : -stake, std::move(deals));
  }

 private:
  static constexpr int joker = 15;

  // Neither the lowest nor the highest, so that any pick may win or lose.
  static int64_t DrawDealer(Random& random) { return 4 + Draw(random, 9); }
  static std::string CardOf(int64_t value, Random& random) {
    return std::to_string(value) + (value == joker ? "" : std::string(1, "CDHS"[Draw(random, 4)]));
  }
  static Json DealOf(int64_t dealer, Random& random) {
    return Json::Object{{"dealer", CardOf(dealer, random)}, {"picked", ""}, {"others", Json::Array()}};
  }
  static Json::Object Answer(const std::string& key, int64_t coins, Json::Array deals) {
    return {{"key", key}, {"coins", coins}, {"extra", std::move(deals)}};
  }

  const int64_t _cards;
};

}  // namespace

static const Feature::Registration<Dealer> registration("dealer");

}  // namespace backend
