#include <algorithm>

#include "../Events.h"
#include "../Game.h"
#include "../slots/SpinListener.h"

namespace backend {

static const OnlyIn projects{Project::Velmora, Project::Cobbleton};

namespace {

// After a win the player may bet it on the colour of the next card, as often as they like. The event's state
// holds what is at "stake", whether the last spin was a free one ("inSeries"), and the "cards" so far, the
// oldest first; 1 is red. A tester may say which colour comes "next".
//
// Each guess is booked at once, so that nothing is lost or owed when the player leaves in the middle: what
// they had doubled by then is theirs.
constexpr size_t cardsShown = 4;

int DrawColour(Game& game) { return int(Draw(game.random, 2)); }

Json::Object Begin(const Playing& who) {
  Json::Array cards;
  for (size_t i = 0; i < cardsShown; ++i) cards.push_back(DrawColour(who.game));
  return {{"stake", 0}, {"cards", cards}};
}
Json::Object Describe(const Playing&, const Json&) { return {}; }

const TimedEvent doubleOrNothing{"double", Begin, Describe};

// The picks of a bonus game add to what the spin has won, and free spins to the others of their series.
void PutAtStake(SpinOutcome& outcome) {
  Json* const state = doubleOrNothing.Find(outcome.call);
  if (!state) return;
  const bool goesOn = outcome.isPick || (outcome.round.free && std::as_const(*state)["inSeries"].Truth());
  if (!outcome.isPick) (*state)["inSeries"] = outcome.round.free;
  const int64_t before = goesOn ? (*state)["stake"].Integer() : 0;
  (*state)["stake"] = before + outcome.reward;
  // The client adds the bonus games by itself, once the player has seen their end.
  const int64_t told = before + outcome.ReelReward();
  if (!outcome.isPick && told > 0)
    outcome.notifications.push_back(Json::Object{{"type", "eventDoubleSpinReward"}, {"reward", told}});
}

Json::Object DescribeStake(const Json& state) {
  return {{"reward", state["stake"]}, {"prevCards", state["cards"]}};
}

Json::Object Configuration(Call& call) { return doubleOrNothing.Reply(call); }
Json::Object Stake(Call& call) { return DescribeStake(doubleOrNothing.Require(call)); }

Json::Object Choose(Call& call) {
  Json& state = doubleOrNothing.Require(call);
  const int64_t stake = state["stake"].Integer(), guess = call.arguments["color"].Integer(-1);
  if (stake <= 0 || (guess != 0 && guess != 1)) throw CommandError(WrongRequest, "Nothing is at stake");
  if (stake > call.player.Money()) throw CommandError(WrongRequest, "Not enough money");

  const int64_t card = std::as_const(state)["next"].Integer(DrawColour(call.game));
  state.Remove("next");
  Json::Array cards = state["cards"].Items();
  cards.push_back(card);
  cards.erase(cards.begin(), cards.end() - cardsShown);
  state["cards"] = cards;

  const bool isWon = card == guess;
  call.player.Pay(isWon ? stake : -stake);
  state["stake"] = isWon ? stake * 2 : 0;
  Json::Object result = DescribeStake(state);
  result["win"] = isWon;
  result["isRed"] = card == 1;
  return {{"choose", result}, {"user", call.game.ProfileOf(call.player)}};
}

// Also when the event is over.
Json::Object Collect(Call& call) {
  if (Json* const state = doubleOrNothing.Find(call)) (*state)["stake"] = 0;
  return call.game.ProfileOf(call.player);
}

const SpinListener listener(PutAtStake);
const Commands commands{{"eventDouble.configurationGeneral", Configuration},
                        {"eventDouble.configurationWindow", Stake},
                        {"eventDouble.choose", Choose},
                        {"eventDouble.collect", Collect}};

}  // namespace

}  // namespace backend
