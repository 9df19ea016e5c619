/*
 * Checks a spin from the request to the reply, its chain of respins, and the wrapper that shows it
 * differently. The test connection keeps each call open until the test answers it, so the states
 * before and after a reply can both be looked at. Callbacks write into one log string, whose
 * comparison shows at once which of them ran, how often and in what order. The last tests feed the
 * answers of a running server through the same path.
 */
#include <gtest/gtest.h>

#include "SlotGameCommandsBackendInterface.h"
#include "SlotMachineSpinParameters.h"
#include "SlotMachineSpinParametersOverride.h"
#include "app/connection/TestConnection.h"
#include "backend/Server.h"
#include "backend/TestClient.h"
#include "engine/TestWorld.h"
#include "slot_machine/machine/TestMachine.h"

namespace slot_machine {
namespace {

using framework::JsonObject;
using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;

// The members are built in this order and depend on it: the machine needs the world, the commands
// need the connection. Each test gets a fixture of its own, so the log starts empty.
struct SpinParametersTest : testing::Test {
  engine::TestWorld world;
  TestMachine& machine = TestMachine::Make(world);
  app::TestConnection connection;
  SlotGameCommandsBackendInterface commands{connection};
  std::string log;

  SpinParametersTest() { world.Pass(0.5); }

  // Returns with the request still open; nothing has arrived until the test calls Answer.
  Parameters Ask() {
    const auto parameters = std::make_shared<SlotMachineSpinParameters>(&machine, &commands, false);
    Request(*parameters);
    return parameters;
  }
  void Request(app::ISlotMachineSpinParameters& parameters) {
    parameters.MakeRequest(
        {}, [this](const auto&) { log += "spun "; }, [this](const std::string&) { log += "failed "; });
  }
};

// Three results make a first spin and two respins. Their rewards are 10, none and 25, together 35.
constexpr auto threeSpins = R"({
    "user": {"lastActivityAt": "2026-05-01T12:00:00.0000000Z", "xExp": []}, "freeSpinsLeft": 3,
    "spins": [{"offsets":[2,3],"map":[[1],[4]],"reward":10,"intrigueReels":[1, 3]},
              {"offsets":[0,0],"map":[[1],[1]]}, {"offsets":[0,0],"map":[[1],[1]],"reward":25}]})";

TEST_F(SpinParametersTest, TellHowThePlayerSpins) {
  machine.SetCurrentBetForLine(5);
  machine.SetUserChangeBet(true);
  Ask();
  EXPECT_EQ(
      connection.calls.at(0).args,
      JsonObject(
          R"({"slot":"Starter","bet":5,"choose_bet":true,"auto_spin":false,"token":"token","extra":{}})"));
  // Sending uses the flag up, so one change of the bet is told once.
  EXPECT_FALSE(machine.UserChangeBet());
}

// A second request is refused while the first is open and also after it has succeeded; only a
// failure frees the spin. Two calls in the end show that the refused requests sent nothing.
TEST_F(SpinParametersTest, AskOnceUntilItFails) {
  const Parameters spin = Ask();
  EXPECT_THROW(Request(*spin), framework::InvalidOperationError) << "it would be paid twice";
  connection.Answer("no connection");
  Request(*spin);
  connection.Answer(threeSpins);
  EXPECT_THROW(Request(*spin), framework::InvalidOperationError);
  EXPECT_EQ(log, "failed spun ");
  EXPECT_EQ(connection.calls.size(), 2);
}

// Answers before the call returns.
struct LocalCommands : SlotGameCommandsBackendInterface {
  using SlotGameCommandsBackendInterface::SlotGameCommandsBackendInterface;
  // Calls back inside the request, so that an exception of the callback passes through MakeRequest
  // while it is still running.
  void SlotMakeSpin(const Spin&, OnSpin onSuccess, OnError) override {
    onSuccess(std::make_shared<app::SlotSpinResponse>(JsonObject(threeSpins)));
  }
};

// Code that took the callback's exception for a failed request would write "failed" to the log.
// The exception has to end up among the errors of the world instead.
TEST_F(SpinParametersTest, ErrorOfACallbackIsNoFailureOfTheSpin) {
  LocalCommands localCommands(connection);
  std::make_shared<SlotMachineSpinParameters>(&machine, &localCommands, false)
      ->MakeRequest(
          {}, [](const auto&) { throw std::runtime_error("display broken"); },
          [this](const std::string&) { log += "failed "; });
  EXPECT_EQ(log, "");
  EXPECT_EQ(world.TakeErrors(), "display broken\n");
}

TEST_F(SpinParametersTest, PlayerMayLeaveBeforeTheReply) {
  // The test's only pointer to the spin is gone after this statement, so the open request must
  // keep the spin alive for its reply.
  Request(*std::make_shared<SlotMachineSpinParameters>(&machine, &commands, false));
  machine.Owner().Destroy();
  world.Step(0.1);
  connection.Answer(threeSpins);
  EXPECT_EQ(log, "spun ");
}

