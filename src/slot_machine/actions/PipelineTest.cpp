/*
 * Runs a test machine frame by frame against scripted replies and compares its log with the
 * expected order of events. Witness plug-ins append an action from their hooks, which writes
 * plug-in, hook and frame into the log, among the machine's own entries such as win7 or idle. A
 * test adds its witnesses and then the machine, starts a spin, answers through the connection and
 * reads the log with Frames.
 */
#include <fmt/core.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "SpinActionsParserAggregator.h"
#include "engine/TestWorld.h"
#include "slot_machine/machine/TestMachine.h"

namespace slot_machine {
namespace {

using app::IExtraSpinActionsContext;
using app::SpinInfo;
using framework::JsonObject;

// Notes in which frame it was asked, and in which its action played.
class Witness : public app::ExtraSpinActionsParserAbstract, public app::IExtraActionChoose {
 public:
  using Context = IExtraSpinActionsContext;
  engine::Ref<TestMachine> machine;
  bool fails = false;
  DESCRIBE(Witness, (ExtraSpinActionsParserAbstract), machine, fails)

  bool TryParse(const SpinInfo&, Context& context) override { return Note("parse", context); }
  bool OnSpinStart(const SpinInfo&, Context& context) override { return Note("spinStart", context); }
  bool OnBeforePlayLinesAnimation(const SpinInfo&, Context& context) override {
    return Note("lines", context);
  }
  bool OnStartRespin(const SpinInfo&, Context& context) override { return Note("startRespin", context); }
  bool OnEndRespin(const SpinInfo&, Context& context) override { return Note("endRespin", context); }
  bool OnSpinEnd(const SpinInfo&, Context& context) override { return Note("spinEnd", context); }
  bool OnEndAllRespins(const SpinInfo&, Context& context) override { return Note("endAllRespins", context); }
  bool OnFreeSpinsStart(const SpinInfo&, Context& context) override {
    return Note("freeSpinsStart", context);
  }
  void Choose(const SpinInfo&, Context& context, std::shared_ptr<const app::SlotState>) override {
    Note("choose", context);
  }

 private:
  // The frame is read when the action plays, not when the hook is asked. True says that something
  // was appended; a failing witness throws before that, so it leaves no entry.
  bool Note(const std::string& hook, Context& context) {
    if (fails) throw std::runtime_error("plug-in broken");
    context.AppendAction(std::make_shared<app::AnonymousAction>([this, hook] {
      machine->log += Owner().name + "." + hook + "@" + std::to_string(GetWorld().Now().frame) + " ";
    }));
    return true;
  }
};

struct PipelineTest : testing::Test {
  engine::TestWorld world;
  TestMachine* machine = nullptr;

