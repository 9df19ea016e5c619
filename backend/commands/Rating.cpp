#include "../Game.h"
#include "Duel.h"

namespace backend {

// The player's record["rating"] holds when they were last asked to rate the game ("askedAt"), and whether
// they have answered ("isDone"). Testers are asked only after "set rating.asks true".

static bool IsInGoodMood(const SpinOutcome& outcome) {
  constexpr int64_t largeWin = 10, firstLevel = 6;
  const int64_t totalBet = outcome.bet * int64_t(outcome.slot.lines.size());
  return outcome.cost > 0 && outcome.levels == 0 && outcome.reward >= largeWin * totalBet &&
         outcome.call.player.Level() >= firstLevel && !IsInDuel(outcome);
}

// After a large win, but not with a new level, nor while such a win brings an offer of letters. Who doesn't
// answer is asked again a month later.
static void AskForRating(SpinOutcome& outcome) {
  constexpr Moment pause = 30 * 86'400;
  const Json& rating = std::as_const(outcome.call.player.record)["rating"];
  const bool asks = outcome.call.game.hasCalendar || rating["asks"].Truth();
  if (!asks || rating["isDone"].Truth() || !IsInGoodMood(outcome)) return;
  if (!rating["askedAt"].IsNull() && outcome.call.now - rating["askedAt"].Integer() < pause) return;
  const Json& email = std::as_const(outcome.call.player.record)["email"];
  const bool asksForLetters = outcome.call.game.hasCalendar || email["asks"].Truth();
  const bool isOffered = email["address"].Text().empty() && outcome.call.now < email["promoUntil"].Integer();
  if (asksForLetters && isOffered) return;
  outcome.call.player.record["rating"]["askedAt"] = outcome.call.now;
  outcome.notifications.push_back(Json::Object{{"type", "rateUs"}});
}

static Json::Object TakeAnswer(Call& call) {
  const Json& action = call.arguments["action"];
  if (action == "rate" || action == "support") call.player.record["rating"]["isDone"] = true;
  return {};
}

static const Commands commands{{"support.rateUs", TakeAnswer}};
static const SpinListener listener(AskForRating);

}  // namespace backend
