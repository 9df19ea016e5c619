/*
 * Runs a timed event in which plants bear coins. A command loads the saved state into a Garden,
 * which first adds the coins borne since the last save; In then applies the change and Keep stores
 * it. Describe does the same sum for an answer but saves nothing. Opened boxes put plants in the
 * stock, and purchases, gifts and testers bring more boxes through AddPlantBoxes. At the end
 * PayRest hands over what the store still holds.
 */
#include "Garden.h"

#include <algorithm>
#include <array>

#include "../Events.h"
#include "Reminders.h"

namespace backend {

static const OnlyIn projects{Project::Velmora, Project::Cobbleton};

namespace {

// A glasshouse. Plants stand in cells or wait in the stock. Those in cells bear coins into a store, which the
// player empties. Three plants of one level make one of the next, and new ones come out of boxes.

constexpr int cells = 9, levels = 10, plantsToMerge = 3;
// The coins of each plant, which grow with the player from the 20th level on. The store has room for those of
// four hours.
constexpr int64_t leastToCollect = 100, firstCoins = 350;
// Up to a scale of 20 the amounts stay as they are. The fraction is cut off only after
// multiplying: level 5 at scale 30 gives 5 * 30 / 20 = 7.
constexpr int64_t Grow(int64_t coins, int64_t scale) { return coins * std::max<int64_t>(20, scale) / 20; }
constexpr int64_t CoinsPerMinute(int level, int64_t scale) { return Grow(level, scale); }
constexpr int64_t RoomInStore(int level, int64_t scale) { return Grow(240 * level, scale); }
constexpr int64_t RoomWithoutPlants(int64_t scale) { return Grow(200, scale); }

// The numbers are keys in the player's record, so they must stay as they are. AddPlantBoxes also
// relies on tutorialBox being the last.
enum BoxType { freeBox = 1, bronzeBox, silverBox, goldBox, tutorialBox };
constexpr Moment secondsToFreeBox = 4 * 3600;
struct Chance {
  int level;
  int percent;
};
struct Box {
  int type;
  std::array<Chance, 3> content;
};
// The percents of each box add up to 100, which DrawPlant relies on. No box holds level 10:
// players reach it by merging three of level 9.
constexpr Box boxes[] = {{freeBox, {{{1, 60}, {2, 30}, {3, 10}}}},
                         {bronzeBox, {{{1, 60}, {2, 30}, {3, 10}}}},
                         {silverBox, {{{4, 60}, {5, 30}, {6, 10}}}},
                         {goldBox, {{{7, 60}, {8, 30}, {9, 10}}}}};

// What the tutorial asks for, in its order.
enum Step { collect = 1, plantFromStock, openTutorialBox, merge, readOn };

void Require(bool isAllowed, const char* otherwise) {
  if (!isAllowed) throw CommandError(WrongRequest, otherwise);
}

// The event's state, with as many coins in the store as there are by now. Changes are kept by Write.
class Garden {
 public:
  Garden(const Playing& who, const Json& state)
      : freeBoxAt(state["freeBoxAt"].Integer()),
        step(int(state["step"].Integer())),
        coins(state["coins"].Integer()),
        _field(state["field"].Integers()),
        _stock(state["stock"].Integers()),
        _known(state["known"].Integers()),
        _scale(ScaleOf(who, state)),
        _countedAt(std::min(state["endAt"].Integer(), who.now)) {
    const Moment seconds = std::max<Moment>(_countedAt - state["countedAt"].Integer(), 0);
    // Coins per minute times seconds are sixtieths of a coin. Two plants of level 1 over 50
    // seconds at scale 20 give 100: one coin, with 40 kept for the next time, so that frequent
    // loading loses nothing to rounding.
    const int64_t sixtieths = state["sixtieths"].Integer() + SumOver(CoinsPerMinute) * seconds;
    _sixtieths = sixtieths % 60;
    // The store may already hold more than its limit, as when three plants of level 1 (room for
    // 720) become one of level 2 (480). The outer max then leaves the coins alone, where min would
    // cut them.
    coins = std::max(coins, std::min(coins + sixtieths / 60, Limit()));
  }
  // The coins, the sixtieths and countedAt must be saved together, or a stretch of time would
  // count twice or be lost.
  Json::Object Write() const {
    return {{"freeBoxAt", freeBoxAt}, {"step", step},    {"coins", coins},  {"sixtieths", _sixtieths},
            {"field", _field},        {"stock", _stock}, {"known", _known}, {"countedAt", _countedAt}};
  }

  // At scale 20, levels 1 and 3 in the cells give 200 + 240 + 720 = 1160. Plants in the stock add
  // no room.
  int64_t Limit() const { return RoomWithoutPlants(_scale) + SumOver(RoomInStore); }
  const std::vector<int>& Field() const { return _field; }
  const std::vector<int>& Stock() const { return _stock; }
  bool IsKnown(int level) const { return std::ranges::count(_known, level) > 0; }