  Witness& AddWitness(const std::string& name, bool fails = false) {
    return world.Root().AddChild(name).Add<Witness>([&](Witness& witness) { witness.fails = fails; });
  }
  // The lists refer to the witnesses, so these must be added first; the ones found in the world
  // then get the machine that they log to.
  void AddMachine(const Plugins& spinStage, const Plugins& finalizationStage) {
    machine = &world.Root().AddChild("machine").Add<TestMachine>([&](TestMachine& added) {
      added.spinStageActions = spinStage;
      added.finalizationStageActions = finalizationStage;
    });
    for (const auto& witness : world.Root().FindAll<Witness>()) witness->machine = machine;
  }
  // What the log says after the frames.
  std::string Frames(int count) {
    for (int i = 0; i < count; ++i) world.Step(0.1);
    // Taking the log empties it, so the next call shows only what its own frames add.
    return std::exchange(machine->log, "");
  }
};

constexpr std::string_view user = R"("user": {"lastActivityAt": "2026-05-01T12:00:00.0000000Z", "xExp": []})";
// Each reward becomes one spin of the same reply: {10, 0, 25} is a spin with two respins chained
// to it. The text in more is pasted in after the spins and must bring its own leading comma.
std::string Reply(std::vector<int> rewards, std::string_view more = "") {
  std::string spins;
  for (const int reward : rewards)
    spins +=
        (spins.empty() ? "" : ",") + fmt::format(R"({{"offsets":[0],"map":[[1]],"reward":{0}}})", reward);
  return "{" + std::string(user) + ", \"spins\": [" + spins + "]" + std::string(more) + "}";
}

// In which frame each step has its turn: a step takes one, and so does each plug-in's part of a stage.
TEST_F(PipelineTest, StepsOfASpinHaveTheirTurnInOrder) {
  // The plug-in a is in the spin stage and parses before the win; z is in the finalization stage
  // and parses after it. Other hooks ask both, a first.
  AddMachine({&AddWitness("a")}, {&AddWitness("z")});
  machine->SetCurrentBetForLine(5);
  machine->SetUserChangeBet(true);
  machine->Spin(false);
  EXPECT_EQ(Frames(5), "a.spinStart@2 z.spinStart@3 ") << "while the reels turn";
  EXPECT_EQ(
      machine->connection.calls.at(0).args,
      JsonObject(
          R"({"slot":"Starter","bet":5,"choose_bet":true,"auto_spin":false,"token":"token","extra":{}})"));
  // The flag is spent with the request: choose_bet went out as true, and the machine has cleared
  // it since.
  EXPECT_FALSE(machine->UserChangeBet());
  EXPECT_TRUE(machine->MachineLock().IsLocked());

  machine->connection.Answer(Reply({7}));
  EXPECT_EQ(
      Frames(20),
      "a.parse@7 a.lines@8 z.lines@9 win7 beforeFinalization z.parse@12 a.spinEnd@13 z.spinEnd@14 idle ");
  EXPECT_TRUE(machine->IsReady());
}

TEST_F(PipelineTest, RespinsFollowEachOther) {
  AddMachine({&AddWitness("a")}, {});
  machine->Spin(false);
  world.Step(0.1);
  machine->connection.Answer(Reply({10, 0, 25}));
  // The cycle repeats every eight frames, so spinStart falls on 2, 10 and 18. After the last
  // respin, spinEnd and endAllRespins take the place of startRespin.
  EXPECT_EQ(Frames(30),
            "a.spinStart@2 a.parse@3 a.lines@4 win10 a.startRespin@6 a.endRespin@8 "
            "a.spinStart@10 a.parse@11 a.lines@12 win0 a.startRespin@14 a.endRespin@16 "
            "a.spinStart@18 a.parse@19 a.lines@20 win25 a.spinEnd@22 a.endAllRespins@23 idle ");
  EXPECT_EQ(machine->connection.calls.size(), 1) << "respins ask for nothing";
  EXPECT_EQ(machine->LastSpinParameters()->FullSpinReward(), 35);
}

TEST_F(PipelineTest, ChoiceIsOfferedBeforeTheSpinEnds) {
  AddMachine({&AddWitness("a")}, {});
  machine->Spin(false);
  world.Step(0.1);
  machine->connection.Answer(Reply({0}, R"(, "choices": {"bonusGame": {}}, "freeSpinsLeft": 3)"));
  EXPECT_EQ(Frames(12),
            "a.spinStart@2 a.parse@3 a.lines@4 win0 a.choose@6 a.spinEnd@7 a.freeSpinsStart@8 idle ");
}

TEST_F(PipelineTest, NoFailureLeavesTheMachineStuck) {
  AddMachine({&AddWitness("a"), &AddWitness("broken", true), &AddWitness("c")}, {});
  // No JSON, no spins, and a spin without a map. The witnesses may log before the failure, so only
  // the end of the log is compared.
  for (const auto* reply : {"no connection", "{}", R"({"spins": [{"offsets": [1]}]})"}) {
    machine->Spin(false);
    world.Step(0.1);
    machine->connection.Answer(reply);
    EXPECT_THAT(Frames(5), testing::EndsWith("idle ")) << reply;
    EXPECT_TRUE(machine->IsReady()) << reply;
  }
  EXPECT_THAT(world.TakeErrors(), testing::HasSubstr("Empty spins"));

  machine->Spin(false);
  world.Step(0.1);
  machine->connection.Answer(Reply({1}));
  // Three rounds of six steps have moved the count on by 18, hence spinStart at 20 and not at 2.
  // The broken plug-in takes up no frame, so c follows a directly.
  EXPECT_EQ(Frames(12),
            "a.spinStart@20 c.spinStart@21 a.parse@22 c.parse@23 a.lines@24 c.lines@25 win1 "
            "a.spinEnd@27 c.spinEnd@28 idle ");
  world.TakeErrors();
}

class Unsure : public app::IAction {
 public:
  void Play() override {}
  bool InProgress() override { throw std::runtime_error("unsure"); }
};

TEST_F(PipelineTest, ActionThatCantTellIsDropped) {
  AddMachine({}, {});
  machine->Enqueue(std::make_shared<Unsure>());
  EXPECT_EQ(Frames(3), "idle ");
  // A single line, so the action isn't asked again once it has thrown.
  EXPECT_EQ(world.TakeErrors(), "unsure\n");
}

TEST_F(PipelineTest, StopDropsSpinsThatWait) {
  AddMachine({}, {});
  for (int i = 0; i < 3; ++i) machine->Spin(false);
  world.Step(0.1);
  // The first spin has sent its request by now and the other two still wait. Its answer is played
  // all the same, while they never reach the server.
  machine->Stop();
  machine->connection.Answer(Reply({1}));
  EXPECT_EQ(Frames(9), "win1 idle ");
  EXPECT_EQ(machine->connection.calls.size(), 1);
}

}  // namespace
}  // namespace slot_machine
