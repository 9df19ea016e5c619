#include <gtest/gtest.h>

#include "GameStateSwitcher.h"
#include "SlotMachineMinImplementation.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "app/slot/Actions.h"
#include "engine/content/SceneFiles.h"
#include "slot_machine/actions/ExtraSpinActionUpdateConfiguration.h"
#include "slot_machine/actions/SlotMachineSpinParameters.h"
#include "slot_machine/actions/SlotUtils.h"

namespace slot_machine {
namespace {

// Notes each moment of a spin when its action plays.
class Diary : public app::ExtraSpinActionsParserAbstract, public app::IExtraActionChoose {
 public:
  using Context = app::IExtraSpinActionsContext;
  using Info = app::SpinInfo;

  std::string notes;
  bool TryParse(const Info&, Context& context) override { return Note("parse", context); }
  bool OnSpinStart(const Info&, Context& context) override { return Note("start", context); }
  bool OnBeforePlayLinesAnimation(const Info&, Context& context) override { return Note("lines", context); }
  bool OnStartRespin(const Info&, Context& context) override { return Note("startRespin", context); }
  bool OnEndRespin(const Info&, Context& context) override { return Note("endRespin", context); }
  bool OnSpinEnd(const Info&, Context& context) override { return Note("end", context); }
  bool OnEndAllRespins(const Info&, Context& context) override { return Note("endAll", context); }
  bool OnFreeSpinsStart(const Info&, Context& context) override { return Note("freeSpins", context); }
  bool OnFreeSpinsEnd(const Info&, Context& context) override { return Note("freeSpinsEnd", context); }
  void Choose(const Info&, Context& context, std::shared_ptr<const app::SlotState>) override {
    Note("choose", context);
  }
  DESCRIBE(Diary, (ExtraSpinActionsParserAbstract))

 private:
  bool Note(const char* moment, Context& context) {
    context.AppendAction(
        std::make_shared<app::AnonymousAction>([this, moment] { notes += std::string(moment) + " "; }));
    return true;
  }
};

// Gives the spins that the test has written.
class WrittenSpins : public SlotMachineMinImplementation::SlotMachineGameCommands {
 public:
  using SlotMachineGameCommands::SlotMachineGameCommands;

  std::vector<std::shared_ptr<app::SlotSpinResponse>> replies;  // none is a failure

  void ParseAndApplyQuestProgressIfNeeded(const framework::JsonObject&) override {}
  void GetSlotConfiguration(const std::string&, std::shared_ptr<app::ISlotXQuest>, bool initialRequest,
                            OnConfiguration onSuccess, OnError) override {
    onSuccess(initialRequest, CreateConfigurationResult("token"));
  }
  void SlotMakeSpin(const Spin&, OnSpin onSuccess, OnError onError) override {
    if (replies.empty()) return onError("No spin is written");
    const auto reply = replies.front();
    replies.erase(replies.begin());
    onSuccess(reply);
  }
  void SlotChoose(const Choice&, OnChoice, OnError) override {}

  // One with so many respins.
  std::shared_ptr<app::SlotSpinResponse> Write(int respins, int freeSpinsLeft = 0, bool isFree = false) {
    std::vector<std::shared_ptr<const app::SlotSpinResult>> spins;
    for (int i = 0; i <= respins; ++i) {
      auto spin = std::make_shared<app::SlotSpinResult>();
      spin->offsets.assign(5, i);
      spin->visibleState.assign(5, {1, 2, 3});
      spins.push_back(spin);
    }
    replies.push_back(CreateSpinResponse(std::move(spins)));
    replies.back()->freeSpinsLeft = freeSpinsLeft;
    replies.back()->isFreeSpinResult = isFree;
    return replies.back();
  }
};

class BetWindow : public AbstractChooseBetWindow {
 public:
  int opened = 0;
  std::function<void(int)> choose;
  void Init(const std::vector<int>&, int, std::function<void(int)> chooseBet) override {
    choose = std::move(chooseBet);
  }
  void SetJackpots(const std::vector<std::shared_ptr<app::IJackpotData>>&) override {}
  void Open() override { ++opened; }
  void Close() override {}
  DESCRIBE(BetWindow, (AbstractChooseBetWindow))
};

class LocalMachine : public SlotMachineMinImplementation {
 public:
  engine::Ref<WrittenSpins> server;
  DESCRIBE(LocalMachine, (SlotMachineMinImplementation), server)

 protected:
  std::unique_ptr<SlotMachineGameCommands> CreateSlotGameCommands() override {
    auto commands = std::make_unique<WrittenSpins>(reelsCount, SlotMachineGameCommands::Range{1, 9});
    server = commands.get();
    return commands;
  }
};

struct SlotMachineDriverTest : testing::Test {
  backend::Server backend;
  app::TestGame game{backend};
  engine::TestWorld& world = game.world;
  Diary& diary = world.Root().AddChild("diary").Add<Diary>();
  LocalMachine* machine = nullptr;