TEST_F(SpinParametersTest, WhoHoldsOneOfAChainHoldsAll) {
  Parameters link = Ask();
  connection.Answer(threeSpins);
  // Drops whatever the recorded calls still hold, so that link alone has to keep the chain. It
  // also makes the choice below call number 0.
  connection.calls.clear();
  // The reply lists reels 1 and 3: up to reel 2 that is one of them, up to reel 3 two.
  EXPECT_EQ(link->GetIntrigue(2), 1);
  EXPECT_EQ(link->GetIntrigue(3), 2);
  EXPECT_EQ(link->TryGetSpinResultForReel(1)->indexOnReel, 3);

  using namespace app::SlotMachineSpinParametersExtension;
  // Respins left go 2, 1, 0. In the last round there is no next spin, so link stays on the last
  // one for the checks that follow.
  for (int number = 0; number < 3; ++number) {
    EXPECT_EQ(GetRespinNumber(*link), number);
    EXPECT_EQ(GetRespinLeft(*link), 2 - number);
    EXPECT_EQ(link->FullSpinReward(), 35);
    EXPECT_EQ(link->IsReSpin(), number > 0);
    if (auto next = link->NextReSpin()) link = next;
  }
  EXPECT_EQ(link->NextReSpin(), nullptr);

  // The choice is made on the last respin, and without callbacks.
  link->MakeChoice("bonusGame", 1, nullptr, nullptr);
  EXPECT_EQ(connection.calls.at(0).args,
            JsonObject(R"({"slot":"Starter","key":"bonusGame","value":1,"token":"token"})"));
  connection.Answer(R"({"freeSpinsEarned": 5})");
  // The 3 free spins of the spin's reply and the 5 earned by the choice, read from a respin.
  EXPECT_EQ(link->FreeSpinsLeft(), 8);
}

TEST_F(SpinParametersTest, OverrideShowsASpinInAnotherWay) {
  const Parameters spin = Ask();
  SlotMachineSpinParametersOverride shown(spin);
  EXPECT_FALSE(shown.DataAreArrived());
  connection.Answer(threeSpins);
  EXPECT_EQ(shown.Spin(), spin->Spin());
  shown.SetSpinResult(std::make_shared<app::SlotSpinResult>());
  EXPECT_NE(shown.Spin(), spin->Spin());
  // Only the result is replaced; the reward still comes from the wrapped spin.
  EXPECT_EQ(shown.Reward(), 10);

  struct Movement : engine::Object, IReelSpinAnimation {
    std::shared_ptr<app::IStoppableAction> Create(IReelWindowVisual&, int,
                                                  IReelSpinAnimationState&) override {
      return nullptr;
    }
  };
  auto ofTheScene = std::make_unique<Movement>();
  // One reel for each case: 0 owns its animation, 1 links to one, 2 gets null, 3 is frozen
  // outright and 4 is left alone.
  shown.SetReelAnimation(0, std::make_shared<Movement>());
  shown.SetReelAnimation(1, engine::Ref<IReelSpinAnimation>(ofTheScene.get()));
  shown.SetReelAnimation(2, engine::Ref<IReelSpinAnimation>());
  shown.SetFrozenReel(3);
  EXPECT_TRUE(shown.GetReelAnimation(0)) << "the spin owns it";
  EXPECT_EQ(shown.GetReelAnimation(1), ofTheScene.get());
  ofTheScene.reset();
  EXPECT_FALSE(shown.GetReelAnimation(1));
  // Reel 1 spins although its animation has gone. Reel 2 doesn't, as null froze it.
  const bool spins[] = {true, true, false, false, true};
  for (int reel = 0; reel < 5; ++reel) EXPECT_EQ(shown.NeedSpinReel(reel), spins[reel]) << reel;
}

// What the server of this house sends can be read, whatever a spin comes to.
struct SlotServerTest : SpinParametersTest {
  // Stands before the client, which needs its address and must be destroyed first. The fixed seed
  // makes runs repeatable.
  backend::Server server{{.seed = 1}};
  backend::TestClient client{server.Url()};

  SlotServerTest() { client.Enter(); }
  // Moves the server's answer into the test connection by hand. "spun" is logged by the callback
  // during Answer, so it comes before the words for what the spin brought.
  Parameters Play() {
    const Parameters spin = Ask();
    connection.Answer(client.Spin().Write());
    if (spin->NextReSpin()) log += "respin ";
    if (spin->FreeSpinsLeft() > 0 && !spin->IsFreeSpin()) log += "free ";
    if (spin->Choice()->ContainsChoices()) log += "choice ";
    if (spin->FullSpinReward() > 0) log += "win ";
    return spin;
  }
};

TEST_F(SlotServerTest, ConfigurationCanBeRead) {
  std::shared_ptr<app::SlotConfigurationResult> opened;
  commands.GetSlotConfiguration(
      "Starter", nullptr, true, [&](bool, const auto& result) { opened = result; }, nullptr);
  connection.Answer(client.Ask("slot.configuration", backend::Json::Object{{"slot", "Starter"}}).Write());
  // Stops the test here if nothing was read, since the next lines dereference it.
  ASSERT_TRUE(opened);
  EXPECT_EQ(opened->token, client.slotToken);
  EXPECT_EQ(opened->configuration->reels->Count(), opened->state->ReelCount());
}

TEST_F(SlotServerTest, SpinsCanBeRead) {
  // One outcome for each of the four spins: "spun", "spun win", "spun respin win" and "spun free"
  // in the log.
  server.Switch("next Starter lose win respin free");
  for (int i = 0; i < 4; ++i) Play();
  EXPECT_EQ(log, "spun spun win spun respin win spun free ");
}

TEST_F(SlotServerTest, ChoicesCanBeMade) {
  server.Switch("next Starter choice");
  const Parameters spin = Play();
  // All picks go through the same spin, and each must be answered before the next.
  for (int pick = 0; pick < 3; ++pick) {
    spin->MakeChoice(
        "bonusGame", pick, [this](const JsonObject&) { log += "picked "; }, nullptr);
    EXPECT_TRUE(machine.ServerLock().IsLocked()) << "the player is told of a long wait";
    EXPECT_FALSE(machine.MachineLock().IsLocked()) << "who guesses a card may spin on";
    connection.Answer(client.Pick(pick).Write());
    EXPECT_FALSE(machine.ServerLock().IsLocked());
  }
  EXPECT_EQ(log, "spun choice picked picked picked ");
}

}  // namespace
}  // namespace slot_machine
