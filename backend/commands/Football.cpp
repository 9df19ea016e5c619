#include <algorithm>
#include <array>

#include "../Events.h"
#include "../Game.h"

namespace backend {

namespace {

// Players back one of two countries by buying a bet; they win either way, and more with the right one. Three
// matches are open at a time. The event's state holds them as "matches": each has an "id", its two
// "countries", how many of a hundred back the "first", when bets close ("closeAt"), and the player's "bet".
//
// Beside it, and so also when the event is over, the player's record["footballBets"] holds the match that
// each product bets on once it is paid, and record["footballResults"] what has been played and waits to be
// taken.
constexpr const char* countries[] = {"France",  "Italy",       "Ireland", "Belgium", "Nigeria", "Peru",
                                     "Germany", "Netherlands", "Poland",  "Austria", "Hungary", "Japan"};
constexpr std::array products{"bet_1", "bet_2", "bet_3"};
constexpr Moment matchLength = 15 * 60;
constexpr int64_t rewardUsual = 50'000, rewardWin = 150'000;

Json::Object MakeMatch(const Playing& who, const Json::Array& others, size_t place, Moment closeAt) {
  std::vector<std::string> free(std::begin(countries), std::end(countries));
  for (const Json& match : others)
    for (const Json& country : match["countries"].Items()) std::erase(free, country.Text());
  std::ranges::shuffle(free, who.game.random);
  who.player.Add("footballMatches", 1);
  return {{"id", who.player.record["footballMatches"]},
          {"product", products[place]},
          {"countries", Json::Array{free[0], free[1]}},
          {"first", 25 + Draw(who.game.random, 51)},
          {"closeAt", closeAt},
          {"bet", ""}};
}

Json::Object Begin(const Playing& who) {
  Json::Array matches;
  for (size_t i = 0; i < products.size(); ++i)
    matches.push_back(MakeMatch(who, matches, i, who.now + Moment(i + 1) * 2 * hour));
  return {{"matches", matches}};
}

Json::Array DescribeTeams(const Json& match, int64_t firstScore, int64_t secondScore) {
  const int64_t first = match["first"].Integer();
  const auto describe = [&](size_t team, int64_t score, int64_t share) {
    return Json::Object{{"name", match["countries"].Items()[team]}, {"score", score}, {"bet", share}};
  };
  return {describe(0, firstScore, first), describe(1, secondScore, 100 - first)};
}

// A tester may say who "wins".
void PlayMatch(const Playing& who, const Json& match) {
  const auto& teams = match["countries"].Items();
  std::array<int64_t, 2> scores{Draw(who.game.random, 4), Draw(who.game.random, 4)};
  if (const Json& winner = match["wins"]; !winner.IsNull()) scores = {winner == teams[0], winner == teams[1]};
  const size_t backed = match["bet"] == teams[0] ? 0 : 1;
  who.player.record["footballResults"].Add(
      Json::Object{{"id", match["id"]},
                   {"countries", DescribeTeams(match, scores[0], scores[1])},
                   {"isWin", scores[backed] > scores[1 - backed]},
                   {"rewardWin", rewardWin},
                   {"rewardUsual", rewardUsual}});
}

bool HasBet(const Json& match) { return !match["bet"].Text().empty(); }

// Matches that are over make room for others.
void PlayOn(const Playing& who, Json& state) {
  Json::Array matches = state["matches"].Items();
  for (size_t i = 0; i < matches.size(); ++i) {
    if (matches[i]["closeAt"].Integer() + matchLength > who.now) continue;
    if (HasBet(matches[i])) PlayMatch(who, matches[i]);
    matches[i] = MakeMatch(who, matches, i, who.now + 6 * hour);
  }
  state["matches"] = matches;
}

// The last matches begin when the event ends.
Json::Object Describe(const Playing& who, const Json& state) {
  const auto secondsToBet = [&](const Json& match) {
    return std::max<Moment>(0, std::min(match["closeAt"].Integer(), state["endAt"].Integer()) - who.now);
  };
  Json::Array matches;
  for (const Json& match : state["matches"].Items())
    matches.push_back(Json::Object{{"id", match["id"]},
                                   {"countries", DescribeTeams(match, 0, 0)},
                                   {"yourBet", match["bet"]},
                                   {"status", HasBet(match) ? "bet" : "new"},
                                   {"productId", match["product"]},
                                   {"endIn", secondsToBet(match)},
                                   {"rewardUsual", rewardUsual},
                                   {"rewardWin", rewardWin},
                                   {"isDeferred", 0}});
  return {{"matches", matches}};
}

// Whoever has bet is told what has come of it, though the event ends before.
void PlayAll(const Playing& who, Json& state) {
  Json::Array matches = std::as_const(state)["matches"].Items();
  for (size_t i = 0; i < matches.size(); ++i) {
    if (!HasBet(matches[i])) continue;
    PlayMatch(who, matches[i]);
    matches[i] = MakeMatch(who, matches, i, matches[i]["closeAt"].Integer());
  }
  state["matches"] = matches;
}

const TimedEvent football{"football", Begin, Describe, "endIn", PlayAll};

Json::Object Reply(Call& call) {
  if (Json* const state = football.Find(call)) PlayOn(call, *state);
  const Json reply = football.Reply(call);
  return {{"matches", reply["config"]["matches"].Items()},
          {"result", std::as_const(call.player.record)["footballResults"].Items()},
          {"showWindow", reply["showWindow"].Truth()}};
}

Json* FindMatch(Json& state, const Json& id, Json::Array& matches) {
  matches = state["matches"].Items();
  const auto found = std::ranges::find_if(matches, [&](const Json& match) { return match["id"] == id; });
  return found == matches.end() ? nullptr : &*found;
}

Json::Object MakeBet(Call& call) {
  Json::Array matches;
  const Json* const match = FindMatch(football.Require(call), call.arguments["id"], matches);
  const Json& country = call.arguments["country"];
  if (!match || HasBet(*match) || (*match)["closeAt"].Integer() <= call.now ||
      !std::ranges::count((*match)["countries"].Items(), country))
    throw CommandError(WrongRequest, "No bet can be placed on this");
  Json bet = *match;
  bet["bet"] = country;
  call.player.record["footballBets"][(*match)["product"].Text()] = bet;
  return Reply(call);
}

// What is paid late still counts: the match may be under way by then, or over.
void PlaceBet(Purchase& purchase, const char* product) {
  const Json bet = std::as_const(purchase.player.record)["footballBets"][product];
  if (bet.IsNull()) return purchase.player.Pay(rewardUsual);  // paid twice
  purchase.player.record["footballBets"].Remove(product);
  Json* const state = football.Find(purchase);
  Json::Array matches;
  Json* const match = state ? FindMatch(*state, bet["id"], matches) : nullptr;
  if (!match) return PlayMatch(purchase, bet);
  (*match)["bet"] = bet["bet"];
  (*state)["matches"] = matches;
}
template <size_t place>
Json::Object Give(Purchase& purchase) {
  PlaceBet(purchase, products[place]);
  return {};
}

// Whoever asks again after a lost answer has it by then.
Json::Object Claim(Call& call) {
  Json::Array left;
  for (const Json& result : std::as_const(call.player.record)["footballResults"].Items())
    if (result["id"] != call.arguments["id"])
      left.push_back(result);
    else
      call.player.Pay(result["isWin"].Truth() ? rewardWin : rewardUsual);
  call.player.record["footballResults"] = left;
  return call.game.ProfileOf(call.player);
}

const Products bets{{.id = products[0], .price = 0.99, .give = Give<0>},
                    {.id = products[1], .price = 0.99, .give = Give<1>},
                    {.id = products[2], .price = 0.99, .give = Give<2>}};
const Commands commands{{"eventFootball.configuration", Reply},
                        {"eventFootball.makeBet", MakeBet},
                        {"eventFootball.startBuy", Reply},
                        {"eventFootball.claimResult", Claim}};

}  // namespace

}  // namespace backend
