/*
 * Keeps the finds and relics of the park and turns full collections into rewards. At the end of a
 * quest FindItems draws finds with DrawFind, counts them in the player's record and tells the
 * client. Collect takes one of each item of a collection away again and gives a relic, keys or
 * coins; the relics fill the collections of the second level. The scale that ListCollections
 * stores when it shows the rewards is the one by which Collect pays. The rest describes all this
 * to the client or tells players what to look for next.
 */
#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "../Game.h"
#include "../Projects.h"
#include "Park.h"

namespace backend::park {

static const OnlyIn projects{Project::Duskwater};

// What players find at the end of the park's quests. A collection of finds brings its relic and a silver key,
// one of relics a gold key; both can be collected again.
//
// record["park"] counts finds and relics by their numbers in "finds", and in "collected" how often each
// collection was collected.

namespace {

// Finds and relics are counted in the same place by this id, so no two of them may share one.
struct Item {
  int id;
  const char* code;  // of its picture
  Text name;
  int slot = 0;  // in which it is found; relics are in none
};

// The relic is the link between the two levels: collection 1 brings item 51, which collection 90
// needs.
struct Collection {
  int id;
  const char* code;
  Text name;
  int64_t coins;  // by the player's scale
  int relic;      // which it brings; 0 for a collection of relics
  std::vector<Item> items;
};

// No slot wants more keys than the collections of the slots before it bring.
const std::vector<Collection> findings{{1,
                                        "camp",
                                        {"Camp", "Стоянка"},
                                        10,
                                        51,
                                        {{11, "bow", {"Bow", "Лук"}, 1},
                                         {12, "drum", {"Drum", "Барабан"}, 1},
                                         {13, "feather", {"Feather", "Перо"}, 1},
                                         {14, "dreamcatcher", {"Dream catcher", "Ловец снов"}, 1},
                                         {15, "canoe", {"Canoe", "Каноэ"}, 1}}},
                                       {2,
                                        "harbour",
                                        {"Harbour", "Гавань"},
                                        20,
                                        52,
                                        {{21, "spyglass", {"Spyglass", "Подзорная труба"}, 2},
                                         {22, "anchor", {"Anchor", "Якорь"}, 2},
                                         {23, "compass", {"Compass", "Компас"}, 2},
                                         {24, "bottle", {"Bottle post", "Письмо в бутылке"}, 2},
                                         {25, "helm", {"Helm", "Штурвал"}, 2}}},
                                       {3,
                                        "guardroom",
                                        {"Guardroom", "Караульная"},
                                        30,
                                        53,
                                        {{31, "hat", {"Plumed hat", "Шляпа с пером"}, 3},
                                         {32, "glove", {"Glove", "Перчатка"}, 3},
                                         {33, "rapier", {"Rapier", "Шпага"}, 3},
                                         {34, "letter", {"Sealed letter", "Письмо с печатью"}, 3},
                                         {35, "lantern", {"Lantern", "Фонарь"}, 3}}},
                                       {4,
                                        "regatta",
                                        {"Regatta", "Регата"},
                                        25,
                                        54,
                                        {{41, "whistle", {"Whistle", "Свисток"}, 1},
                                         {42, "oar", {"Oar", "Весло"}, 2},
                                         {43, "pennant", {"Pennant", "Вымпел"}, 3}}}};

// Each item here must be the relic of a collection in findings, as MissingFor looks that up
// without a check. The ids 90 and 91 keep apart from 1 to 4, because "collected" counts both
// levels together.
const std::vector<Collection> relics{
    {90,
     "hearth",
     {"Keeper's hearth", "Очаг смотрительницы"},
     50,
     0,
     {{51, "totem", {"River totem", "Речной тотем"}}, {52, "bell", {"Ship's bell", "Судовой колокол"}}}},
    {91,
     "gala",
     {"Gala evening", "Праздничный вечер"},
     75,
     0,
     {{53, "crest", {"Golden crest", "Золотой герб"}}, {54, "cup", {"Regatta cup", "Кубок регаты"}}}}};

// Whatever isn't 2 means the finds, also when the client names no level.
const std::vector<Collection>& OfLevel(const Json& level) { return level == 2 ? relics : findings; }
std::string KeyOf(int64_t id) { return std::to_string(id); }

int64_t TimesCollected(const Player& player, const Collection& collection) {
  return player.record["park"]["collected"][KeyOf(collection.id)].Integer();
}

// The count may be negative, but what is held stops at 0: 2 held and -5 added leave 0.
void AddItems(Player& player, int item, int64_t count) {
  Json& held = player.record["park"]["finds"][KeyOf(item)];
  held = std::max<int64_t>(0, held.Integer() + count);
}

// --- What the client reads

Json::Array DescribeAll(const Player& player, const std::vector<Collection>& collections, int64_t scale) {
  // The scale comes from the caller, so that both levels are shown by the one that was just stored
  // for Collect.
  Json::Array all;
  for (const Collection& collection : collections) {
    Json::Array items;
    for (const Item& item : collection.items) {
      Json::Object about{{"id", item.id}, {"code", item.code}, {"name", item.name.For(player)}};
      if (item.slot != 0) about["slotId"] = item.slot;
      items.push_back(std::move(about));
    }
    const char* const name = collection.name.For(player);
    Json::Object about{{"id", collection.id},
                       {"code", collection.code},
                       {"name", name},
                       {"description", name},
                       {"rewardInCoins", collection.coins * scale},
                       {"items", std::move(items)}};
    if (collection.relic != 0) about["item2"] = collection.relic;
    all.push_back(std::move(about));
  }
  return all;
}

// Players know what can be found in their slots, and all relics.
Json::Array DescribeProgress(const Player& player, const std::vector<Collection>& collections) {
  Json::Array all;
  for (const Collection& collection : collections) {
    Json::Array items, known;
    for (const Item& item : collection.items) {
      items.push_back(Json::Object{{"id", item.id}, {"cnt", CountOf(player, item.id)}});
      // With only the first slot open, all three items of the regatta are listed with their
      // counts, but just the whistle, 41, is known.
      if (item.slot == 0 || IsOpen(player, item.slot)) known.push_back(item.id);
    }
    // Asks how often it was collected, not what is held, so it stays true after the items are
    // gone.
    all.push_back(Json::Object{{"id", collection.id},
                               {"items", std::move(items)},
                               {"alreadyCollect", TimesCollected(player, collection) > 0},
                               {"knownItems", std::move(known)}});
  }
  return all;
}

Json::Object ListCollections(Call& call) {
  // Stores the scale as well as reading it: from here on Collect pays what this answer shows.
  const int64_t scale = TellScale(call.player, "collections");
  return {{"collections", DescribeAll(call.player, findings, scale)},
          {"collections2", DescribeAll(call.player, relics, scale)}};
}
Json::Object TellProgress(Call& call) {
  return {{"collections", DescribeProgress(call.player, findings)},
          {"collections2", DescribeProgress(call.player, relics)}};
}

// --- What the player does

Json::Object Collect(Call& call) {
  Player& player = call.player;
  const auto& collections = OfLevel(call.arguments["lvl"]);
  const auto collection = std::ranges::find(collections, call.arguments["id"].Integer(), &Collection::id);
  if (collection == collections.end()) throw CommandError(WrongRequest, "No such collection");
  // One missing item is enough to refuse, and this is settled before anything is taken away.
  const auto isMissing = [&](const Item& item) { return CountOf(player, item.id) < 1; };
  if (std::ranges::any_of(collection->items, isMissing))
    throw CommandError(WrongRequest, "The collection isn't complete");

  // Takes one of each, so spares stay for the next time: of three bows two are left.
  for (const Item& item : collection->items) AddItems(player, item.id, -1);
  // Has to be asked before the counter goes up below, or no time would be the first.
  const bool isFirst = TimesCollected(player, *collection) == 0;
  // By the scale last shown: the camp's 10 coins told at a scale of 20 pay 200, even if the scale
  // is 25 by now.
  const int64_t coins = collection->coins * ToldScale(player, "collections");
  player.record["park"]["collected"][KeyOf(collection->id)] += 1;
  if (collection->relic == 0) {
    player.Pay(coins);
    player.Add("keysGold", 1);
  } else {
    // A collection of finds gives its silver key the first time and coins each later time. The
    // relic comes every time.
    if (isFirst)
      player.Add("keysSilver", 1);
    else
      player.Pay(coins);
    AddItems(player, collection->relic, 1);
    // Called when the relic is already counted, so the task is completed with the relic in the
    // player's hands.
    Reach(call, Wish::Relic, collection->relic);
  }
  return TellProgress(call);
}

// The finds that a collection of relics still lacks.
std::vector<Item> MissingFor(const Player& player, const Collection& collection) {
  // A relic that is held needs nothing more. For the others this gathers the finds with a count of
  // 0, so an empty result means that each relic is there or can be collected at once.
  std::vector<Item> missing;
  for (const Item& relic : collection.items) {
    if (CountOf(player, relic.id) > 0) continue;
    for (const Item& item : std::ranges::find(findings, relic.id, &Collection::relic)->items)
      if (CountOf(player, item.id) < 1) missing.push_back(item);
  }
  return missing;
}

// What to look for, and where, to get a gold key soonest. Nothing when it can be had already, or when some of
// it lies in slots that are closed.
Json::Object HelpToGoldKey(Call& call) {
  const auto isClosed = [&](const Item& item) { return !IsOpen(call.player, item.slot); };
  // Empty as long as no collection can be reached, which differs from a list without items, where
  // nothing is missing. Both end in slot 0 below.
  std::optional<std::vector<Item>> fewest;
  for (const Collection& collection : relics) {
    std::vector<Item> missing = MissingFor(call.player, collection);
    // A single find in a closed slot rules out the whole collection.
    if (std::ranges::any_of(missing, isClosed)) continue;
    // At equal length the earlier collection stays.
    if (!fewest || missing.size() < fewest->size()) fewest = std::move(missing);
  }
  Json::Object help{{"slot", 0}, {"items", Json::Array()}};
  if (!fewest || fewest->empty()) return help;
  help["slot"] = fewest->front().slot;
  // The client is sent to one slot at a time. If only the oar, 42, and the pennant, 43, are
  // missing, the answer is slot 2 with 42 alone.
  for (const Item& item : *fewest)
    if (item.slot == fewest->front().slot) help["items"].Add(item.id);
  return help;
}

Json::Object AddForTesters(Call& call) {
  constexpr int64_t most = 1'000;  // at once
  // Holds the number within -1000 and 1000, so 5000 adds 1000. Negative ones take items away.
  const int64_t count = std::clamp(call.arguments["addCount"].Integer(), -most, most);
  AddItems(call.player, int(call.arguments["itemId"].Integer()), count);
  return {};
}

// --- What a quest brings

// What somebody has asked for, else something that is missing, else anything that lies there; 0 where nothing
// does.
int DrawFind(Call& call, int slot, const std::vector<int>& found) {
  std::vector<int> all, missing;
  for (const Collection& collection : findings)
    for (const Item& item : collection.items) {
      if (item.slot != slot) continue;
      // The task is reached only after FindItems has returned, so until then the find may still
      // count as wanted. Looking into found keeps one quest from bringing it twice.
      if (IsWanted(call.player, item.id) && !std::ranges::count(found, item.id)) return item.id;
      all.push_back(item.id);
      if (CountOf(call.player, item.id) < 1) missing.push_back(item.id);
    }
  // Goes by the order of the tables, not by chance, which enters only when the player has
  // everything in this slot.
  if (!missing.empty()) return missing.front();
  return all.empty() ? 0 : DrawFrom(call.game.random, all);
}

// The first slot holds six finds, 11 to 15 and 41. Without wishes or boosters a new player has
// each of them after three quests: 11 and 12, 13 and 14, 15 and 41.
constexpr int findsOfQuest = 2;

const Commands commands{{"y_slots.collection.all", ListCollections},
                        {"y_slots.collection.progress", TellProgress},
                        {"y_slots.collection.collect", Collect},
                        {"y_slots.collection.goldTutor", HelpToGoldKey}};
const Commands forTesters{{{"y_slots.debug.addItems", AddForTesters}}, Commands::Needs::Tester};

}  // namespace

int64_t CountOf(const Player& player, int item) {
  return player.record["park"]["finds"][KeyOf(item)].Integer();
}

void AddItem(Player& player, int item) { AddItems(player, item, 1); }

// Goes by how often the collection behind the relic was collected, since the count held drops when
// the relic is used. A number that is no relic gives false.
bool HadRelic(const Player& player, int relic) {
  const auto source = std::ranges::find(findings, relic, &Collection::relic);
  return source != findings.end() && TimesCollected(player, *source) > 0;
}

std::vector<int> FindItems(SpinOutcome& outcome, int slot, bool isBoosted) {
  Call& call = outcome.call;
  // Shared by both calls of findMore, so the booster's draw knows what the quest has just brought.
  std::vector<int> found;
  const auto findMore = [&](int count) {
    Json::Array items;
    for (int i = 0; i < count; ++i) {
      const int item = DrawFind(call, slot, found);
      // Nothing lies in this slot, so the list stays shorter than asked.
      if (item == 0) break;
      found.push_back(item);
      // Counted before the next draw, so that DrawFind no longer takes it for missing.
      AddItems(call.player, item, 1);
      items.push_back(item);
    }
    return items;
  };
  constexpr int counts[] = {1, 2};
  // Values in braces are worked out from left to right, so the usual finds are drawn before the
  // booster's. Without a booster its lists are asked for with a count of 0.
  outcome.notifications.push_back(
      Json::Object{{"type", "collectionItems"},
                   {"ids", findMore(findsOfQuest)},
                   {"itemsGivenByBooster", findMore(isBoosted ? 1 : 0)},
                   {"zoltanTokens", FindTokens(call, DrawFrom(call.game.random, counts))},
                   {"zoltanTokensByBooster", FindTokens(call, isBoosted ? 1 : 0)}});
  // Holds the booster's find too, so Finish can offer each of them to the tasks.
  return found;
}

}  // namespace backend::park