  // Cells count from 1; 0 is the stock. Who stands in the target's place makes room.
  void Move(int level, int from, int to) {
    Require(from != to && std::min(from, to) >= 0 && std::max(from, to) <= cells, "There is no such way");
    // Taking first leaves the old place free for the plant that gives way. If level 2 goes from
    // cell 1 to cell 7, where level 1 stands, both cells are emptied, then 7 gets level 2 and 1
    // gets level 1.
    Take(level, from);
    const int other = to > 0 ? std::exchange(At(to), 0) : 0;
    Put(level, to);
    if (other > 0) Put(other, from);
    if (from == 0) FinishStep(plantFromStock);
  }

  // One of the plants grows where it stands; the others are taken from these places.
  std::vector<int> Merge(int level, int place) {
    Require(level < levels, "Nothing grows higher");
    Require(place == 0 || Has(level, place), "There is no such plant");
    std::vector<int> taken;
    // A cell no longer matches once it is emptied, so it gives one plant, while the stock may give
    // all three.
    const auto take = [&](int from) {
      while (taken.size() < plantsToMerge && Has(level, from)) {
        Take(level, from);
        taken.push_back(from);
      }
    };
    // The chosen place comes first, so that its plant heads the list. With level 1 in cells 2 and
    // 7 and in the stock, place 7 takes from 7, 2 and 0, then holds level 2, and the result is 2
    // and 0.
    take(place);
    for (int cell = 1; cell <= cells; ++cell) take(cell);
    take(0);
    Require(taken.size() == plantsToMerge, "Too few plants");
    Put(level + 1, place);
    if (place > 0) taken.erase(taken.begin());
    FinishStep(merge);
    return taken;
  }

  // Overwrites what stands in a cell, so callers empty it first and pass a place that they have
  // checked. As it makes the level known, whoever wants to tell a first plant must ask IsKnown
  // before.
  void Put(int level, int place) {
    Require(level > 0 && level <= levels, "There is no such plant");
    if (place > 0)
      At(place) = level;
    else
      ++_stock[size_t(level) - 1];
    if (!IsKnown(level)) _known.push_back(level);
  }
  // Steps advance one at a time, in the order of Step. A deed done too early doesn't count and has
  // to be repeated when its step comes.
  void FinishStep(Step done) {
    if (step == done) ++step;
  }

  Moment freeBoxAt;
  int step;
  int64_t coins;

 private:
  int& At(int cell) { return _field[size_t(cell) - 1]; }
  bool Has(int level, int place) {
    if (level < 1 || level > levels || place < 0 || place > cells) return false;
    return place > 0 ? At(place) == level : _stock[size_t(level) - 1] > 0;
  }
  void Take(int level, int place) {
    Require(Has(level, place), "There is no such plant");
    if (place > 0)
      At(place) = 0;
    else
      --_stock[size_t(level) - 1];
  }
  // Empty cells have level 0 and add 0. Each plant is rounded down by itself: two of level 5 at
  // scale 30 bear 7 + 7 = 14 a minute, not 15.
  int64_t SumOver(int64_t (*ofLevel)(int level, int64_t scale)) const {
    int64_t sum = 0;
    for (const int level : _field) sum += ofLevel(level, _scale);
    return sum;
  }

