#include <regex>

#include "../Game.h"
#include "../Rewards.h"
#include "Duel.h"

namespace backend {

// The record's "email" holds "address", "confirmed", "rewarded", "sentIn" (the session in which the letter
// went out), "promoUntil" (who subscribes before that gets more), and when and in which session the player
// was asked ("askedAt", "askedIn"). Testers are asked only after "set email.asks true".

constexpr int64_t coins = 5000, promoCoins = 9000;
constexpr Moment boosterSeconds = 480, promoSeconds = day;

static bool IsAddress(const std::string& text) {
  static const std::regex address(R"([^@\s]+@[^@\s]+\.[^@\s.]+)");
  constexpr size_t longest = 254;
  return text.size() <= longest && std::regex_match(text, address);
}

// Nobody opens letters on this machine, so that whoever comes back to the game counts as having confirmed.
static void ReadLetters(Call& call) {
  Json& email = call.player.record["email"];
  if (!email["address"].Text().empty() && email["sentIn"] != call.player.record["session"])
    email["confirmed"] = true;
}

static Json::Object DescribeReward(int64_t money) {
  return {{"money", money}, {"exp", Json::Object{{"seconds", boosterSeconds}, {"type", "x8"}}}};
}

static bool Asks(const Call& call) {
  return call.game.hasCalendar || std::as_const(call.player.record)["email"]["asks"].Truth();
}

// Whoever has just refused to give an address isn't asked again in the same visit, not even for more coins.
static bool CanHavePromo(const Call& call) {
  const Json& email = std::as_const(call.player.record)["email"];
  return !Asks(call) || (!email["askedAt"].IsNull() && email["askedIn"] != call.player.record["session"]);
}

static Json::Object Describe(Call& call, const std::string& error = "") {
  Json& email = call.player.record["email"];
  const bool hasAddress = !email["address"].Text().empty();
  Json::Object config{{"email", email["address"].Text()},
                      {"is_subscribed", hasAddress},
                      {"is_confirmed", email["confirmed"].Truth()},
                      {"was_unsubscribed", false},
                      {"error", error}};
  if (!email["rewarded"].Truth())
    config["reward"] = DescribeReward(email["hasPromo"].Truth() ? promoCoins : coins);
  if (!hasAddress && CanHavePromo(call)) {
    if (email["promoUntil"].IsNull()) email["promoUntil"] = call.now + promoSeconds;
    const Moment endIn = email["promoUntil"].Integer() - call.now;
    if (endIn > 0) config["promo"] = Json::Object{{"endIn", endIn}, {"reward", DescribeReward(promoCoins)}};
  }
  return {{"config", config}};
}

static Json::Object GetConfig(Call& call) {
  ReadLetters(call);
  return Describe(call);
}

static Json::Object SetAddress(Call& call) {
  const std::string& address = call.arguments["email"].Text();
  if (!IsAddress(address)) return Describe(call, "wrong mail");
  Json& email = call.player.record["email"];
  if (call.arguments["is_promo"].Truth() && call.now < email["promoUntil"].Integer())
    email["hasPromo"] = true;
  email["address"] = address;
  email["confirmed"] = false;
  email["sentIn"] = call.player.record["session"];
  return Describe(call);
}

static Json::Object CollectReward(Call& call) {
  Json& email = call.player.record["email"];
  if (!email["confirmed"].Truth() || email["rewarded"].Truth()) throw CommandError(WrongRequest, "No reward");
  call.player.Pay(email["hasPromo"].Truth() ? promoCoins : coins);
  StartBooster(call.game, call.player, 8, boosterSeconds, call.now);
  email["rewarded"] = true;
  return Describe(call);
}

static Json::Object SendLetter(Call&) { return {}; }

// Coins for an address cheer up who has just won nothing, and no other question comes at that moment. Who
// gives none is asked again a month later.
static void OfferLetters(SpinOutcome& outcome) {
  constexpr int firstLevel = 4;
  constexpr Moment pause = 30 * day;
  const Player& player = outcome.call.player;
  const Json& email = player.record["email"];
  if (!Asks(outcome.call) || player.Level() < firstLevel || !email["address"].Text().empty()) return;
  if (!email["askedAt"].IsNull() && outcome.call.now - email["askedAt"].Integer() < pause) return;
  const bool hasWon = outcome.IsWin() || outcome.round.WinsFreeSpins();
  if (outcome.cost == 0 || outcome.levels > 0 || hasWon || IsInDuel(outcome)) return;
  outcome.call.player.record["email"]["askedAt"] = outcome.call.now;
  outcome.call.player.record["email"]["askedIn"] = player.record["session"];
  outcome.notifications.push_back(Json::Object{{"type", "emailWindow"}});
}
static const SpinListener listener(OfferLetters);

static const Commands commands{{"email.config", GetConfig},
                               {"email.set", SetAddress},
                               {"email.reward", CollectReward},
                               {"email.send", SendLetter}};

}  // namespace backend