  engine::Ref<SlotMachineReels> AddReels(const std::string& name) {
    auto& reels = world.assets.Find<engine::SceneObject>("starter/reels")->Clone(world.Root());
    reels.name = name;
    return reels.Get<SlotMachineReels>();
  }
  SlotMachineDriverTest() {
    const auto reels = AddReels("base");
    auto& screen = world.Root().AddChild("screen").Add<GameStateSwitcher>();
    auto& respin = world.Root().AddChild("respin").Add<ReSpinActionMakeSpin>();
    respin.spinningReel = {1, 2, 3, 4};
    machine = &world.Root().AddChild("machine").Add<LocalMachine>([&](LocalMachine& added) {
      added.reelsCount = 5;
      added.reelsConfiguration = {reels};
      added.stateSwitcher = &screen;
      added.reSpinActions = added.reSpinActionsForFreeSpin = {&respin};
      added.spinStageActions = {&diary};
    });
    world.Pass(5);
    EXPECT_TRUE(machine->IsReady());
  }
  // The moments of a spin, and those of all that follows from it.
  std::string Play() {
    machine->GetUI().TryStartSpin(false);
    world.Pass(40);
    EXPECT_TRUE(machine->IsReady());
    return std::exchange(diary.notes, "");
  }
};

TEST_F(SlotMachineDriverTest, EachMomentHasItsPlace) {
  auto& server = *machine->server;
  server.Write(0);
  EXPECT_EQ(Play(), "start parse lines end ");
  server.Write(2);
  EXPECT_EQ(Play(),
            "start parse lines startRespin endRespin start parse lines startRespin endRespin "
            "start parse lines end endAll ");
  server.Write(0)->choices = std::make_shared<app::SlotSpinChoice>(framework::JsonObject{{"game", 1}});
  EXPECT_EQ(Play(), "start parse lines choose end ");
  server.Write(0, 1);
  server.Write(0, 0, true);
  EXPECT_EQ(Play(), "start parse lines end freeSpins start parse lines end freeSpinsEnd ");
}

TEST_F(SlotMachineDriverTest, ALocalSpinCostsNothingAndAFailedOneEnds) {
  const int64_t money = app::ServiceProvider::userServices->Money();
  machine->server->Write(0);
  Play();
  EXPECT_EQ(app::ServiceProvider::userServices->Money(), money);
  EXPECT_EQ(Play(), "");
  EXPECT_NE(world.TakeErrors(), "");
  machine->server->Write(0);
  EXPECT_EQ(Play(), "start parse lines end ");

  const auto twice = std::make_shared<SlotMachineSpinParameters>(machine, machine->server, false);
  machine->server->Write(0);
  machine->MakeSpin(twice);
  machine->MakeSpin(twice);
  world.Pass(20);
  EXPECT_TRUE(machine->IsReady());
  EXPECT_NE(world.TakeErrors(), "");
  diary.notes.clear();

  machine->reSpinActions.clear();
  machine->server->Write(1);
  EXPECT_EQ(Play(), "start parse lines ");
  EXPECT_NE(world.TakeErrors().find("Re spin actions not set. Slot:''. Free spin:False"), std::string::npos);
}

TEST_F(SlotMachineDriverTest, FreeSpinsMayHaveReelsOfTheirOwn) {
  auto& freeReels = world.Root().AddChild("lamp");
  const auto base = machine->CurrentReels(), other = AddReels("free");
  other->objectsForThisState = {&freeReels};
  machine->reelsConfiguration = {base, other};
  auto& reload = world.Root().AddChild("reload").Add<ExtraSpinActionUpdateConfiguration>();
  machine->spinStageActions.push_back(&reload);
  const auto rules = machine->Configuration();

  machine->server->Write(0, 1);
  machine->server->Write(0, 0, true);
  machine->GetUI().TryStartSpin(false);
  while (!other->InProgress()) world.Step(0.1);
  EXPECT_TRUE(machine->CurrentReels() == other && freeReels.IsActive());
  EXPECT_EQ(machine->Configuration(), rules);
  world.Pass(20);
  EXPECT_TRUE(machine->IsReady() && machine->CurrentReels() == base && !freeReels.IsActive());
  EXPECT_NE(machine->Configuration(), rules) << "they were asked for again";
}

TEST_F(SlotMachineDriverTest, StoppingTakesNothingThatWasWon) {
  auto& server = *machine->server;
  server.Write(2, 2);
  server.Write(0, 1, true);
  server.Write(0, 0, true);
  machine->GetUI().TryStartSpin(false);
  world.Step(0.1);
  for (const double end = world.Now().game + 20; world.Now().game < end; world.Step(0.1)) machine->Stop();
  EXPECT_TRUE(machine->IsReady());
  EXPECT_TRUE(server.replies.empty());
  EXPECT_TRUE(diary.notes.ends_with("freeSpinsEnd ")) << diary.notes;
}

TEST_F(SlotMachineDriverTest, OffersBetsOnce) {
  auto& window = world.Root().AddChild("bets").Add<BetWindow>();
  machine->chooseBetWindow = &window;
  machine->UpdateConfiguration();
  world.Pass(1);
  EXPECT_FALSE(machine->IsReady()) << "it waits for the player";
  window.choose(5);
  EXPECT_EQ(machine->CurrentBetForLine(), 1) << "no other is available";
  machine->UpdateConfiguration();
  world.Pass(1);
  EXPECT_TRUE(machine->IsReady());
  EXPECT_EQ(window.opened, 1);
}

TEST_F(SlotMachineDriverTest, AnIconShowsOverACellForAWhile) {
  const auto wilds = [&] {
    int count = 0;
    for (const auto& icon : world.Root().FindAll<BaseReelItem>()) count += icon->ItemId() == 9;
    return count;
  };
  const app::ItemLocation cell(2, 1);
  const int before = wilds();
  const auto action = std::make_shared<PlayIconAndHideAction>(machine, cell, 9, 0.5f, machine);
  action->Play();
  EXPECT_EQ(wilds(), before + 1);
  world.Pass(10);
  EXPECT_FALSE(action->InProgress());
  EXPECT_EQ(wilds(), before);

  auto& theme = world.Root().AddChild("theme").Add<Diary>();
  std::make_shared<PlayIconAndHideAction>(machine, cell, 9, 0.5f, &theme)->Play();
  theme.Owner().SetActive(false);
  world.Pass(1);
  EXPECT_EQ(wilds(), before) << "nobody else would take it away";
}

}  // namespace
}  // namespace slot_machine
