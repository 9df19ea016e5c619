/*
 * Plays the scratch card event: a card is bought, three of its places are scratched, one
 * multiplier is chosen and the card is claimed. The handlers change the one Scratch of the world
 * and then answer with Reply, which describes it anew. Both kinds of choice go through Choose,
 * with their own places, limit and way of drawing. Buy has to come first, since it lays out the
 * places; until then both lists are empty and Choose throws for whatever position it gets.
 */
#include <algorithm>
#include <map>
#include <stdexcept>

#include "app/features/Countdown.h"
#include "debug/OfflineServer.h"
#include "engine/World.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// Each answer takes a second. What lies under a place is decided when it is scratched.
constexpr int placesToOpen = 3, factorsToOpen = 1;
struct Place {
  std::string type;  // empty while it is hidden
  int64_t count = 0;
  bool isChosen = false;

  JsonObject Describe() const {
    if (type.empty()) return {{"chosen", false}};
    return {{"chosen", isChosen}, {"reward", JsonObject{{"type", type}, {"cnt", count}}}};
  }
};
using Places = std::vector<Place>;

struct Scratch {
  int64_t crystals = 100, chests = 2;
  bool isNew = true;
  std::string card;  // none is in play while it is empty
  Places map, multipliers;
  app::Countdown endIn = 12'345;
};
const engine::PerWorld<Scratch> scratch;

constexpr int64_t chestsOfBox = 7;
const std::map<std::string, std::pair<int64_t, int64_t>> cards{
    {"silver", {5, 1'000'000}}, {"gold", {10, 2'000'000}}, {"royal", {15, 3'000'000}}};

// Counts what was picked, not what is visible: places that Choose uncovers at the end have a type
// too, but must not count against the limit.
int64_t CountOpen(const Places& places) { return std::ranges::count(places, true, &Place::isChosen); }

Place DrawContent() {
  engine::Random& random = engine::World::Current().random;
  if (random.Range(0, 2) == 0) return {"box", 1};
  return {"coins", random.Range(0, 1'000'000)};
}
Place DrawFactor() { return {"scale", engine::World::Current().random.Range(2, 4)}; }

void Choose(Places& places, int64_t position, int most, Place (*draw)()) {
  // The limit is checked before the place itself, so once it is reached even an open place throws.
  // Below the limit, picking an open place again changes nothing and keeps what was drawn.
  if (position < 0 || position >= std::ssize(places) || CountOpen(places) >= most)
    throw std::runtime_error("This place can't be opened");
  Place& place = places[size_t(position)];
  if (place.isChosen) return;
  place = draw();
  place.isChosen = true;
  // With the last pick the other places get their content too, but stay unchosen: on a map of
  // twelve, the third pick fills the nine others, which are then described with a reward and
  // chosen as false.
  if (CountOpen(places) < most) return;
  for (Place& other : places)
    if (!other.isChosen) other = draw();
}

JsonArray Describe(const Places& places) {
  JsonArray described;
  for (const Place& place : places) described.Add(place.Describe());
  return described;
}

JsonObject Reply(bool withCard) {
  const Scratch& now = *scratch;
  JsonArray offers;
  // The order is written out because walking the map would go by key: gold, royal, silver.
  for (const char* const type : {"silver", "gold", "royal"})
    offers.Add(
        JsonObject{{"type", type}, {"price", cards.at(type).first}, {"maxCoins", cards.at(type).second}});
  JsonObject config{{"name", "Stardust"},
                    {"endIn", now.endIn.WholeLeft()},
                    {"gems", now.crystals},
                    {"isNew", now.isNew},
                    {"maxCoins", 3'000'000},
                    {"allMaps", offers},
                    {"box", JsonObject{{"need", chestsOfBox}, {"has", now.chests}, {"reward", 100'000}}},
                    {"exp", JsonObject{{"has", 0}, {"need", 100}, {"gems", 2}}}};
  if (withCard && !now.card.empty()) {
    // A card goes through three states: with fewer than three scratched places neither flag is
    // set; with three, needMultiplier is 1; once a multiplier is chosen too, it is 0 again and
    // canClaim is true.
    const bool isScratched = CountOpen(now.map) >= placesToOpen,
               isFinished = isScratched && CountOpen(now.multipliers) >= factorsToOpen;
    config.SetObject("activeMap", {{"type", now.card},
                                   {"canClaim", isFinished},
                                   {"needMultiplier", isScratched && !isFinished ? 1 : 0},
                                   {"map", Describe(now.map)},
                                   {"multiplier", Describe(now.multipliers)}});
  }
  return {{"config", config}, {"showWindow", false}};
}

JsonObject Buy(const JsonObject& arguments) {
  Scratch& now = *scratch;
  const std::string type = arguments.GetString("type");
  // An unknown type throws from at() before anything has changed. Crystals stop at zero: with 5
  // left, a gold card for 10 is still sold and leaves 0.
  now.crystals = std::max<int64_t>(now.crystals - cards.at(type).first, 0);
  now.card = type;
  now.map = Places(12);
  now.multipliers = Places(3);
  return Reply(true);
}
JsonObject ChooseItem(const JsonObject& arguments) {
  Choose(scratch->map, arguments.GetInt("position", -1), placesToOpen, DrawContent);
  return Reply(true);
}
JsonObject ChooseMultiplier(const JsonObject& arguments) {
  Choose(scratch->multipliers, arguments.GetInt("position", -1), factorsToOpen, DrawFactor);
  return Reply(true);
}
JsonObject ClaimScratches(const JsonObject&) {
  // Boxes that were uncovered but not picked don't count, and the store stops at seven: with 6
  // chests, two picked boxes leave 7.
  for (const Place& place : scratch->map)
    if (place.isChosen && place.type == "box" && scratch->chests < chestsOfBox) ++scratch->chests;
  // An empty name is what marks the card as gone; the old places remain until the next Buy
  // replaces them.
  scratch->card.clear();
  return Reply(false);
}
JsonObject ClaimBoxes(const JsonObject&) {
  scratch->chests = 0;
  return Reply(false);
}
JsonObject Track(const JsonObject&) {
  scratch->isNew = false;
  return Reply(false);
}

const OfflineFeature feature("scratch_card",
                             {{"eventScratch.config", [](const JsonObject&) { return Reply(false); }, 1},
                              {"eventScratch.buy", Buy, 1},
                              {"eventScratch.chooseItem", ChooseItem, 1},
                              {"eventScratch.chooseMultiplier", ChooseMultiplier, 1},
                              {"eventScratch.claimScratches", ClaimScratches, 1},
                              {"eventScratch.claimBoxes", ClaimBoxes, 1},
                              {"eventScratch.track", Track, 1}});

}  // namespace

}  // namespace debug
