/*
 * Lets testers start a bonus game with a known course in the slot that is in the scene. For three
 * themes, Spin makes a test spin that carries the made-up game in its extra data, under the key of
 * the theme. The menu for Indians has no spin: it parses its data with the scene's bonus game and
 * puts the result into the machine's queue. Each menu is registered with IsSlotOf, which ties it
 * to one slot name.
 */
#include "TestSpins.h"
#include "app/player/UserServices.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "slot_machine/bonus/BonusGame.h"

namespace debug {

using namespace engine;
using namespace framework;
namespace Log = framework::Log;
using slot_machine::SlotMachineDriver;

namespace {

// A spin that leads into a bonus game, as its theme reads it.
class SlotBonusTest : public SlotGameTestCommand {
 public:
  SlotBonusTest(const Ref<SlotMachineDriver>& machine, JsonObject extra)
      : SlotGameTestCommand(machine), _extra(std::move(extra)) {}

 protected:
  // The data are complete when the command is made, so they are handed on unchanged.
  JsonObject FillExtra() override { return _extra; }

 private:
  JsonObject _extra;
};

// A template, so that each slot has a plain function to give to its entry. Its argument can't be a
// string literal, which is why the names are constexpr arrays at namespace level. Without a
// machine in the scene the answer is false.
template <const char* slot>
bool IsSlotOf(const SceneObject& scene) {
  const auto machine = SlotMachineDriver::FindSlotMachineInScene(scene);
  return machine && machine->slotName == slot;
}

class BonusTestsMenu : public TestMenuItemWithSlotMachine {
 protected:
  // All these menus share the caption and the key "1". They don't meet, as a machine has one slot
  // name and each entry asks for a different one.
  explicit BonusTestsMenu(engine::Color color = {}) : TestMenuItemWithSlotMachine("TestBonus", color, "1") {}

  static DebugMenuItemHold Spin(std::string caption, JsonObject extra, engine::Color color = {},
                                std::string hotKey = "Q") {
    // The machine is looked up when the item is built and tested when it is pressed. Each press
    // makes a new command from the kept data.
    const auto play = [machine = SlotMachine(), extra = std::move(extra)] {
      if (machine) MakeTestSpin(*machine, std::make_shared<SlotBonusTest>(machine, extra));
    };
    return Action(std::move(caption), play, color, std::move(hotKey));
  }
};

// The hero climbs a house of four floors. "couldBe" is what each floor holds.
class MusketeersBonusTestsMenu : public BonusTestsMenu {
 public:
  DebugMenuItems GetChilds() override {
    const auto stairs = Step("stairs"), soldier = Step("soldier"), chest = Step("chest");
    // The last argument is the number of floors reached, which is one more than the stairs taken.
    // In "Floor3 Money1" the money is a step without a climb: four steps, two stairs, three
    // floors.
    return {Climb("Floor4 Soldier", {stairs, stairs, stairs, soldier}, 4),
            Climb("Floor4 Chest", {stairs, stairs, stairs, chest}, 4),
            Climb("Floor3", {stairs, stairs, soldier}, 3),
            Climb("Floor3 Money1", {Step("money", 1), stairs, stairs, soldier}, 3),
            Climb("Floor1 Soldier", {soldier}, 1)};
  }

