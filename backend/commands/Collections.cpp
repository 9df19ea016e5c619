#include <algorithm>

#include "../Game.h"

namespace backend {

// The player's record["collectionPacks"] counts unopened packs; record["cards"] has a member for each card
// that the player owns, record["claimedCollections"] one for each collection that was paid.

namespace {

struct Card {
  const char* code;
  const char* name;  // in two lines
  const char* description;
  int year;
};

struct Collection {
  const char* code;
  const char* name;
  int64_t coins;
  std::vector<Card> cards;
};

}  // namespace

static const std::vector<Collection> collections{
    {"ships",
     "Ships",
     10'000,
     {{"ships_raft", "The|Raft", "Four logs and a shirt for a sail.", 1702},
      {"ships_cutter", "The|Cutter", "Outran every customs boat but one.", 1754},
      {"ships_galleon", "The|Galleon", "Sank with its treasure, they say.", 1623},
      {"ships_clipper", "The|Clipper", "Brought the first tea of the year.", 1866},
      {"ships_steamer", "The|Steamer", "Its band played on every evening.", 1903},
      {"ships_ferry", "The|Ferry", "Still crosses the bay at noon.", 1951}}},
    {"gems",
     "Gems",
     25'000,
     {{"gems_amber", "Old|Amber", "Holds a fly that saw the first spring.", 1811},
      {"gems_opal", "Milk|Opal", "Changes its colour with the weather.", 1874},
      {"gems_ruby", "Night|Ruby", "Was lost at cards, and won back.", 1790},
      {"gems_topaz", "Sun|Topaz", "Found by a boy who looked for his goat.", 1928},
      {"gems_emerald", "Deep|Emerald", "Nobody knows who cut it.", 1688},
      {"gems_diamond", "Grand|Diamond", "Too large for any ring.", 1905}}}};

constexpr int cardsInPack = 3;
constexpr int64_t coinsForDuplicate = 50;
constexpr int levelOfCollections = 2;

static int64_t PacksOf(const Player& player) { return player.record["collectionPacks"].Integer(); }

static bool Owns(const Player& player, const Card& card) { return player.record["cards"][card.code].Truth(); }

static bool IsCollected(const Player& player, const Collection& collection) {
  return std::ranges::all_of(collection.cards, [&](const Card& card) { return Owns(player, card); });
}

// Those that the client can show; all when it doesn't tell.
static std::vector<const Collection*> AskedFor(const Call& call) {
  const Json& codes = call.arguments["collections"];
  std::vector<const Collection*> found;
  for (const Collection& collection : collections)
    if (codes.IsNull() || std::ranges::count(codes.Items(), Json(collection.code)))
      found.push_back(&collection);
  return found;
}

static Json::Object Describe(const Player& player, const Collection& collection) {
  Json::Array cards;
  for (const Card& card : collection.cards) {
    cards.push_back(Json::Object{{"code", card.code},
                                 {"name", card.name},
                                 {"description", card.description},
                                 {"year", card.year},
                                 {"isCollected", Owns(player, card)}});
  }
  return {{"code", collection.code},
          {"name", collection.name},
          {"rewardInCoins", collection.coins},
          {"isCollected", IsCollected(player, collection)},
          {"isClaimed", player.record["claimedCollections"][collection.code].Truth()},
          {"cards", cards}};
}

static Json::Object DescribeAll(Call& call) {
  Json::Array described;
  for (const Collection* collection : AskedFor(call)) described.push_back(Describe(call.player, *collection));
  return {{"collectionPacks", PacksOf(call.player)},
          {"levelDisplayCollection", levelOfCollections},
          {"collections", described}};
}

static Json::Object DrawCard(Call& call, const std::vector<const Collection*>& from) {
  const Collection& collection = *DrawFrom(call.game.random, from);
  const Card& card = DrawFrom(call.game.random, collection.cards);
  const bool isOwned = Owns(call.player, card);
  if (isOwned) call.player.Pay(coinsForDuplicate);
  call.player.record["cards"][card.code] = true;
  return {{"collection", collection.code},
          {"card", card.code},
          {"isAlreadyCollected", isOwned},
          {"compensation", isOwned ? coinsForDuplicate : 0}};
}

static Json::Object Open(Call& call, int64_t packs) {
  const auto from = AskedFor(call);
  if (packs < 1 || from.empty()) throw CommandError(WrongRequest, "Nothing to unpack");
  call.player.Add("collectionPacks", -packs);
  Json::Array entries;
  for (int64_t i = 0; i < packs * cardsInPack; ++i) entries.push_back(DrawCard(call, from));
  return {{"entries", entries}};
}

static Json::Object Unpack(Call& call) { return Open(call, std::min<int64_t>(PacksOf(call.player), 1)); }
static Json::Object UnpackAll(Call& call) { return Open(call, PacksOf(call.player)); }

static Json::Object Claim(Call& call) {
  const std::string& code = call.arguments["collection"].Text();
  const auto collection = std::ranges::find(collections, code, &Collection::code);
  if (collection == collections.end() || !IsCollected(call.player, *collection))
    throw CommandError(WrongRequest, "Collection is not complete");
  Json& isClaimed = call.player.record["claimedCollections"][code];
  if (isClaimed.Truth()) throw CommandError(WrongRequest, "Collection is claimed");
  isClaimed = true;
  call.player.Pay(collection->coins);
  return {{"reward", Json::Object{{"coins", collection->coins}}}};
}

static const Commands commands{{"collection.configuration", DescribeAll},
                               {"collection.unpack", Unpack},
                               {"collection.unpackAll", UnpackAll},
                               {"collection.claim", Claim}};

}  // namespace backend
