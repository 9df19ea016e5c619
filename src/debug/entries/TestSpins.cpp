/*
 * Plays spins whose results are made up here instead of coming from the server. MakeTestSpin hands
 * the machine parameters that carry a SlotGameTestCommand; the machine asks it for the spin, and
 * SlotMakeSpin answers with the JSON of FillData, fitted to the machine's reels and lines. A
 * subclass changes the outcome by overriding FillData, as the free spins command does. Other calls
 * to the server end in an exception.
 */
#include "TestSpins.h"

#include <algorithm>

#include "app/player/User.h"
#include "framework/values/Errors.h"
#include "slot_machine/actions/SlotMachineSpinParameters.h"

namespace debug {

using namespace engine;
using namespace framework;
using slot_machine::SlotMachineDriver;

namespace {

// Nothing goes out: picks that the made-up spin leads to fail.
class NoConnection : public app::IServerConnection {
 public:
  void SetupSessionIdentifier(std::string_view) override {}
  void SetupUserIdentifier(std::string_view) override {}
  void ResetSessionIdentifier() override {}
  bool IsSessionInitialized() const override { return false; }
  void Call(std::string_view, const Json&, OnRequest, OnError) override { Refuse(); }
  void CallWithSession(app::CommandName, const Json&, OnRequest, OnError) override { Refuse(); }
  bool IsChanging() const override { return false; }
  app::ServerConnectionCache& Cache() override { return _cache; }
  void SuspendCommandsWithSession() override {}
  void ResumeCommandsWithSession() override {}

 private:
  // Throws instead of using the error callback, so the failure surfaces where the call was made.
  [[noreturn]] static void Refuse() { throw NotSupportedError("A test spin has no server"); }

  app::ServerConnectionCache _cache;
};

// One connection serves all test commands. It is static because they are built on a reference to
// it.
NoConnection& Nobody() {
  static NoConnection nobody;
  return nobody;
}

// The spin keeps who answers it.
class TestSpinParameters : public slot_machine::SlotMachineSpinParameters {
 public:
  TestSpinParameters(SlotMachineDriver& machine, const std::shared_ptr<SlotGameTestCommand>& answer)
      : SlotMachineSpinParameters(&machine, answer.get(), false), _answer(answer) {}

