/*
 * Runs the treasure hunt, an event in which players dig up a meadow on each of eight levels. Spins
 * and packs of the bank bring spades and lanterns; MakeStep spends a spade on one cell, OpenChest
 * spends lanterns on several, and both go through Dig. A finished level stays in the state until
 * PayLevel pays for it and puts the next one in its place. The whole hunt lives in the event's
 * JSON state: a Meadow is read from state["level"], changed, and must be written back. The
 * commands answer with the full description of the event, made anew by Describe.
 */
#include "TreasureHunt.h"

#include <openssl/evp.h>

#include <algorithm>
#include <cmath>

#include "../slots/SpinListener.h"
#include "Meadow.h"

namespace backend {

namespace hunt {

// These must stay above the offer further down: ListOf reads their ids while the offer is
// initialised, and the objects of one file are initialised from top to bottom.
const Item spade{2, "spade"}, lantern{8, "lantern"};

namespace {

// The event's state holds the "level", or none after the last one; in "rows" the icons found, by game; the
// "experience" that leads to the next spade; and since when the player hurries for the extra coins of this
// level ("hurrySince", 0 before they have found something).
constexpr int lastLevel = 8, iconsInRow = 3;
constexpr int64_t coinsForHurry = 10;                        // on the first level, by the event's scale
// The two seconds are granted when a step is judged, but are not shown in the countdown.
constexpr Moment secondsToHurry = 600, secondsOnTheWay = 2;  // while the last step comes here
constexpr int64_t lanternsForChest = 5, cellsOfChest = 7;
// Five paid spins make a spade.
constexpr int64_t experienceOfSpin = 100, experienceForSpade = 500;

// The lanterns are enough for one chest. The scale comes from the player here, since there is no
// state yet to give to ScaleOf.
Json::Object Begin(const Playing& who) {
  spade.Add(who.player, 10);
  lantern.Add(who.player, lanternsForChest);
  Json::Object rows;
  // A game whose round was left open starts with a full row, so that the player can get back into
  // it.
  for (const int game : {Meadow::wheel, Meadow::picks, Meadow::stairs})
    rows[std::to_string(game)] = IsRoundOpen(who, game) ? iconsInRow : 0;
  return {{"level", Meadow(1, who.player.Scale(), who.game.random).Write()},
          {"rows", rows},
          {"experience", 0},
          {"hurrySince", 0}};
}

// That are still to be found.
int64_t MostCoins(const Playing& who, const Json& state) {
  int64_t sum = 0;
  // After the last level there is no number, and the default of 9 skips the loop, which leaves 0.
  const int64_t scale = ScaleOf(who, state), first = state["level"]["levelNumber"].Integer(lastLevel + 1);
  // The extra for hurrying grows with the level: at scale 1, levels 7 and 8 add 70 and 80.
  for (int level = int(first); level <= lastLevel; ++level)
    sum += Meadow::MostCoinsOf(level, scale) + coinsForHurry * level * scale;
  return sum;
}

Json::Object DescribeHurry(const Playing& who, const Json& state) {
  const Moment since = state["hurrySince"].Integer();
  // Before the first find the full time is shown. If it was at 1000, then 350 seconds are left at
  // 1250, and at 1700 the result is -100, which is shown as 0.
  const Moment left = since > 0 ? since + secondsToHurry - who.now : secondsToHurry;
  const Meadow meadow(state["level"]);
  Json::Object hurry{{"duration", secondsToHurry},
                     {"endIn", std::max<Moment>(left, 0)},
                     {"coins", coinsForHurry * meadow.number * ScaleOf(who, state)}};
  if (const auto* first = meadow.FirstFound(); first && since > 0)
    hurry["start"] = Json::Array{first->x, first->y};
  return hurry;
}

Json::Object DescribeExperience(const Playing& who, const Json& state) {
  return {{"has", state["experience"]}, {"need", experienceForSpade}, {"item", spade.CountOf(who.player)}};
}

Json::Object Describe(const Playing& who, const Json& state) {
  Json::Array games;
  // The keys of a JSON object are text, so the game's number is turned back here.
  for (const auto& [game, count] : state["rows"].Members())
    games.push_back(Json::Object{{"id", std::stoi(game)}, {"count", count}, {"target", iconsInRow}});
  const Json::Object price{{"currency", lantern.id}, {"value", lanternsForChest}};
  Json::Object configuration{{"name", "TreasureHunt"},
                             {"mainCurrencyId", spade.id},
                             {"extraCurrencyId", lantern.id},
                             {"bankBannerCoins", MostCoins(who, state)},
                             {"minigames", games},
                             {"chest", Json::Object{{"price", price}, {"stepsCount", cellsOfChest}}},
                             {"exp", DescribeExperience(who, state)}};
  // Once the last level is paid, the client gets neither a level nor a countdown, but still the
  // rest.
  if (!state["level"].IsNull()) {
    configuration["level"] = state["level"];
    configuration["fastFortune"] = DescribeHurry(who, state);
  }
  return configuration;
}

// Pays for a level that is won, and opens the next one. Whoever has won it has its reward, though the hunt
// ends before they have taken it.
void PayLevel(const Playing& who, Json& state) {
  // It has to be a copy: the reward and the booster are read out of it, and state["level"] is
  // overwritten below.
  const Json level = std::as_const(state)["level"];
  // This also keeps a level from paying twice, as the one that takes its place is not finished.
  if (!level["levelFinished"].Truth()) return;
  const Json &reward = level["levelReward"], &booster = reward["booster"];
  who.player.Pay(reward["coins"].Integer() + reward["fastFortune"].Integer());
  StartBooster(who.game, who.player, int(booster["xp"].Integer()), booster["duration"].Integer(), who.now);
  // After level 8 comes 9, which is past the last, so the level becomes null and the digging is
  // over.
  const int next = int(level["levelNumber"].Integer()) + 1;
  state["level"] =
      next <= lastLevel ? Json(Meadow(next, ScaleOf(who, state), who.game.random).Write()) : Json();
  // The next level has a countdown of its own, which waits for its first find.
  state["hurrySince"] = 0;
}

const TimedEvent event{"treasureHunt", Begin, Describe, "endIn", PayLevel};

// As it may stand in a web address.
std::string ToBase64(const std::string& text) {
  std::string code(4 * ((text.size() + 2) / 3) + 1, '\0');  // the last one is for a zero behind it
  const auto* const bytes = reinterpret_cast<const unsigned char*>(text.data());
  // EVP_EncodeBlock returns the length without the zero, so this cuts it off. Five bytes get room
  // for 9 characters, of which 8 remain.
  code.resize(
      size_t(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(code.data()), bytes, int(text.size()))));
  // Plus and slash have a meaning of their own in an address. The padding with "=" stays.
  std::ranges::replace(code, '+', '-');
  std::ranges::replace(code, '/', '_');
  return code;
}

Json::Object Reply(Call& call) {
  Json::Object reply = event.Reply(call);
  if (reply.contains("config")) reply["config"] = ToBase64(reply["config"].Write());
  return reply;
}

// Refuses both after the last level and while a finished one waits for its reward. Callers ask
// this before they take a spade or lanterns, so a refusal costs nothing.
Meadow RequireMeadow(const Json& state) {
  if (!state["level"].IsNull())
    if (Meadow meadow(state["level"]); !meadow.IsOver()) return meadow;
  throw CommandError(WrongRequest, "There is nothing left to dig up");
}

// The first thing that is found begins the countdown; all of them must be found within it.
void Dig(Call& call, Json& state, Meadow& meadow, const std::vector<Meadow::Cell>& cells) {
  for (const Meadow::Cell cell : cells) {
    // This happens with a chest, whose cells were all chosen before the first of them was opened.
    if (std::ranges::count(meadow.ClosedCells(), cell) == 0) continue;  // one before has revealed it
    const auto [content, coins] = meadow.Dig(cell);
    call.player.Pay(coins);
    const std::string game = std::to_string(content);
    // Only the games in "rows" are counted; other contents have no row. The count may go past
    // three.
    if (state["rows"].Members().contains(game)) state["rows"][game] += 1;
  }
  Json& since = state["hurrySince"];
  // With the first find at 1000, a last step up to 1602 still counts.
  const bool isInTime = call.now <= since.Integer() + secondsToHurry + secondsOnTheWay;
  if (!meadow.IsOver() && meadow.FirstFound() && since == 0) since = call.now;
  if (meadow.IsOver() && since != 0 && isInTime)
    meadow.coinsInTime = coinsForHurry * meadow.number * ScaleOf(call, state);
  // Written last, to take in the opened cells and the coins for hurrying.
  state["level"] = meadow.Write();
}

// Whoever asks again after a lost answer finds the cell open, and pays nothing.
Json::Object MakeStep(Call& call) {
  Json& state = event.Require(call);
  const Meadow::Cell cell{call.Choice("col"), call.Choice("row")};
  // Checked first, because a cell outside the meadow is not among the closed ones and would pass
  // below for one that is already open.
  if (std::min(cell.x, cell.y) < 0 || std::max(cell.x, cell.y) >= Meadow::side)
    throw CommandError(WrongRequest, "There is no such cell");
  if (std::ranges::count(Meadow(std::as_const(state)["level"]).ClosedCells(), cell) > 0) {
    Meadow meadow = RequireMeadow(state);
    if (!spade.Take(call.player, 1)) throw CommandError(WrongRequest, "No spade is left");
    Dig(call, state, meadow, {cell});
  }
  return Reply(call);
}

Json::Object OpenChest(Call& call) {
  Json& state = event.Require(call);
  Meadow meadow = RequireMeadow(state);
  if (!lantern.Take(call.player, lanternsForChest)) throw CommandError(WrongRequest, "Not enough lanterns");
  // The closed cells are shuffled and cut to seven, which draws without repeats. With only four
  // left, the chest opens those four.
  meadow.fromChest = meadow.ClosedCells();
  std::ranges::shuffle(meadow.fromChest, call.game.random);
  meadow.fromChest.resize(std::min(meadow.fromChest.size(), size_t(cellsOfChest)));
  // Dig gets a copy of the list, as it changes the meadow while it goes through the cells.
  Dig(call, state, meadow, std::vector(meadow.fromChest));
  return Reply(call);
}

// Before the level is finished this pays nothing and just describes the hunt, so asking twice does
// no harm.
Json::Object ClaimReward(Call& call) {
  PayLevel(call, event.Require(call));
  return Reply(call);
}

void CountSpin(SpinOutcome& outcome) {
  // Spins that cost nothing do not count. Find gives null when there is no hunt, and the spin goes
  // on without it.
  Json* const state = outcome.cost > 0 ? event.Find(outcome.call) : nullptr;
  if (!state) return;
  const int64_t experience = (*state)["experience"].Integer() + experienceOfSpin;
  // From 400, a spin leads to 500, which is one spade with 0 left over; from 300 it leads to 400
  // and no spade. The client is told either way.
  const int64_t spades = experience / experienceForSpade;
  (*state)["experience"] = experience % experienceForSpade;
  spade.Add(outcome.call.player, spades);
  outcome.notifications.push_back(Json::Object{
      {"type", "eventTreasureHunt"}, {"exp", DescribeExperience(outcome.call, *state)}, {"add", spades}});
}

// A kind of which there are none is left out, not listed with 0.
Json::Array ListOf(int spades, int lanterns) {
  Json::Array items;
  if (spades > 0) items.push_back(Json::Object{{"currency", spade.id}, {"value", spades}});
  if (lanterns > 0) items.push_back(Json::Object{{"currency", lantern.id}, {"value", lanterns}});
  return items;
}

bool HasLevel(const Playing& who) {
  const Json* const state = event.Find(who);
  return state && !(*state)["level"].IsNull();
}

// Packs of the bank bring a lantern for each dollar, and twice as many spades, as long as there is something
// to dig.
void AddItems(Json& card, const Playing& who, const Product& product, bool isPaid) {
  // A pack that is paid for brings its items even after the last level, while one on show only
  // lists them as long as there is a level.
  if (!event.IsInBank(who, isPaid) || (!isPaid && !HasLevel(who))) return;
  // Rounded up, so 4.99 counts as 5 and brings 10 spades and 5 lanterns.
  const int dollars = int(std::ceil(product.price));
  for (const Json& item : ListOf(2 * dollars, dollars)) card["inventories"].Add(item);
}

// Each day has an offer of its own, with the coins that the bank gives for the price.
const Products offer{{.id = "hunt_1",
                      .price = 1.99,
                      .card = {{"coins", 100'000},
                               {"inventories", ListOf(10, 0)},
                               {"plusPercentage", 100},
                               {"show_window", true}}},
                     {.id = "hunt_2",
                      .price = 4.99,
                      .card = {{"coins", 300'000},
                               {"inventories", ListOf(25, 10)},
                               {"plusPercentage", 150},
                               {"show_window", true}}},
                     {.id = "hunt_3",
                      .price = 9.99,
                      .card = {{"coins", 750'000},
                               {"inventories", ListOf(60, 25)},
                               {"plusPercentage", 200},
                               {"show_window", true}}}};

Json::Object FindOffer(Call& call) {
  if (!HasLevel(call)) return {};
  Json::Array purchases;
  for (const char* const id : {"hunt_1", "hunt_2", "hunt_3"})
    purchases.push_back(Products::CardOf(Products::Get(id)));
  // Whichever ends first, the day or the hunt: with three hours left of the day and one of the
  // hunt, it is one hour.
  const Moment endIn = std::min(day - call.now % day, event.Require(call)["endAt"].Integer() - call.now);
  return {{"showWindow", false},
          {"promo",
           Json::Object{
               {"id", 1}, {"graphics", "TreasureHuntPromo_1"}, {"endIn", endIn}, {"purchases", purchases}}}};
}

const BankItems items(AddItems);
const SpinListener listener(CountSpin);
const Commands commands{{"eventTreasureHunt.config", Reply},
                        {"eventTreasureHunt.makeStep", MakeStep},
                        {"eventTreasureHunt.promotions", FindOffer},
                        {"eventTreasureHunt.chest", OpenChest},
                        {"eventTreasureHunt.claimReward", ClaimReward}};

}  // namespace

bool HasFullRow(const Playing& who, int game) {
  const Json* const state = event.Find(who);
  // At least, not exactly, since Dig goes on counting icons beyond a full row.
  return state && (*state)["rows"][std::to_string(game)].Integer() >= iconsInRow;
}
void SetRow(const Playing& who, int game, bool isFull) {
  // Clearing a row also drops the icons beyond three. Without a hunt there is nothing to set, and
  // the call does nothing.
  if (Json* const state = event.Find(who)) (*state)["rows"][std::to_string(game)] = isFull ? iconsInRow : 0;
}

}  // namespace hunt

}  // namespace backend
