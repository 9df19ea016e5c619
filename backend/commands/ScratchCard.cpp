/*
 * Runs a timed event around a scratch card whose whole content is fixed when it is bought. A card
 * goes from Buy through three choices on "map" and one on "multiplier" to ClaimScratches, and
 * Settle takes the same way for a card that was left behind. The commands change the event's state
 * in place and answer with a fresh description of it, which hides what is still covered. Spins and
 * purchases bring crystals from outside, through the listeners registered at the end.
 */
#include <algorithm>
#include <cmath>

#include "../Events.h"
#include "../Game.h"
#include "../slots/SpinListener.h"
#include "Reminders.h"

namespace backend {

namespace {

// Crystals buy cards. The player opens some of a card's places, and then one of the factors by which their
// coins are multiplied; the chests among them lead to a box. The event's state holds the "experience" that
// brings the next crystals, the "chests", and the "card" in play with all that lies under it. The crystals
// are the player's own, also after the event.
constexpr const char* crystals = "crystals";
// The first 10 crystals buy two silver cards or one gold card, but not a royal one.
constexpr int64_t crystalsAtFirst = 10, crystalsOfBar = 2;
// A counted spin gains from 1 to 10, so an empty bar takes at least ten spins and at most a
// hundred.
constexpr int64_t experienceOfUsualSpin = 5, mostExperience = 10, experienceOfBar = 100;
constexpr int64_t chestsOfBox = 7, coinsOfBox = 300;  // by the event's scale
constexpr size_t placesToOpen = 3;

// The price is in crystals. A place with coins holds its units times the card's unit times the
// scale: 15 units on a gold card at scale 1 are 15 * 8 = 120 coins.
struct Card {
  const char* type;
  int64_t price, unit;  // of its coins, by the event's scale
};
// Describe takes the third card for the highest prize of the event, so the card with the largest
// unit has to stay there.
constexpr Card cards[] = {{"silver", 5, 3}, {"gold", 10, 8}, {"royal", 15, 15}};
// These nine and the three chests make twelve places, at positions 0 to 11.
constexpr int64_t unitsOfPlaces[] = {15, 10, 5, 3, 2, 2, 1, 1, 1};
constexpr int chestsOnCard = 3;
constexpr int64_t factors[] = {3, 2, 2};
// The three richest places and the highest factor stand here as plain numbers, so a change to
// unitsOfPlaces, factors or placesToOpen must be carried over. At scale 1 this gives 90 coins for
// silver, 720 for gold and 1350 for royal.
constexpr int64_t MostCoinsOf(const Card& card, int64_t scale) {
  return (15 + 10 + 5) * 3 * card.unit * scale;
}

// The crystals go to the player's record and not into the returned state, so they add to what an
// earlier event has left.
Json::Object Begin(const Playing& who) {
  who.player.Add(crystals, crystalsAtFirst);
  return {{"isNew", true}, {"experience", 0}, {"chests", 0}, {"card", Json()}};
}

// --- The card in play

Json::Object Place(const char* type, int64_t count) {
  return {{"chosen", false}, {"reward", Json::Object{{"type", type}, {"cnt", count}}}};
}

// Each card of a type has the same content, and only the order is random. The scale is worked into
// the coins here, so a card in play keeps its worth when the player's scale changes later.
Json Print(const Card& card, int64_t scale, Random& random) {
  Json::Array places, multipliers;
  for (const int64_t units : unitsOfPlaces) places.push_back(Place("coins", units * card.unit * scale));
  for (int i = 0; i < chestsOnCard; ++i) places.push_back(Place("box", 1));
  for (const int64_t factor : factors) multipliers.push_back(Place("scale", factor));
  std::ranges::shuffle(places, random);
  std::ranges::shuffle(multipliers, random);
  return Json::Object{{"type", card.type}, {"map", places}, {"multiplier", multipliers}};
}

bool IsOpen(const Json& place) { return place["chosen"].Truth(); }
// More open places than needed also count as enough.
bool AreOpen(const Json& places, size_t count) {
  return size_t(std::ranges::count_if(places.Items(), IsOpen)) >= count;
}
bool IsScratched(const Json& card) { return AreOpen(card["map"], placesToOpen); }
bool IsFinished(const Json& card) { return IsScratched(card) && AreOpen(card["multiplier"], 1); }

// Covered places add nothing. On a silver card at scale 1, open places of 15 and 3 units and a
// chest give 45 + 9 = 54 for "coins" and 1 for "box".
int64_t SumOf(const Json& places, std::string_view type) {
  int64_t sum = 0;
  for (const Json& place : places.Items())
    if (IsOpen(place) && place["reward"]["type"].Text() == type) sum += place["reward"]["cnt"].Integer();
  return sum;
}

// Expects a finished card. With just one factor open, its sum is the factor itself: 54 coins and a
// factor of 3 pay 162. Clearing the card at the end is what keeps a second call from paying again,
// since the callers check for null.
void Take(const Playing& who, Json& state) {
  const Json card = state["card"];
  who.player.Pay(SumOf(card["map"], "coins") * SumOf(card["multiplier"], "scale"));
  state["chests"] += SumOf(card["map"], "box");
  state["card"] = Json();
}

// Opens at most one box in a call and keeps the chests left over, so 8 chests leave 1. With fewer
// than 7 it does nothing and reports no error.
void OpenBox(const Playing& who, Json& state) {
  if (state["chests"].Integer() < chestsOfBox) return;
  who.player.Pay(coinsOfBox * ScaleOf(who, state));
  state["chests"] -= chestsOfBox;
}

// A card that the player hasn't finished in time is scratched for them.
void Settle(const Playing& who, Json& state) {
  if (!state["card"].IsNull()) {
    for (const auto& [kind, count] : {std::pair("map", placesToOpen), std::pair("multiplier", size_t(1))}) {
      // The places are changed in a copy, which goes back into the state below.
      Json::Array places = state["card"][kind].Items();
      // The open places are counted anew before each step, so the filling stops as soon as there
      // are enough. If only position 4 is open on the map, positions 0 and 1 are opened and the
      // rest stay covered.
      for (Json& place : places)
        if (!AreOpen(places, count)) place["chosen"] = true;
      state["card"][kind] = places;
    }
    Take(who, state);
  }
  // This comes after Take, because the card's chests may complete a box: 6 from before and 1 from
  // the card make the 7.
  OpenBox(who, state);
}

// --- What the client sees

// Nobody sees what is still to be chosen from.
Json::Array Show(const Json& places, bool isUncovered) {
  // A covered place loses its reward but keeps its position, since Choose takes positions in this
  // same list.
  Json::Array shown;
  for (const Json& place : places.Items())
    shown.push_back(isUncovered || IsOpen(place) ? place : Json::Object{{"chosen", false}});
  return shown;
}

Json::Object DescribeExperience(const Json& state) {
  return {{"has", state["experience"]}, {"need", experienceOfBar}, {"gems", crystalsOfBar}};
}

// The offers and the box are reckoned at the present scale, while the card in play shows the coins
// it was printed with.
Json::Object Describe(const Playing& who, const Json& state) {
  const int64_t scale = ScaleOf(who, state);
  Json::Array offers;
  for (const Card& card : cards)
    offers.push_back(
        Json::Object{{"type", card.type}, {"price", card.price}, {"maxCoins", MostCoinsOf(card, scale)}});
  Json::Object configuration{
      {"name", "Stardust"},
      {"gems", who.player.record[crystals].Integer()},
      {"isNew", state["isNew"]},
      {"maxCoins", MostCoinsOf(cards[2], scale)},
      {"allMaps", offers},
      {"box", Json::Object{{"need", chestsOfBox}, {"has", state["chests"]}, {"reward", coinsOfBox * scale}}},
      {"exp", DescribeExperience(state)}};
  if (const Json& card = state["card"]; !card.IsNull()) {
    // After the third place the whole map is shown, but the factors stay covered until one is
    // chosen. The player thus picks the factor knowing their sum.
    const bool isScratched = IsScratched(card), isFinished = IsFinished(card);
    configuration["activeMap"] = Json::Object{{"type", card["type"]},
                                              {"canClaim", isFinished},
                                              {"needMultiplier", isScratched && !isFinished ? 1 : 0},
                                              {"map", Show(card["map"], isScratched)},
                                              {"multiplier", Show(card["multiplier"], isFinished)}};
  }
  return configuration;
}

const TimedEvent event{"scratch", Begin, Describe, "endIn", Settle};

Json::Object Reply(Call& call) { return event.Reply(call); }

// --- What the player does. Whoever asks again after a lost answer finds it done, and pays and gets nothing
// more.

Json::Object Buy(Call& call) {
  Json& state = event.Require(call);
  // The projection compares the name with the asked text by content, and an unknown type ends at
  // std::end.
  const auto* const card = std::ranges::find(cards, call.arguments["type"].Text(), &Card::type);
  if (card == std::end(cards)) throw CommandError(WrongRequest, "There is no such card");
  // With a card in play nothing is bought, even if another type is asked for, and the answer shows
  // the card that is there.
  if (state["card"].IsNull()) {
    if (call.player.record[crystals].Integer() < card->price)
      throw CommandError(WrongRequest, "Not enough crystals");
    call.player.Add(crystals, -card->price);
    state["card"] = Print(*card, ScaleOf(call, state), call.game.random);
  }
  return Reply(call);
}

// The kind is the key of the list within the card, either "map" or "multiplier".
Json::Object Choose(Call& call, const char* kind) {
  Json& state = event.Require(call);
  // The string_view makes this a comparison of text, where == on two char pointers would compare
  // addresses.
  const bool isFactor = kind == std::string_view("multiplier");
  // Without a card the list is empty, so the range check below refuses every position, as it does
  // the -1 of a missing one.
  Json::Array places = state["card"].IsNull() ? Json::Array() : state["card"][kind].Items();
  const int64_t position = call.arguments["position"].Integer(-1);
  if (position < 0 || position >= int64_t(places.size()))
    throw CommandError(WrongRequest, "There is no such place");
  // A place that is already open skips the check of turns, so a repeated request is answered even
  // when the card has moved on.
  if (!IsOpen(places[size_t(position)])) {
    // The map is open to choice before the card is scratched and the factors after it, so the two
    // values must agree. IsFinished then refuses a second factor.
    if (IsScratched(state["card"]) != isFactor || IsFinished(state["card"]))
      throw CommandError(WrongRequest, "This place can't be opened now");
    places[size_t(position)]["chosen"] = true;
    state["card"][kind] = places;
  }
  return Reply(call);
}

Json::Object ClaimScratches(Call& call) {
  Json& state = event.Require(call);
  if (!state["card"].IsNull()) {
    if (!IsFinished(state["card"])) throw CommandError(WrongRequest, "The card isn't finished");
    Take(call, state);
  }
  return Reply(call);
}

Json::Object ClaimBoxes(Call& call) {
  OpenBox(call, event.Require(call));
  return Reply(call);
}

// The event counts as new until the client sends this.
Json::Object Track(Call& call) {
  event.Require(call)["isNew"] = false;
  return Reply(call);
}

// --- Where crystals come from

// The higher the bet, the more a spin counts.
void CountSpin(SpinOutcome& outcome) {
  // Free spins come with a cost of 0 and bring no experience, nor does a spin for which Find has
  // no state.
  Json* const state = outcome.cost > 0 ? event.Find(outcome.call) : nullptr;
  if (!state) return;
  const int64_t usualBet = UsualBetAt(ScaleOf(outcome.call, *state));
  // At a usual bet of 100, a cost of 100 gains 5. A cost of 10 comes to 0 in whole numbers and is
  // raised to 1, and one of 300 comes to 15 and is cut to 10.
  const int64_t gained =
      std::clamp<int64_t>(experienceOfUsualSpin * outcome.cost / usualBet, 1, mostExperience);
  const int64_t experience = (*state)["experience"].Integer() + gained;
  // Full bars turn into crystals and the rest stays: 95 + 10 = 105 gives 2 crystals and leaves 5.
  const int64_t more = experience / experienceOfBar * crystalsOfBar;
  (*state)["experience"] = experience % experienceOfBar;
  outcome.call.player.Add(crystals, more);
  outcome.notifications.push_back(
      Json::Object{{"type", "eventScratch"}, {"exp", DescribeExperience(*state)}, {"addGems", more}});
}

// Packs of the bank bring some for each dollar.
void AddCrystals(Json& card, const Playing& who, const Product& product, bool isPaid) {
  // The dollars are rounded up before they are multiplied, so a price of 1.99 brings 3 * 2 = 6.
  if (event.IsInBank(who, isPaid)) card["gems"] = 3 * int64_t(std::ceil(product.price));
}
// Takes the number that AddCrystals wrote on the card and doesn't ask whether the event still
// runs.
void GiveCrystals(Purchase& purchase) { purchase.player.Add(crystals, purchase.card["gems"].Integer()); }

const SpinListener listener(CountSpin);
const BankItems inBank(AddCrystals);
const PurchaseListener purchases(GiveCrystals);
const Reminders reminders{
    {"lucky_scratch_event_endingsoon_reminder",
     {"The clouds come back soon (alarm_clock)", "Crystals still buy a piece of the night sky."},
     {"Скоро снова облака (alarm_clock)", "На кристаллы ещё можно купить кусочек ночного неба."}},
    {"lucky_scratch_event_everyday_reminder",
     {"A clear night (sparkle)", "The owl has polished the telescope. Come and look for stars!"},
     {"Ночь будет ясной (sparkle)", "Сова протёрла телескоп. Приходите искать звёзды!"}}};
const Commands commands{
    {"eventScratch.config", Reply},
    {"eventScratch.buy", Buy},
    {"eventScratch.chooseItem", [](Call& call) { return Choose(call, "map"); }},
    {"eventScratch.chooseMultiplier", [](Call& call) { return Choose(call, "multiplier"); }},
    {"eventScratch.claimScratches", ClaimScratches},
    {"eventScratch.claimBoxes", ClaimBoxes},
    {"eventScratch.track", Track}};

}  // namespace

}  // namespace backend
