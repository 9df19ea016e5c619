/*
 * Keeps an album of cards that come in packs, and pays once for each complete collection. New
 * levels bring packs, opening one draws its cards into the player's record, and a claim checks
 * that record before it pays. Which collections are complete is worked out from the owned cards
 * each time, while the packs left and the claims made are stored. Requests may name the
 * collections that the client knows, and then both the description and the draw keep to those.
 */
#include <algorithm>

#include "../Game.h"
#include "../Rewards.h"
#include "../slots/SpinListener.h"

namespace backend {

static const OnlyIn projects{Project::Velmora, Project::Cobbleton};

// The player's record["collectionPacks"] counts unopened packs; record["cards"] has a member for each card
// that the player owns, record["claimedCollections"] one for each collection that was paid.

namespace {

// Holds bare pointers, which is fine for the string literals in the table below, as they live as
// long as the program.
struct Text {
  const char *english, *russian;
  const char* For(const Player& player) const { return player.IsRussian() ? russian : english; }
};

// The code is the key under which the player's record marks the card as owned. It has to be unique
// across all collections, and changing it would take the card from those who have it.
struct Card {
  const char* code;
  Text name;  // in two lines
  Text description;
  int year;
};

// The code is also the key of the claim in the player's record, so it must stay the same once
// players have claimed. A reward that a collection doesn't give is 0.
struct Collection {
  const char* code;
  Text name, description;
  int64_t coins;  // what it is worth when it is complete...
  Moment x2Exp;   // ...or for how long experience is doubled
  std::vector<Card> cards;
};

}  // namespace

// A card added to a collection makes it incomplete again for whoever had all the others, though a
// claim already made stays in the record.
static const std::vector<Collection> collections{
    {"ships",
     {"Ships", "Корабли"},
     {"All that ever dropped anchor here.", "Все, кто когда-либо бросал здесь якорь."},
     10'000,
     0,
     {{"ships_raft",
       {"The|Raft", "Старый|плот"},
       {"Four logs and a shirt for a sail.", "Четыре бревна и рубаха вместо паруса."},
       1702},
      {"ships_cutter",
       {"The|Cutter", "Быстрый|катер"},
       {"Outran every customs boat but one.", "Ушёл от всех таможенников, кроме одного."},
       1754},
      {"ships_galleon",
       {"The|Galleon", "Большой|галеон"},
       {"Sank with its treasure, they say.", "Говорят, затонул вместе с сокровищем."},
       1623},
      {"ships_clipper",
       {"The|Clipper", "Чайный|клипер"},
       {"Brought the first tea of the year.", "Первым привозил чай нового урожая."},
       1866},
      {"ships_steamer",
       {"The|Steamer", "Белый|пароход"},
       {"Its band played on every evening.", "Каждый вечер на палубе играл оркестр."},
       1903},
      {"ships_ferry",
       {"The|Ferry", "Добрый|паром"},
       {"Still crosses the bay at noon.", "До сих пор ходит через залив в полдень."},
       1951}}},
    // Nobody sleeps after so much sugar.
    {"sweets",
     {"Sweets", "Сладости"},
     {"What the stalls have sold since the first summer.", "Чем торговали лавки с самого первого лета."},
     0,
     hour,
     {{"sweets_apple",
       {"Candy|Apple", "Яблоко|в карамели"},
       {"One bite, and it sticks for an hour.", "Откусишь раз, а жуёшь целый час."},
       1908},
      {"sweets_cotton",
       {"Cotton|Candy", "Сахарная|вата"},
       {"A cloud that has lost its way.", "Облако, которое заблудилось."},
       1897},
      {"sweets_lollipop",
       {"Grand|Lollipop", "Большой|леденец"},
       {"Nobody has ever seen its end.", "До конца его ещё никто не доел."},
       1931},
      {"sweets_waffle",
       {"Sunday|Waffle", "Воскресная|вафля"},
       {"Each of its squares holds a secret.", "В каждой клеточке по секрету."},
       1869},
      {"sweets_popcorn",
       {"Hot|Popcorn", "Горячий|попкорн"},
       {"You hear it before you see it.", "Сначала услышишь, потом увидишь."},
       1885},
      {"sweets_doughnut",
       {"Pink|Doughnut", "Розовый|пончик"},
       {"The hole is free of charge.", "Дырка бесплатно."},
       1920}}},
    {"gems",
     {"Gems", "Самоцветы"},
     {"Won, lost and found again.", "Выиграны, потеряны и снова найдены."},
     25'000,
     0,
     {{"gems_amber",
       {"Old|Amber", "Старый|янтарь"},
       {"Holds a fly that saw the first spring.", "Внутри муха, которая видела первую весну."},
       1811},
      {"gems_opal",
       {"Milk|Opal", "Молочный|опал"},
       {"Changes its colour with the weather.", "Меняет цвет вместе с погодой."},
       1874},
      {"gems_ruby",
       {"Night|Ruby", "Ночной|рубин"},
       {"Was lost at cards, and won back.", "Проигран в карты и отыгран обратно."},
       1790},
      {"gems_topaz",
       {"Sun|Topaz", "Солнечный|топаз"},
       {"Found by a boy who looked for his goat.", "Нашёл мальчик, который искал козу."},
       1928},
      {"gems_emerald",
       {"Deep|Emerald", "Глубокий|изумруд"},
       {"Nobody knows who cut it.", "Никто не знает, чья это огранка."},
       1688},
      {"gems_diamond",
       {"Grand|Diamond", "Великий|алмаз"},
       {"Too large for any ring.", "Слишком велик для любого кольца."},
       1905}}}};

constexpr int cardsInPack = 3;
constexpr int64_t coinsForDuplicate = 5;  // by the player's scale

static int64_t PacksOf(const Player& player) { return player.record["collectionPacks"].Integer(); }

static bool Owns(const Player& player, const Card& card) { return player.record["cards"][card.code].Truth(); }

static bool IsCollected(const Player& player, const Collection& collection) {
  return std::ranges::all_of(collection.cards, [&](const Card& card) { return Owns(player, card); });
}

// Those that the client can show; all when it doesn't tell.
static std::vector<const Collection*> AskedFor(const Call& call) {
  // Follows the order of the table, not that of the request, and passes over unknown codes. An
  // empty list finds nothing, unlike a missing one, which finds everything. The pointers lead into
  // the static table, so they stay valid.
  const Json& codes = call.arguments["collections"];
  std::vector<const Collection*> found;
  for (const Collection& collection : collections)
    if (codes.IsNull() || std::ranges::count(codes.Items(), Json(collection.code)))
      found.push_back(&collection);
  return found;
}

// The reward can be taken while "isCollected" is true and "isClaimed" still false, the same two
// conditions that Claim checks.
static Json::Object Describe(const Player& player, const Collection& collection) {
  Json::Array cards;
  for (const Card& card : collection.cards) {
    cards.push_back(Json::Object{{"code", card.code},
                                 {"name", card.name.For(player)},
                                 {"description", card.description.For(player)},
                                 {"year", card.year},
                                 {"isCollected", Owns(player, card)}});
  }
  return {{"code", collection.code},
          {"name", collection.name.For(player)},
          {"description", collection.description.For(player)},
          {"rewardInCoins", collection.coins},
          {"x2ExpTime", collection.x2Exp},
          {"isCollected", IsCollected(player, collection)},
          {"isClaimed", player.record["claimedCollections"][collection.code].Truth()},
          {"cards", cards}};
}

static Json::Object DescribeAll(Call& call) {
  Json::Array described;
  for (const Collection* collection : AskedFor(call)) described.push_back(Describe(call.player, *collection));
  // The level from which RewardLevels gives packs, so that the client opens the album at the same
  // one.
  return {{"collectionPacks", PacksOf(call.player)},
          {"levelDisplayCollection", levelOfCollections},
          {"collections", described}};
}

// Picks a collection first and then a card within it, so the chance of a card depends on how many
// collections were asked for and on the size of its own.
static Json::Object DrawCard(Call& call, const std::vector<const Collection*>& from) {
  const Collection& collection = *DrawFrom(call.game.random, from);
  const Card& card = DrawFrom(call.game.random, collection.cards);
  // Has to be read before the card is marked below, or each card would count as a duplicate. As
  // the mark is made at once, a card drawn twice from one pack is new the first time and paid for
  // the second: at a scale of 10, with 50 coins.
  const bool isOwned = Owns(call.player, card);
  const int64_t coins = isOwned ? coinsForDuplicate * call.player.Scale() : 0;
  call.player.Pay(coins);
  call.player.record["cards"][card.code] = true;
  return {{"collection", collection.code},
          {"card", card.code},
          {"isAlreadyCollected", isOwned},
          {"compensation", coins}};
}

// Refuses before anything is taken, so a request without packs or without known collections costs
// nothing. Two packs give six entries in one list, with no mark where one pack ends.
static Json::Object Open(Call& call, int64_t packs) {
  const auto from = AskedFor(call);
  if (packs < 1 || from.empty()) throw CommandError(WrongRequest, "Nothing to unpack");
  call.player.Add("collectionPacks", -packs);
  Json::Array entries;
  for (int64_t i = 0; i < packs * cardsInPack; ++i) entries.push_back(DrawCard(call, from));
  return {{"entries", entries}};
}

// With no packs left this passes 0, which Open refuses.
static Json::Object Unpack(Call& call) { return Open(call, std::min<int64_t>(PacksOf(call.player), 1)); }
static Json::Object UnpackAll(Call& call) { return Open(call, PacksOf(call.player)); }

// An unknown code gets the same error as an incomplete collection. The find compares the code of
// each collection with the one asked for.
static Json::Object Claim(Call& call) {
  const std::string& code = call.arguments["collection"].Text();
  const auto collection = std::ranges::find(collections, code, &Collection::code);
  if (collection == collections.end() || !IsCollected(call.player, *collection))
    throw CommandError(WrongRequest, "Collection is not complete");
  // A reference into the record, so setting it below stores the claim. A repeated request then
  // fails here and isn't paid again.
  Json& isClaimed = call.player.record["claimedCollections"][code];
  if (isClaimed.Truth()) throw CommandError(WrongRequest, "Collection is claimed");
  isClaimed = true;
  call.player.Pay(collection->coins);
  // The 2 is the factor for experience. Of the present collections only the sweets get here, with
  // an hour; their coins are 0, so the payment above adds nothing for them.
  if (collection->x2Exp > 0) StartBooster(call.game, call.player, 2, collection->x2Exp, call.now);
  return {{"reward", Json::Object{{"coins", collection->coins}, {"x2Exp", collection->x2Exp}}}};
}

// Once the album is open, each new level brings a pack. In Cobbleton, where quests bring the levels, no news
// tell of it: it waits in the album.
static void RewardLevels(SpinOutcome& outcome) {
  Player& player = outcome.call.player;
  // Counts all levels of the spin at once, by the level where the player stands now. The loop
  // below relies on levelUp news, so if such news came in Cobbleton too, a level would bring two
  // packs.
  if (outcome.call.game.project == Project::Cobbleton && player.Level() >= levelOfCollections)
    player.Add("collectionPacks", outcome.levels);
  for (Json& news : outcome.notifications) {
    // Each levelUp is judged by its own level, so when one spin brings several, those below the
    // album's level give no pack.
    if (news["type"] != "levelUp" || news["level"].Integer() < levelOfCollections) continue;
    // Is 0 at the level that opens the album and negative after it: two levels further on it is
    // -2.
    news["collection"]["deltaLevel"] = levelOfCollections - news["level"].Integer();
    news["collectionPacks"] = 1;
    player.Add("collectionPacks", 1);
  }
}

static const Commands commands{{"collection.configuration", DescribeAll},
                               {"collection.unpack", Unpack},
                               {"collection.unpackAll", UnpackAll},
                               {"collection.claim", Claim}};
static const SpinListener listener(RewardLevels);

}  // namespace backend
