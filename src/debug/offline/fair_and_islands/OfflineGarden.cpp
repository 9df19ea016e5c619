/*
 * Plays the garden event, where plants are placed in cells and three of one level are merged into
 * one of the next. All handlers work on the Garden of the current world: they check their
 * arguments, change field, stock or boxes, report a finished step of the tutorial, and describe
 * the whole garden in their answer. Two commands are different, as they list plants and boxes from
 * fixed rules. The start is laid out so that the tutorial can be played through: two plants of
 * level 1, and a third from its box.
 */
#include <algorithm>
#include <array>
#include <stdexcept>

#include "debug/OfflineServer.h"
#include "engine/World.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// The glasshouse as its tutorial needs it: its store is never empty.
constexpr int cells = 9, levels = 10, plantsToMerge = 3;
enum BoxType { freeBox = 1, tutorialBox = 5 };
// The steps run from 1 to 5 in the order in which they must be done. After readOn the number is 6,
// which stands for a finished tutorial.
enum Step { collect = 1, plantFromStock, openTutorialBox, merge, readOn };

struct Garden {
  int step = collect;
  bool hasFreeBox = false;
  // Index 0 has to stay empty: no plant is put there, and UpgradePlant counts over the whole
  // array. At the start cell 7 holds a plant of level 1, and the stock has one more.
  std::array<int, cells + 1> field{0, 0, 0, 0, 0, 0, 0, 1};  // by cells, which count from 1; 0 is the stock
  std::array<int, levels + 1> stock{0, 1};                   // by levels, from 1

  void Finish(Step done) {
    // Handlers may report their step at any time, but it counts only when it is due: a merge
    // during step 2 leaves the step at 2.
    if (step == done) ++step;
  }
};
const engine::PerWorld<Garden> garden;

