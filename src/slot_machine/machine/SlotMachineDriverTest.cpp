#include <gtest/gtest.h>

#include "GameStateSwitcher.h"
#include "SlotMachineMinImplementation.h"
#include "SlotScreenEvents.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "app/slot/Actions.h"
#include "app/slot/SlotSpinServices.h"
#include "engine/content/SceneFiles.h"
#include "slot_machine/actions/ExtraSpinActionUpdateConfiguration.h"
#include "slot_machine/actions/SlotMachineSpinParameters.h"
#include "slot_machine/actions/SlotUtils.h"
#include "slot_machine/spinning/DisposeItemsAndFillGapsAnimationBuilder.h"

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

// What a feature or theme may have on a machine, and all of it fails.
class Broken : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer&,
                                         engine::Ref<app::ISlotMachine>) override {
    throw std::runtime_error("broken parser");
  }
  DESCRIBE(Broken, (NotificationsActionsAbstractParser))
};
struct BrokenFeature : app::INotificationsActionsParser, app::ISlotSpinHandler {
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer&,
                                         engine::Ref<app::ISlotMachine>) override {
    throw std::runtime_error("broken news");
  }
  void ProcessSpin(const app::INotificationsContainer&, app::ISlotMachine&) override {
    throw std::runtime_error("broken handler");
  }
};
class BrokenEmotions : public AbstractSlotEmotionsController {
 public:
  Action OnShowSpinResult(int64_t, int64_t, Parameters) override {
    throw std::runtime_error("broken celebration");
  }
  Action OnFreeSpinsStart() override { throw std::runtime_error("broken celebration"); }
  Action ShowWinEmotion(int64_t) override { throw std::runtime_error("broken celebration"); }
  DESCRIBE(BrokenEmotions, (AbstractSlotEmotionsController))
};
class BrokenExtra : public AbstractMakeSpinExtraProvider {
 public:
  framework::JsonObject GetExtra() override { throw std::runtime_error("broken extra"); }
  DESCRIBE(BrokenExtra, (AbstractMakeSpinExtraProvider))
};

// Changes the rules as the test says.
class Modifier : public SlotConfigModifier {
 public:
  int freeSpinsLeft = 0;
  int firstIcon = 1;
  void ModifyConfig(app::SlotConfigurationResult& result) override {
    auto state = std::make_shared<app::SlotState>(*result.state);
    state->freeSpinsLeft = freeSpinsLeft;
    state->visibleState[0][0] = firstIcon;
    result.state = state;
  }
  DESCRIBE(Modifier, (SlotConfigModifier))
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

// A respin that takes the lowest row off all reels.
class Cascade : public ReSpinAction {
 public:
  std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine> machine, Respin respin) override {
    const auto parameters = std::make_shared<SlotMachineSpinParametersOverride>(std::move(respin));
    const DisposeAnimationParameters fall{.component = this, .duration = 0.3f};
    for (int reel = 0; reel < machine->ReelsCount(); ++reel)
      parameters->SetReelAnimation(
          reel, std::make_shared<DisposeItemsAndFillGapsAnimationBuilder>(fall, std::vector{2}));
    return std::make_shared<app::AnonymousAction>([machine, parameters] { machine->MakeSpin(parameters); });
  }
  DESCRIBE(Cascade, (ReSpinAction))
};

TEST_F(SlotMachineDriverTest, ARespinMayBeACascade) {
  machine->reSpinActions = {&world.Root().AddChild("cascade").Add<Cascade>()};
  const auto reply = machine->server->Write(1);
  auto respin = std::make_shared<app::SlotSpinResult>(*reply->spins[1]);
  respin->visibleState.assign(5, {7, 1, 2});
  reply->spins[1] = respin;
  EXPECT_EQ(Play(), "start parse lines startRespin endRespin start parse lines end endAll ");
  for (int reel = 0; reel < 5; ++reel)
    for (int row = 0; row < 3; ++row)
      EXPECT_EQ(machine->GetItem({reel, row})->ItemId(), respin->visibleState[0][size_t(row)]);
}