 private:
  static JsonObject Step(const std::string& type, int amount = 0) {
    return {{"type", type}, {"amount", amount}};
  }
  // Lists the lowest floors first, and floors may be 4 at most, the number of rows in the table.
  // The top row has no stairs, as nothing lies above it. The number is called "value" here but
  // "amount" in a step.
  static JsonArray FillCouldBe(int floors) {
    const auto could = [](const std::string& type, int value = 0) {
      return JsonObject{{"type", type}, {"value", value}};
    };
    const auto stairs = could("stairs"), soldier = could("soldier");
    const JsonArray all[] = {{could("money", 1), could("money", 1), could("money", 1), stairs, soldier},
                             {could("money", 2), could("money", 2), stairs, soldier},
                             {could("money", 3), stairs, soldier},
                             {could("chest"), soldier}};
    JsonArray first;
    for (int floor = 0; floor < floors; ++floor) first.Add(all[floor]);
    return first;
  }
  static DebugMenuItemHold Climb(const std::string& caption, const JsonArray& steps, int floors) {
    const JsonObject game{{"steps", steps}, {"couldBe", FillCouldBe(floors)}, {"reward", 0}};
    return Spin(caption, {{"musketeers.bonusGame", game}});
  }
};
constexpr char musketeers[] = "Musketeers";
const TestersEntry<MusketeersBonusTestsMenu> musketeersEntry(IsSlotOf<musketeers>);

class PiratesBonusTestMenu : public BonusTestsMenu {
 public:
  PiratesBonusTestMenu() : BonusTestsMenu(cyan) {}
  DebugMenuItems GetChilds() override {
    // The five cells repeat along the way: point 7 takes 7 % 5 = 2 and so {3, true}, and the last
    // one, point 16, takes cell 1.
    constexpr int points = 17;  // on the way over the map
    constexpr std::pair<int, bool> cells[] = {{0, false}, {0, false}, {3, true}, {0, false}, {5, true}};
    JsonArray map;
    for (int i = 0; i < points; ++i) {
      const auto& [money, attempt] = cells[size_t(i) % std::size(cells)];
      map.Add(JsonObject{{"money", money}, {"attempt", attempt}});
    }
    const JsonObject game{
        {"steps", JsonArray{4, 3, 5}}, {"reward", 130'000}, {"couldbe", JsonArray()}, {"map", map}};
    return {Spin("start bonusGame 0", {{"pirates.bonusGame", game}}, cyan, "")};
  }
};
constexpr char pirates[] = "Pirates";
const TestersEntry<PiratesBonusTestMenu> piratesEntry(IsSlotOf<pirates>);

class VampireBonusTestsMenu : public BonusTestsMenu {
 public:
  DebugMenuItems GetChilds() override {
    // The steps are the five values of "couldBe" in the same order, so each of them comes up once.
    const JsonObject game{{"steps", JsonArray{2, 4, 6, 8, 10}},
                          {"couldBe", JsonArray{2, 4, 6, 8, 10}},
                          {"reward", 125'000'000}};
    return {Spin("Test All 5 steps", {{"werewolfAndVampire.bonusGame", game}})};
  }
};
constexpr char vampire[] = "Vampire";
const TestersEntry<VampireBonusTestsMenu> vampireEntry(IsSlotOf<vampire>);

// Begins its game at once, without a spin.
class IndiansBonusGameTest : public BonusTestsMenu {
 public:
  DebugMenuItems GetChilds() override {
    // The action uses this menu, so it is wrapped to run only while the menu still exists.
    return {Action("Start bonus game", IfAlive(this, [this] { Run(Play()); }))};
  }

 private:
  Task<> Play() {
    const auto machine = SlotMachine();
    const auto game = Owner().Scene()->Find<slot_machine::BonusGame>(SceneObject::Among::All);
    if (!machine || !game) co_return Log::Error("Fail to start test");
    // The machine has to be active and configured before the switch to true and before its last
    // spin's parameters are read below, so the coroutine switches to false and waits for both.
    machine->stateSwitcher->Switch(false);
    co_await Until([machine] { return machine->IsActiveAndEnabled() && machine->HasConfiguration(); });
    machine->stateSwitcher->Switch(true);
    const JsonObject data{{"steps", JsonArray{true, false, false, true, false, true, true, true, false}},
                          {"couldBe", JsonArray{40, 120, 240, 400, 600, 800, 1200, 2400, 4000, 8000}},
                          {"reward", 3'750'000},
                          {"extra", JsonObject()}};
    const auto extra = std::make_shared<app::IExtraContainer>();
    extra->extra = {{"indians.bonusGame", data}};
    // Gives nothing if the data can't be read as this game; the test then ends with a log entry.
    const auto provider = game->TryParse({machine, extra, machine->LastSpinParameters()});
    if (!provider) co_return Log::Error("Fail to start test");
    // Comes after the parsing, so that a failed start leaves no win expected, and before the game
    // is queued.
    app::ServiceProvider::userServices->ExpectWin();
    machine->Enqueue(game->CreateInstance(provider, machine));
  }
};
constexpr char indians[] = "Indians";
const TestersEntry<IndiansBonusGameTest> indiansEntry(IsSlotOf<indians>);

}  // namespace

}  // namespace debug