JsonObject Describe() {
  const Garden& now = *garden;
  JsonArray fields, stock, boxes, unknown;
  for (int cell = 1; cell <= cells; ++cell)
    fields.Add(JsonObject{{"f", cell}, {"lvl", now.field[size_t(cell)]}});
  for (int level = 1; level <= levels; ++level) {
    stock.Add(JsonObject{{"lvl", level}, {"cnt", now.stock[size_t(level)]}});
    // Levels above 2 are told as not yet opened, whatever the field and the stock hold.
    if (level > 2) unknown.Add(level);
  }
  // The tutorial's box is offered from the start until its step is done, so it needs no field of
  // its own.
  if (now.step <= openTutorialBox) boxes.Add(JsonObject{{"type", int(tutorialBox)}, {"cnt", 1}});
  if (now.hasFreeBox) boxes.Add(JsonObject{{"type", int(freeBox)}, {"cnt", 1}});
  return {{"currentMoney", 5000}, {"limitMoney", 20'000},     {"endInEvent", 1234},
          {"endInFreeBox", 12},   {"fields", fields},         {"stock", stock},
          {"boxes", boxes},       {"notOpenPlants", unknown}, {"showTutor", now.step <= readOn},
          {"stepTutor", now.step}};
}

JsonObject Reply() { return {{"config", Describe()}, {"showWindow", true}}; }
// The description is made here, after the caller has changed the garden, so it contains that
// change.
JsonObject ReplyWith(JsonObject more) {
  more.SetObject("config", Describe());
  return more;
}

int PlaceIn(const JsonObject& arguments, const char* name) {
  // A missing argument becomes -1 and throws like any other wrong cell. 0 passes, as it names the
  // stock.
  const int place = arguments.GetInt(name, -1);
  if (place < 0 || place > cells) throw std::out_of_range("There is no such cell");
  return place;
}
int LevelIn(const JsonObject& arguments) {
  const int level = arguments.GetInt("level", -1);
  if (level < 1 || level > levels) throw std::out_of_range("There is no such plant");
  return level;
}

// Between two cells plants change places; else one comes out of the stock, or goes there.
JsonObject MovePlant(const JsonObject& arguments) {
  Garden& now = *garden;
  const auto level = size_t(LevelIn(arguments));
  const auto from = size_t(PlaceIn(arguments, "fromField")), to = size_t(PlaceIn(arguments, "toField"));
  if (from > 0 && to > 0) {
    // An empty cell holds 0, so the same swap also moves a plant to a free cell. The level plays
    // no part here.
    std::swap(now.field[from], now.field[to]);
  } else if (to > 0) {
    if (now.stock[level] < 1) throw std::runtime_error("There is no such plant");
    --now.stock[level];
    // The plant that was in the cell returns to the stock: putting level 3 on a cell with level 2
    // takes one from the threes and adds one to the twos.
    if (const int before = std::exchange(now.field[to], int(level)); before > 0) ++now.stock[size_t(before)];
    now.Finish(plantFromStock);
  } else if (from > 0) {
    now.field[from] = 0;
    ++now.stock[level];
  }
  return Reply();
}

// Takes the others out of cells first, then out of the stock. One from there is told as cell 0.
JsonObject UpgradePlant(const JsonObject& arguments) {
  Garden& now = *garden;
  const auto level = size_t(LevelIn(arguments)), place = size_t(PlaceIn(arguments, "fromField"));
  const auto inField = std::ranges::count(now.field, int(level));
  // The highest level is refused because its successor would lie beyond the end of the stock. Both
  // checks come before the first change, so a refused merge leaves the garden as it was.
  if (int(level) == levels || inField + now.stock[level] < plantsToMerge)
    throw std::runtime_error("These plants can't be merged");
  int missing = plantsToMerge;
  std::vector<int> taken;
  // The named cell counts as one of the three, and is emptied first so that the loop below can't
  // take it a second time.
  if (place > 0) {
    now.field[place] = 0;
    --missing;
  }
  for (size_t cell = 1; cell <= cells && missing > 0; ++cell) {
    if (now.field[cell] != int(level)) continue;
    now.field[cell] = 0;
    taken.push_back(int(cell));
    --missing;
  }
  // What the cells didn't provide comes from the stock. Merging level 1 in cell 7, with another in
  // cell 3 and one in stock, goes from 3 missing to 2, 1 and 0; the deleted fields are 3 and 0,
  // and cell 7 gets level 2.
  now.stock[level] -= missing;
  taken.insert(taken.end(), size_t(missing), 0);
  if (place > 0)
    now.field[place] = int(level) + 1;
  else
    ++now.stock[level + 1];
  now.Finish(merge);
  return ReplyWith({{"changed", JsonObject{{"upgradeField", place}, {"deleteFields", taken}}}});
}

JsonObject GetCoins(const JsonObject&) {
  garden->Finish(collect);
  return ReplyWith({{"coins", 5000}});
}

JsonObject OpenBox(const JsonObject& arguments) {
  const bool isTutorial = arguments.GetInt("type") == tutorialBox;
  // The tutorial's box gives level 1, the third plant that the merge in the next step needs. Other
  // boxes give any level, but not 0, which is no plant.
  const int plant = isTutorial ? 1 : engine::World::Current().random.Range(1, levels + 1);
  garden->Finish(openTutorialBox);
  garden->hasFreeBox = false;
  ++garden->stock[size_t(plant)];
  return ReplyWith({{"plant", plant}});
}

JsonObject TrackTutorial(const JsonObject&) {
  // Ends the last step, after which the answer no longer asks for the tutorial.
  garden->Finish(readOn);
  return Reply();
}
JsonObject AddBox(const JsonObject&) {
  garden->hasFreeBox = true;
  return Reply();
}
JsonObject AddPlant(const JsonObject& arguments) {
  // The level is checked before it is used as an index; a wrong one throws and adds nothing.
  ++garden->stock[size_t(LevelIn(arguments))];
  return Reply();
}

JsonObject ListPlants(const JsonObject&) {
  JsonArray plants;
  for (int level = 1; level <= levels; ++level)
    plants.Add(JsonObject{{"level", level}, {"increaseCoins", 500 * level}, {"increaseCan", 30'000 * level}});
  return {{"plants", plants}};
}
JsonObject ListBoxes(const JsonObject&) {
  JsonArray boxes;
  // Pairs a box type with the lowest of its three levels: type 4 holds 7, 8 and 9, still within
  // the ten that exist. The three values of pr add up to 100.
  for (const auto& [type, first] : {std::pair(1, 1), std::pair(2, 1), std::pair(3, 4), std::pair(4, 7)})
    boxes.Add(JsonObject{{"type", type},
                         {"content", JsonArray{JsonObject{{"lvl", first}, {"pr", 60}},
                                               JsonObject{{"lvl", first + 1}, {"pr", 30}},
                                               JsonObject{{"lvl", first + 2}, {"pr", 10}}}}});
  return {{"boxes", boxes}};
}

const OfflineFeature feature("garden", {{"eventPlant.config", [](const JsonObject&) { return Reply(); }},
                                        {"eventPlant.movePlant", MovePlant},
                                        {"eventPlant.upgradePlant", UpgradePlant},
                                        {"eventPlant.getCoins", GetCoins},
                                        {"eventPlant.openBox", OpenBox},
                                        {"eventPlant.trackTutor", TrackTutorial},
                                        {"eventPlant.plants", ListPlants},
                                        {"eventPlant.boxes", ListBoxes},
                                        {"eventPlant.debugAddBox", AddBox},
                                        {"eventPlant.debugAddPlant", AddPlant}});

}  // namespace

}  // namespace debug