TEST_F(SlotMachineDriverTest, WhatFailsBesideASpinDoesNotEndAutoSpin) {
  const auto feature = std::make_shared<BrokenFeature>();
  app::ServiceProvider::slotSpinNotifications->RegisterParser(feature);
  app::ServiceProvider::slotSpinHandler->RegisterHandler(feature);
  machine->notificationsParsers = {&world.Root().AddChild("news").Add<Broken>()};
  machine->emotionsController = &world.Root().AddChild("emotions").Add<BrokenEmotions>();
  const auto rules = machine->Configuration();
  auto& server = *machine->server;
  server.Write(0);
  server.Write(0, 1);
  server.Write(0, 0, true);
  server.Write(0);
  machine->GetUI().TryStartSpin(true);
  while (!server.replies.empty() && world.Now().game < 100) world.Step(0.1);
  EXPECT_TRUE(server.replies.empty());
  EXPECT_TRUE(machine->IsAutoSpin());
  EXPECT_EQ(machine->Configuration(), rules) << "nothing had to be loaded anew";
  machine->SetAutoSpin(false);
  const auto errors = world.TakeErrors();
  for (const char* error : {"broken parser", "broken news", "broken handler", "broken celebration"})
    EXPECT_NE(errors.find(error), std::string::npos) << error;
}

TEST_F(SlotMachineDriverTest, SpinsAgainAfterARequestThatCouldNotBeMade) {
  machine->makeSpinExtraProvider = &world.Root().AddChild("extra").Add<BrokenExtra>();
  machine->server->Write(0);
  EXPECT_EQ(Play(), "");
  EXPECT_NE(world.TakeErrors(), "");
  machine->makeSpinExtraProvider = nullptr;
  EXPECT_EQ(Play(), "start parse lines end ");
}

TEST_F(SlotMachineDriverTest, FreeSpinsOfTheLastVisitWaitForAHeldMachine) {
  auto& modifier = world.Root().AddChild("modifier").Add<Modifier>();
  modifier.freeSpinsLeft = 2;
  machine->slotConfigModifier = &modifier;
  machine->server->Write(0, 1, true);
  machine->server->Write(0, 0, true);
  machine->UpdateConfiguration();
  machine->MachineLock().Lock();
  world.Pass(3);
  EXPECT_EQ(diary.notes, "");
  machine->MachineLock().Unlock();
  world.Pass(20);
  EXPECT_EQ(diary.notes, "freeSpins start parse lines end start parse lines end freeSpinsEnd ");
  EXPECT_TRUE(machine->IsReady());
}

TEST_F(SlotMachineDriverTest, RulesWithUnknownIconsAreAskedForAgain) {
  auto& modifier = world.Root().AddChild("modifier").Add<Modifier>();
  modifier.firstIcon = 777;
  machine->slotConfigModifier = &modifier;
  int complaints = 0;
  const auto complaint = SlotScreenEvents::Current().Unopened.Connect([&](const auto&) { ++complaints; });
  machine->UpdateConfiguration();
  world.Pass(10);
  EXPECT_EQ(complaints, 1);
  EXPECT_FALSE(machine->IsReady());
  EXPECT_NE(world.TakeErrors().find("777"), std::string::npos);
  modifier.firstIcon = 1;
  world.Pass(5);
  EXPECT_TRUE(machine->IsReady());
}

// What a theme reads there isn't what the player has.
TEST_F(SlotMachineDriverTest, TheProfileOfAReplyStaysAsItCame) {
  const auto& user = app::ServiceProvider::userServices;
  auto profile = std::make_shared<app::SlotUserProfile>(user->CurrentProfile());
  profile->money = 500;
  machine->server->Write(0)->user = profile;
  Play();
  EXPECT_EQ(user->Money(), 500);
  user->IncreaseMoney(70);
  EXPECT_EQ(machine->LastSpinParameters()->GetUserProfile()->money, 500);
  machine->ApplyUserProfile();
  EXPECT_EQ(user->Money(), 570) << "it was taken over already";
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
