/*
 * Plays the server of the treasure hunt. One Hunt holds the current level, the icons found for
 * each mini game and the fast fortune; a command changes it and then gets the whole configuration
 * back, as JSON in Base64. Digging and chests are paid from OfflineInventory, and claiming the
 * reward begins the next level. The mini games come back through SpendIconsOf once a step has been
 * played. Promotions take turns on a timer of their own and don't touch the hunt.
 */
#include "OfflineHunt.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

#include "HuntText.h"
#include "OfflineInventory.h"
#include "debug/OfflineServer.h"
#include "engine/World.h"
#include "events/mini_games/MiniGameConfigs.h"
#include "framework/log/Log.h"
#include "framework/values/Digest.h"

namespace debug {

using namespace engine;
using namespace events::treasure_hunt;
using namespace events::mini_games;
using app::Countdown;
using framework::JsonArray;
using framework::JsonObject;

namespace {

constexpr int side = 5, lastLevel = 200, iconsInRow = 3;
constexpr int64_t priceOfChest = 5;
constexpr int cellsOfChest = 7;

Random& Dice() { return World::Current().random; }

// Cells are sent as column, then row, while the maps are indexed the other way round, by y and
// then x.
JsonArray Pair(Cell cell) { return {cell.x, cell.y}; }
JsonArray Pairs(const std::vector<Cell>& cells) {
  JsonArray pairs;
  for (const Cell cell : cells) pairs.Add(Pair(cell));
  return pairs;
}

// --- A level. Its cells are opened by the game's own rules.

// So many cells in a row, by the ids of figures.
int LengthOf(int figure) { return figure == 4 ? 3 : figure == 3 ? 2 : 1; }

// Tries random places and rotations until the whole figure lies on free cells of the board, then
// writes its id into the map so that later figures keep clear of it. There must be room for the
// figure, or the search never ends.
TreasureHuntTaskProgress MakeFigure(int id, std::vector<std::vector<int>>& map) {
  constexpr int64_t reward = 5'000'000;
  TreasureHuntTaskProgress task;
  task.id = id;
  task.reward = reward;
  task.columns = LengthOf(id);
  task.rows = 1;
  // These are offsets within the unturned figure. PlaceOf turns them into places on the board by
  // the start and the rotation, so both must be set before it is asked.
  for (int x = 0; x < task.columns; ++x) task.cells.push_back({x, 0});
  const auto isFree = [&](Cell cell) {
    const Cell place = task.PlaceOf(cell);
    return std::max(place.x, place.y) < side && map[size_t(place.y)][size_t(place.x)] == EMPTY_ID;
  };
  do {
    // Range leaves out its upper bound, so rotations are 0 to 3 and coordinates 0 to 4.
    task.rotation = Dice().Range(0, 4);
    task.start = {Dice().Range(0, side), Dice().Range(0, side)};
  } while (!std::ranges::all_of(task.cells, isFree));
  for (const Cell cell : task.cells) {
    const Cell place = task.PlaceOf(cell);
    map[size_t(place.y)][size_t(place.x)] = id;
  }
  return task;
}

// Decides both which icons may lie in a level and which games are listed with it. Level 1 has one
// game, level 2 the other two, and later levels all three.
std::vector<int> GamesOf(int level) {
  if (level == 1) return {WOF_MINI_GAME_ID};
  if (level == 2) return {MYSTERY_PICKS_MINI_GAME_ID, REACH_THE_TOP_MINI_GAME_ID};
  return {WOF_MINI_GAME_ID, MYSTERY_PICKS_MINI_GAME_ID, REACH_THE_TOP_MINI_GAME_ID};
}

// One in five is nothing; an icon is nothing, too, where its game doesn't belong to the level.
MissesInfo MakeMiss(const std::vector<int>& games) {
  if (Dice().Unit() <= 0.2f) return {};
  // Kinds 0 to 2 are games, 3 is a bonus and the rest is COLLECT_ALL_ID. A draw of 0.7 gives
  // int(3.5) = 3, a bonus of 0, 25, 50 or 75.
  const int kind = int(Dice().Unit() * 5);
  if (kind == 3) return {BONUS_ID, 25. * Dice().Range(0, 4)};
  if (kind > 3) return {COLLECT_ALL_ID};
  // Relies on the ids of the three games following one another from WOF_MINI_GAME_ID. On level 1,
  // kind 2 gives an id that GamesOf doesn't list, so the miss is empty.
  const int game = WOF_MINI_GAME_ID + kind;
  return {std::ranges::count(games, game) > 0 ? game : EMPTY_ID};
}

TreasureHuntEventLevel MakeLevel(int number) {
  TreasureHuntEventLevel level;
  level.levelNumber = number;
  level.map.assign(side, std::vector(side, CLOSED_ID));
  // Only a draft for placing the figures. The level's own map starts with every cell closed.
  std::vector<std::vector<int>> figures(side, std::vector(side, EMPTY_ID));
  size_t empty = side * side;
  // The longest figure goes first, while the board is still empty.
  for (const int id : {4, 3, 3, 1, 1}) {
    level.tasks.push_back(MakeFigure(id, figures));
    empty -= level.tasks.back().cells.size();
  }
  // One miss for each cell without a figure: the figures take 3 + 2 + 2 + 1 + 1 = 9 of 25 cells,
  // which leaves 16.
  for (size_t i = 0; i < empty; ++i) level.misses.push_back(MakeMiss(GamesOf(number)));
  // A multiple of 1000, from 0 to 1,000,000,000. The booster below lasts 300 to 2340 seconds.
  const int64_t coins = 1000 * int64_t(Dice().Range(0, 1'000'001));
  level.levelReward = {
      .startCoins = coins, .coins = coins, .booster = {.duration = 60 * Dice().Range(5, 40), .xp = 2}};
  return level;
}

// The mask is a single row of ones, [[1,1,1]] for figure 4; the client gets the rotation
// separately.
JsonObject Describe(const TreasureHuntTaskProgress& task) {
  JsonObject described{{"id", task.id},
                       {"finished", task.finished},
                       {"reward", task.reward},
                       {"rotation", task.rotation},
                       {"start", Pair(task.start)},
                       {"mask", JsonArray{std::vector(size_t(task.columns), 1)}}};
  if (!task.open.empty()) described.SetArray("open", Pairs(task.open));
  return described;
}

// --- The whole hunt

// Begins with the first figure that is found.
struct FastFortune {
  int64_t coins = Dice().Range(100'000, 10'000'000);
  Countdown endIn = Dice().Range(8000, 10'000);
  std::optional<Cell> figure;

  // Until a figure is found the full length is told, however much time has passed. Afterwards it
  // runs down and stops at 0.
  double Left() const { return figure ? std::max(endIn.Left(), 0.) : endIn.Seconds(); }
};

class Hunt {
 public:
  Hunt() { Begin(1); }

  // Bounds come first, because At needs a cell of the board. A cell that is already open returns
  // before Spend, so a repeated step costs no second spade.
  void Dig(Cell cell) {
    TreasureHuntEventLevel& level = RequireLevel();
    if (!level.Has(cell)) throw std::out_of_range("Out of bounds");
    if (level.At(cell) != CLOSED_ID) return;  // a step whose answer got lost comes again
    OfflineInventory::Current().Spend(OfflineInventory::spade, 1);
    Open(cell);
    // Looks for the figure that this very cell completed. The fast fortune starts with it once per
    // level, and not if the same dig finished the level.
    const auto isHere = [&](const auto& task) { return task.finished && task.FindCellAt(cell); };
    const auto found = std::ranges::find_if(level.tasks, isHere);
    if (found != level.tasks.end() && !level.levelFinished && !_fortune.figure) {
      _fortune.figure = found->start;
      // Restarts the countdown at its full length, since it has been running since the level
      // began.
      _fortune.endIn = _fortune.endIn.Seconds();
    }
    Log();
  }

  // One of the cells may reveal others.
  void OpenChest() {
    TreasureHuntEventLevel& level = RequireLevel();
    // The reply lists only the cells picked by this chest, not those of an earlier one.
    level.randomCells.clear();
    for (int i = 0; i < cellsOfChest; ++i) {
      // Gathered anew for each pick, because opening a cell may have opened others. With four
      // closed cells left, the chest stops after four at most.
      std::vector<Cell> closed;
      for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x)
          if (level.At({x, y}) == CLOSED_ID) closed.push_back({x, y});
      if (closed.empty()) break;
      const Cell cell = closed[size_t(Dice().Range(0, int(closed.size())))];
      Open(cell);
      level.randomCells.push_back(cell);
    }
    OfflineInventory::Current().Spend(OfflineInventory::lantern, priceOfChest);
    Log();
  }

  // After the last level there is none: replies then carry a null level, and Dig and OpenChest
  // throw in RequireLevel.
  void GoOn() {
    if (_number < lastLevel)
      Begin(_number + 1);
    else
      _level.reset();
  }

  void SpendIconsOf(int game) {
    const auto found = std::ranges::find(_games, game, &TreasureHuntMinigamesProgress::id);
    // A game that the level doesn't have is passed over. This happens when the mini games are
    // played without the hunt having led to them.
    if (found != _games.end()) found->count = 0;
  }

  JsonObject Reply() {
    const std::string config = framework::Digest::ToBase64(Describe().ToString());
    // The window is asked for in the first reply only; exchange clears the flag as it is read.
    return {{"config", config}, {"showWindow", std::exchange(_isNews, false)}};
  }

 private:
  TreasureHuntEventLevel& RequireLevel() {
    if (!_level) throw std::runtime_error("There is nothing left to dig up");
    return *_level;
  }

  // Icons that were found stay where their game goes on.
  void Begin(int number) {
    std::vector<TreasureHuntMinigamesProgress> games;
    for (const int id : GamesOf(number)) {
      const auto before = std::ranges::find(_games, id, &TreasureHuntMinigamesProgress::id);
      games.push_back(before == _games.end() ? TreasureHuntMinigamesProgress{id, 0, iconsInRow} : *before);
    }
    _games = games;
    _number = number;
    _level = MakeLevel(number);
    // Runs the initializers again, so each level draws new coins and a new length, and has no
    // figure yet.
    _fortune = {};
    Log();
  }

  // Counts an icon when the content that comes out of the cell is the id of a game in this level.
  // Dig and OpenChest both go through here, so that icons are counted alike.
  void Open(Cell cell) {
    const int content = _level->Open(cell);
    const auto game = std::ranges::find(_games, content, &TreasureHuntMinigamesProgress::id);
    if (game != _games.end()) ++game->count;
  }

  // Needs a level, so it must not be called after GoOn has reset the last one.
  void Log() const { framework::Log::Trace("{0}", WriteHuntLevel(*_level, _games)); }

  JsonObject DescribeLevel() const {
    if (!_level) return nullptr;
    JsonArray tasks, bonus;
    // The qualifier is needed, because the member Describe hides the free function of that name.
    for (const auto& task : _level->tasks) tasks.Add(debug::Describe(task));
    for (const auto& each : _level->bonus)
      bonus.Add(JsonObject{{"pos", Pair(each.pos)}, {"value", each.value}});
    // A copy, so that the fast fortune is added to the reply and not to the level itself.
    TreasureHuntLevelReward reward = _level->levelReward;
    if (_fortune.figure && _fortune.Left() > 0) reward.fastFortune = _fortune.coins;
    JsonObject described{
        {"map", _level->map},      {"tasks", tasks},         {"levelFinished", _level->levelFinished},
        {"levelReward", reward},   {"levelNumber", _number}, {"bonus", bonus},
        {"misses", _level->misses}};
    if (!_level->randomCells.empty()) described.SetArray("randomCells", Pairs(_level->randomCells));
    return described;
  }

  JsonObject Describe() const {
    constexpr int lantern = OfflineInventory::lantern, spade = OfflineInventory::spade;
    // Null until the fast fortune has begun.
    const framework::Json start = _fortune.figure ? Pair(*_fortune.figure) : framework::Json();
    return {{"endIn", _endIn.WholeLeft()},
            {"level", DescribeLevel()},
            {"minigames", _games},
            {"name", "TreasureHunt"},
            {"bankBannerCoins", 100'500},
            {"mainCurrencyId", spade},
            {"extraCurrencyId", lantern},
            {"fastFortune",
             JsonObject{
                 {"endIn", _fortune.Left()}, {"coins", _fortune.coins}, {"start", start}, {"duration", 60}}},
            {"chest", JsonObject{{"price", JsonObject{{"currency", lantern}, {"value", priceOfChest}}},
                                 {"stepsCount", cellsOfChest}}},
            {"exp",
             JsonObject{{"has", 100}, {"need", 500}, {"item", OfflineInventory::Current().AmountOf(spade)}}}};
  }

  // From 1 to lastLevel; it stays at lastLevel when there is no level any more.
  int _number = 0;
  std::optional<TreasureHuntEventLevel> _level;  // none after the last one
  std::vector<TreasureHuntMinigamesProgress> _games;
  FastFortune _fortune;
  // Runs through all levels; Begin doesn't restart it.
  Countdown _endIn = 12'345;
  bool _isNews = true;
};
const PerWorld<Hunt> hunt;

// --- Offers, by turns

struct Offers {
  // Index of the current offer, 0 or 1, and of its length in seconds.
  size_t now = 0;
  Countdown endIn = seconds[0];
  bool isNews = true;

  static constexpr double seconds[] = {120, 180};
};
const PerWorld<Offers> offers;

JsonObject CardOf(const char* product, int64_t coins, int percentage, int spades) {
  return {{"productId", product},
          {"price", 1.99},
          {"coins", coins},
          {"oldCoins", 20'000'000},
          {"plusPercentage", percentage},
          {"gems", 40},
          {"plantBoxType", 2},
          {"plantBoxNumber", 3},
          {"show_window", true},
          {"inventories", JsonArray{JsonObject{{"currency", OfflineInventory::spade}, {"value", spades}}}}};
}

JsonObject FindOffer(const JsonObject&) {
  Offers& state = *offers;
  // Turns are taken only when the client asks, and one at a time: asked first after 500 seconds,
  // it gives the second offer with its full 180 seconds.
  if (state.endIn.Left() < 0) {
    state.now = 1 - state.now;
    state.endIn = Offers::seconds[state.now];
  }
  const JsonArray one{CardOf("hunt_1", 25'500'000, 25, 4)},
      two{CardOf("hunt_2", 75'000'000, 25, 5), CardOf("hunt_3", 125'000'000, 15, 6)};
  const JsonObject promo{{"id", int(state.now) + 1},
                         {"graphics", "TreasureHuntPromo_1"},
                         {"endIn", state.endIn.WholeLeft()},
                         {"purchases", state.now == 0 ? one : two}};
  return {{"promo", promo}, {"showWindow", std::exchange(state.isNews, false)}};
}

JsonObject Configure(const JsonObject&) { return hunt->Reply(); }
JsonObject MakeStep(const JsonObject& arguments) {
  // A missing coordinate becomes -1, off the board, rather than 0, which would be a real column or
  // row.
  hunt->Dig({arguments.GetInt("col", -1), arguments.GetInt("row", -1)});
  return hunt->Reply();
}
JsonObject OpenChest(const JsonObject&) {
  hunt->OpenChest();
  return hunt->Reply();
}
JsonObject ClaimReward(const JsonObject&) {
  hunt->GoOn();
  return hunt->Reply();
}

const OfflineFeature feature("hunt", {{"eventTreasureHunt.config", Configure},
                                      {"eventTreasureHunt.makeStep", MakeStep, 0.1},
                                      {"eventTreasureHunt.claimReward", ClaimReward},
                                      {"eventTreasureHunt.chest", OpenChest},
                                      {"eventTreasureHunt.promotions", FindOffer}});

}  // namespace

// Outside the unnamed namespace, so that the mini games can reach the hunt's icons without knowing
// Hunt.
void SpendIconsOf(int game) { hunt->SpendIconsOf(game); }

}  // namespace debug