  std::vector<int> _field;  // the level in each cell; 0 in an empty one
  std::vector<int> _stock;  // how many there are of each level
  std::vector<int> _known;  // the levels that the player has ever had
  int64_t _sixtieths = 0;   // of a coin
  int64_t _scale;
  Moment _countedAt;
};

Json::Object Begin(const Playing& who) {
  Json::Array field(cells, 0), stock(levels, 0);
  // Index 6 is cell 7. This plant, the one in the stock and the one from the tutorial's box are
  // the three of level 1 that the merge step needs.
  field[6] = stock[0] = 1;
  return {{"field", field},          {"stock", stock},
          {"known", Json::Array{1}}, {"coins", Grow(firstCoins, who.player.Scale())},
          {"countedAt", who.now},    {"freeBoxAt", who.now + secondsToFreeBox},
          {"step", int(collect)},    {"sixtieths", int64_t(0)}};
}

// How many boxes of a type wait. Those that were bought or given also wait for the next garden, in the
// player's record["plantBoxes"].
int64_t CountBoxes(const Playing& who, const Garden& garden, int type) {
  if (type == tutorialBox) return garden.step <= openTutorialBox;
  const int64_t given = std::as_const(who.player.record)["plantBoxes"][std::to_string(type)].Integer();
  // At most one free box is due, however long the player was away, because the next wait begins
  // when it is opened.
  return given + (type == freeBox && garden.freeBoxAt <= who.now);
}

Json::Object Describe(const Playing& who, const Json& state) {
  const Garden garden(who, state);
  Json::Array field, stock, waiting, unknown;
  for (const int level : garden.Field())
    field.push_back(Json::Object{{"f", field.size() + 1}, {"lvl", level}});
  for (int level = 1; level <= levels; ++level) {
    stock.push_back(Json::Object{{"lvl", level}, {"cnt", garden.Stock()[size_t(level) - 1]}});
    if (!garden.IsKnown(level)) unknown.push_back(level);
  }
  for (int type = freeBox; type <= tutorialBox; ++type)
    if (const int64_t count = CountBoxes(who, garden, type); count > 0)
      waiting.push_back(Json::Object{{"type", type}, {"cnt", count}});
  return {{"endInFreeBox", std::max<Moment>(garden.freeBoxAt - who.now, 0)},
          {"currentMoney", garden.coins},
          {"limitMoney", garden.Limit()},
          {"minCoins", leastToCollect},
          {"fields", field},
          {"stock", stock},
          {"boxes", waiting},
          {"notOpenPlants", unknown},
          {"showTutor", garden.step <= readOn},
          {"stepTutor", garden.step},
          {"specialOffer", Json::Array{"plants_bronze", "plants_silver", "plants_gold"}}};
}

void Keep(const Garden& garden, Json& state) {
  for (const auto& [key, value] : garden.Write()) state[key] = value;
}

// What is in the store when the garden closes is the player's. A tester may close it early.
void PayRest(const Playing& who, Json& state) {
  Garden garden(who, std::as_const(state));
  // The store is emptied as it is paid, so settling again wouldn't pay the same coins twice.
  who.player.Pay(std::exchange(garden.coins, 0));
  Keep(garden, state);
}

const TimedEvent event{"garden", Begin, Describe, "endInEvent", PayRest};

Json::Object Reply(Call& call) {
  if (Json* const state = event.Find(call)) {
    SecondsUntil((*state)["freeBoxAt"], call.now, secondsToFreeBox);
    SecondsUntil((*state)["countedAt"], call.now, 0);  // plants don't wait for a day that only the clock knew
  }
  return event.Reply(call);
}

// Changes the garden, if all of it is allowed.
template <class Change>
void In(Call& call, const Change& change) {
  Json& state = event.Require(call);
  Garden garden(call, std::as_const(state));
  // If this throws, Keep isn't reached and the saved state stays as it was, so Garden's methods
  // may fail halfway. What a change does outside the garden isn't undone.
  change(garden);
  Keep(garden, state);
}

// What else a command has brought, beside the new state.
Json::Object ReplyWith(Call& call, Json::Object more) {
  more["config"] = event.Reply(call)["config"];
  return more;
}

Json::Object MovePlant(Call& call) {
  In(call, [&](Garden& garden) {
    garden.Move(call.Choice("level"), call.Choice("fromField"), call.Choice("toField"));
  });
  return Reply(call);
}

Json::Object UpgradePlant(Call& call) {
  const int level = call.Choice("level"), place = call.Choice("fromField");
  bool isFirst = false;
  std::vector<int> taken;
  In(call, [&](Garden& garden) {
    isFirst = !garden.IsKnown(level + 1);
    taken = garden.Merge(level, place);
  });
  const Json::Object changed{{"upgradeField", place}, {"deleteFields", taken}};
  return ReplyWith(call, {{"changed", changed}, {"first", isFirst}});
}

Json::Object GetCoins(Call& call) {
  int64_t coins = 0;
  In(call, [&](Garden& garden) {
    Require(garden.coins >= leastToCollect, "The store isn't full enough");
    coins = std::exchange(garden.coins, 0);
    garden.FinishStep(collect);
  });
  call.player.Pay(coins);
  return ReplyWith(call, {{"coins", coins}});
}

// A draw of 75 from the bronze box goes to 15, then to -15, which picks level 2. The tutorial's
// box isn't in the table and gives level 1.
int DrawPlant(Random& random, int type) {
  const auto box = std::ranges::find(boxes, type, &Box::type);
  if (box == std::end(boxes)) return 1;
  int drawn = Draw(random, 100);
  for (const auto& [level, percent] : box->content)
    if ((drawn -= percent) < 0) return level;
  return box->content[0].level;
}

Json::Object OpenBox(Call& call) {
  const int type = call.Choice("type"), plant = DrawPlant(call.game.random, type);
  bool isFirst = false;
  In(call, [&](Garden& garden) {
    Require(CountBoxes(call, garden, type) > 0, "There is no such box");
    if (type == tutorialBox) {
      Require(garden.step == openTutorialBox, "It isn't the time for this box");
      garden.FinishStep(openTutorialBox);
    } else if (type == freeBox && garden.freeBoxAt <= call.now) {
      // A free box that is due goes before those that were given, which stay in the record.
      garden.freeBoxAt = call.now + secondsToFreeBox;
    } else {
      // This changes the player's record at once, not through Keep, so it has to come after the
      // checks. CountBoxes has shown that there is a box to take.
      AddPlantBoxes(call.player, type, -1);
    }
    isFirst = !garden.IsKnown(plant);
    garden.Put(plant, 0);
  });
  return ReplyWith(call, {{"plant", plant}, {"first", isFirst}});
}

Json::Object TrackTutorial(Call& call) {
  In(call, [](Garden& garden) { garden.FinishStep(readOn); });
  return Reply(call);
}

Json::Object GiveBox(Call& call) {
  AddPlantBoxes(call.player, call.Choice("type"), 1);
  return Reply(call);
}
Json::Object GivePlant(Call& call) {
  In(call, [&](Garden& garden) { garden.Put(call.Choice("level"), 0); });
  return Reply(call);
}

Json::Object ListPlants(Call& call) {
  const Json* const state = event.Find(call);
  const int64_t scale = state ? ScaleOf(call, *state) : call.player.Scale();
  Json::Array plants;
  for (int level = 1; level <= levels; ++level)
    plants.push_back(Json::Object{{"level", level},
                                  {"increaseCoins", CoinsPerMinute(level, scale)},
                                  {"increaseCan", RoomInStore(level, scale)}});
  return {{"plants", plants}};
}

Json::Object ListBoxes(Call&) {
  Json::Array list;
  for (const Box& box : boxes) {
    Json::Array content;
    for (const auto& [level, percent] : box.content)
      content.push_back(Json::Object{{"lvl", level}, {"pr", percent}});
    list.push_back(Json::Object{{"type", box.type}, {"content", content}});
  }
  return {{"boxes", list}};
}

// While there is a garden, the bank's packs bring a box, too.
void AddBox(Json& card, const Playing& who, const Product& product, bool isPaid) {
  if (!event.IsInBank(who, isPaid)) return;
  card["plantBoxType"] = int(product.price < 10 ? bronzeBox : product.price < 50 ? silverBox : goldBox);
  card["plantBoxNumber"] = 1;
}

void GiveBoxes(Purchase& purchase) {
  if (const int type = int(purchase.card["plantBoxType"].Integer()); type > 0)
    AddPlantBoxes(purchase.player, type, purchase.card["plantBoxNumber"].Integer());
}

// With the coins that the bank gives for the price.
Product Sell(const char* id, double price, int64_t coins, BoxType type) {
  // The type is given here, not derived from the price as in AddBox: plants_gold for 9.99 brings
  // three gold boxes.
  return {
      .id = id,
      .price = price,
      .card = {{"coins", coins}, {"plantBoxType", int(type)}, {"plantBoxNumber", 3}, {"show_window", true}}};
}

const Products products{Sell("plants_bronze", 1.99, 100'000, bronzeBox),
                        Sell("plants_silver", 4.99, 300'000, silverBox),
                        Sell("plants_gold", 9.99, 750'000, goldBox)};
const BankItems inBank(AddBox);
const PurchaseListener purchases(GiveBoxes);
const Reminders reminders{
    {"plants_event_free_chest",
     {"A crate for your glasshouse (wrapped_present)", "Something in it wants to come out."},
     {"Ящик для вашей оранжереи (wrapped_present)", "Кто-то внутри просится наружу."}},
    {"plants_event_coins_full",
     {"The barrel is full (money_bag)", "Your plants can't bear another coin."},
     {"Бочка полна монет (money_bag)", "Растениям больше некуда их складывать."}}};
const Commands commands{{"eventPlant.config", Reply},
                        {"eventPlant.movePlant", MovePlant},
                        {"eventPlant.upgradePlant", UpgradePlant},
                        {"eventPlant.getCoins", GetCoins},
                        {"eventPlant.openBox", OpenBox},
                        {"eventPlant.trackTutor", TrackTutorial},
                        {"eventPlant.plants", ListPlants},
                        {"eventPlant.boxes", ListBoxes}};
const Commands forTesters{{{"eventPlant.debugAddBox", GiveBox}, {"eventPlant.debugAddPlant", GivePlant}},
                          Commands::Needs::Tester};

}  // namespace

void AddPlantBoxes(Player& player, int type, int64_t count) {
  // The count may be negative, as when OpenBox takes a box; the caller makes sure that there are
  // enough. The tutorial's box is refused because CountBoxes derives it from the step.
  Require(type >= freeBox && type < tutorialBox, "There is no such box");
  player.record["plantBoxes"][std::to_string(type)] += count;
}

}  // namespace backend