 private:
  // The base class gets a raw pointer, so this one has to keep the command alive as long as the
  // parameters.
  std::shared_ptr<SlotGameTestCommand> _answer;
};

}  // namespace

void MakeTestSpin(SlotMachineDriver& machine, std::shared_ptr<SlotGameTestCommand> answer) {
  machine.MakeSpin(std::make_shared<TestSpinParameters>(machine, answer));
}

SlotGameTestCommand::SlotGameTestCommand(Ref<SlotMachineDriver> machine)
    : SlotGameCommandsBackendInterface(Nobody()), _machine(std::move(machine)) {}

// The player stays who they are, but for their coins; the next real spin tells the true ones.
void SlotGameTestCommand::SlotMakeSpin(const Spin&, OnSpin onSuccess, OnError) {
  const auto response = std::make_shared<app::SlotSpinResponse>(FillData());
  // Replaces the user parsed from the JSON with a copy of the current one, so that changing the
  // coins doesn't touch the real profile.
  response->user = std::make_shared<app::SlotUserProfile>(*app::User::UserData());
  response->user->money = 1'097'316;
  Fire(onSuccess, std::shared_ptr<const app::SlotSpinResponse>(response));
}

JsonObject SlotGameTestCommand::FillData() {
  return {
      {"isFreeSpinResult", false},
      {"freeSpinsLeft", 0},
      {"spins", JsonArray{FillMap()}},
      {"user", JsonObject{{"lastActivityAt", "2016-11-02T14:35:35.0000000+00:00"}, {"xExp", JsonArray()}}}};
}

JsonObject SlotGameTestCommand::FillMap() {
  // One row of this table is one reel, from top to bottom. Larger machines wrap around: reel 6
  // uses entry 6 % 5 = 1, and a fourth icon repeats the first.
  constexpr int icons[][3] = {{7, 3, 100}, {9, 3, 6}, {2, 7, 0}, {4, 200, 2}, {7, 8, 100}};
  constexpr int offsets[] = {18, 193, 157, 160, 113};
  JsonArray map, places;
  const auto& reels = _machine->Configuration()->reels;
  // Free spins may turn fewer reels.
  const int count = std::min(reels->Count(), int(_machine->CurrentReels()->reels.size()));
  for (int number = 0; number < count; ++number) {
    const auto reel = reels->GetReel(number);
    const std::vector<int> strip = reel->GetItems(0, reel->Count());
    const auto column = size_t(number) % std::size(icons);
    JsonArray window;
    for (int row = 0; row < _machine->CurrentReels()->GetReel(number).WindowSize(); ++row) {
      const int icon = icons[column][size_t(row) % std::size(icons[column])];
      // An icon that isn't on this reel's strip is replaced by the strip's first, so the window
      // shows only icons the reel really has. The strip must not be empty.
      window.Add(std::ranges::count(strip, icon) > 0 ? icon : strip.front());
    }
    map.Add(window);
    // Added once per reel, so that offsets and map have the same length.
    places.Add(offsets[column]);
  }
  return {{"map", map},        {"intrigueOffset", 1000}, {"intrigueReels", JsonArray()},
          {"offsets", places}, {"extra", FillExtra()},   {"sequences", FillSequences()},
          {"reward", 27}};
}

// Makes four wins on lines the machine has. Its lines must not be empty, since their number is the
// divisor below.
JsonArray SlotGameTestCommand::FillSequences() {
  const app::SlotPayLines& ways = _machine->GetPayLinesConfiguration(false);
  const auto& lines = _machine->CurrentReels()->payLines->lines;
  JsonArray sequences;
  // The rewards 5 + 12 + 5 + 5 add up to the 27 that FillMap gives as the whole reward; change
  // them together.
  for (const auto& [line, reward] : {std::pair(3, 5), {14, 12}, {15, 5}, {17, 5}}) {
    // Wraps around on machines with fewer lines: with 10 lines, 14 becomes 4, 15 becomes 5 and 17
    // becomes 7. With very few, the same line can win twice.
    const int id = lines.at(size_t(line) % lines.size())->lineId;
    JsonArray rows;
    // The id, not the position, is the index into the configured ways; at throws if there is no
    // such way.
    for (const int row : ways.at(size_t(id))) rows.Add(row);
    sequences.Add(
        JsonObject{{"ltr", true}, {"lineId", id}, {"line", rows}, {"matches", 3}, {"reward", reward}});
  }
  return sequences;
}

JsonObject SlotGameTestCommand::FillExtra() {
  return {{"transformation.cloneTo",
           JsonArray{JsonObject{{"source", JsonArray{2, 2}}, {"target", JsonArray{1, 1}}}}}};
}

namespace {

class SlotMakeTestFreeSpinsCommand : public SlotGameTestCommand {
 public:
  using SlotGameTestCommand::SlotGameTestCommand;

 protected:
  // Takes the ordinary answer and overwrites its zero, so the spin itself stays a normal one that
  // leaves ten free spins.
  JsonObject FillData() override {
    JsonObject data = SlotGameTestCommand::FillData();
    data.Set("freeSpinsLeft", 10);
    return data;
  }
};

class SpinTest : public TestMenuItemWithSlotMachine {
 public:
  SpinTest() : TestMenuItemWithSlotMachine("TestSpins", {}, "1") {}
  DebugMenuItems GetChilds() override {
    return {Action("MakeTestSpin", SpinWith<SlotGameTestCommand>(), {}, "Q"),
            Action("MakeTestFreeSpins", SpinWith<SlotMakeTestFreeSpinsCommand>())};
  }

 private:
  template <class Answer>
  static std::function<void()> SpinWith() {
    // The machine is the one found when the menu was built, so it is checked on the press. Each
    // press makes a new command, which its spin then owns.
    return [machine = SlotMachine()] {
      if (machine) MakeTestSpin(*machine, std::make_shared<Answer>(machine));
    };
  }
};
const TestersEntry<SpinTest> entry(IsSlot);

}  // namespace

}  // namespace debug
