/*
 * Plays whole spins on a TestMachine in a simulated world and compares what was noted with what
 * should have happened. A test writes the server's replies ahead with Write, starts a spin, lets
 * game time pass with Pass or Step, and then looks at the Diary, the replies that are left and the
 * errors that were logged. Write takes a list with one win for each spin of the reply, so two
 * numbers mean a spin and its respin; then come the free spins left and whether the reply is for a
 * free spin. The last tests run in a TestGame with a backend, where other features and the
 * player's profile take part.
 */
#include <gmock/gmock.h>

#include "SlotScreenEvents.h"
#include "TestMachine.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "app/slot/Actions.h"
#include "app/slot/HeldMachine.h"
#include "app/slot/SlotSpinServices.h"
#include "slot_machine/actions/ExtraSpinActionUpdateConfiguration.h"
#include "slot_machine/actions/SlotUtils.h"
#include "slot_machine/reel_actions/ReSpinActionMakeSpin.h"
#include "slot_machine/spinning/DisposeItemsAndFillGapsAnimationBuilder.h"

namespace slot_machine {
namespace {

using app::SlotMachineState;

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
  // The word is added by the action and not by the hook, so the notes give the order of playing,
  // which may differ from the order of asking. The space after each word lets a whole spin be
  // compared as one string.
  bool Note(const char* moment, Context& context) {
    context.AppendAction(
        std::make_shared<app::AnonymousAction>([this, moment] { notes += std::string(moment) + " "; }));
    return true;
  }
};

// The order of the members matters: the diary is made in the world, and the machine needs both.
struct SlotMachineDriverTest : testing::Test {
  engine::TestWorld world;
  Diary& diary = world.Root().AddChild("diary").Add<Diary>();
  TestMachine* machine = AddMachine(world, diary);

  static TestMachine* AddMachine(engine::TestWorld& world, Diary& diary) {
    auto& respin = world.Root().AddChild("respin").Add<ReSpinActionMakeSpin>();
    // The same respin serves ordinary and free spins.
    respin.spinningReel = {1, 2, 3, 4};
    auto& machine = TestMachine::Make(world, [&](TestMachine& added) {
      added.reSpinActions = added.reSpinActionsForFreeSpin = {&respin};
      added.spinStageActions = {&diary};
    });
    // Gives the machine time to open; a test that starts from here can spin at once.
    world.Pass(1);
    EXPECT_TRUE(machine.IsReady());
    return &machine;
  }
  template <class T>
  T& Add() {
    return world.Root().AddChild("plugin").Add<T>();
  }
  // The moments of a spin, and those of all that follows from it.
  std::string Play() {
    // Starts through the UI, as the player's button would, and not through Spin. The time that
    // follows has to cover the longest chain of respins and free spins in a test, since the
    // machine must be ready at its end.
    machine->GetUI().TryStartSpin(false);
    world.Pass(40);
    EXPECT_TRUE(machine->IsReady());
    // Empties the notes as it returns them, so that two calls in one test don't mix.
    return std::exchange(diary.notes, "");
  }
};

TEST_F(SlotMachineDriverTest, EachMomentHasItsPlace) {
  auto& last = Add<Diary>();
  machine->finalizationStageActions = {&last};
  machine->Write();
  EXPECT_EQ(Play(), "start parse lines end ");
  // A plug-in of the finalization stage gets to parse after the winning lines, while one of the
  // spin stage parses before them.
  EXPECT_EQ(last.notes, "start lines parse end ");
  // Taken out again, so that the rest of the test deals with the spin stage alone.
  machine->finalizationStageActions.clear();

  // Three spins in one reply: the first and two respins. Each respin is announced by a startRespin
  // and endRespin pair before its own start, and endAll comes once, after the last. The full
  // reward is 10 + 0 + 25 = 35.
  machine->Write({10, 0, 25});
  EXPECT_EQ(Play(),
            "start parse lines startRespin endRespin start parse lines startRespin endRespin "
            "start parse lines end endAll ");
  EXPECT_EQ(machine->LastSpinParameters()->FullSpinReward(), 35);
  // A choice in the reply adds one moment, between the lines and the end.
  machine->Write().choices = std::make_shared<app::SlotSpinChoice>(framework::JsonObject{{"game", 1}});
  EXPECT_EQ(Play(), "start parse lines choose end ");
  // The first reply leaves one free spin, and the second is that spin, with none left. One press
  // of the button plays both, and the series is bracketed by freeSpins and freeSpinsEnd.
  machine->Write({0}, 1);
  machine->Write({0}, 0, true);
  EXPECT_EQ(Play(), "start parse lines end freeSpins start parse lines end freeSpinsEnd ");
}

TEST_F(SlotMachineDriverTest, StateTellsWhatTheSpinButtonMayDo) {
  using enum SlotMachineState;
  // What the button shows one after another, until the machine has played all that is written.
  const auto states = [&](bool isAutoSpin) {
    std::vector<SlotMachineState> seen;
    machine->Spin(isAutoSpin);
    // Looks at the state every 0.05 for 20 of game time. A state that lasts for less than a step
    // could be missed.
    for (const double end = world.Now().game + 20; world.Now().game < end; world.Step(0.05)) {
      // Auto-spin has to end once the last reply is taken, or the machine would ask for a spin
      // that nobody has written.
      if (machine->Server().replies.empty()) machine->SetAutoSpin(false);
      // Equal neighbours are noted once, so the list holds changes and not durations.
      if (seen.empty() || seen.back() != machine->State()) seen.push_back(machine->State());
    }
    return seen;
  };
  using testing::ElementsAre;
  EXPECT_EQ(machine->State(), Ready);
  machine->Write();
  // The reels can be stopped for part of the spin only; before and after that the machine is busy,
  // and then it is ready.
  EXPECT_THAT(states(false), ElementsAre(Unstopable, Stopable, Unstopable, Ready));

  app::SlotWinningPayLine line;
  line.matchIcons = 3;
  line.line = {0, 0, 0, 0, 0};
  // Three icons and a win of 5. The winning line is added by hand, because it is the show of it
  // that the next check is about.
  const auto win = machine->Server().MakeSpin({1, 2, 3}, 5);
  win->winningLines = {line};
  machine->Write().spins = {win};
  // The second Stopable is the show of the win, which the plain spin above doesn't have.
  EXPECT_THAT(states(false), ElementsAre(Unstopable, Stopable, Unstopable, Stopable, Unstopable, Ready))
      << "a win can be cut short";

  machine->Write();
  machine->Write();
  // With auto-spin on, the button can be used from the first moment, even while the machine waits
  // for a reply. Taking the second reply turns auto-spin off, and the rest of that spin looks like
  // one started by hand.
  EXPECT_THAT(states(true), ElementsAre(StopableAutoSpin, Stopable, Unstopable, Ready));

  machine->MachineLock().Lock();
  EXPECT_EQ(machine->State(), Unstopable);
  EXPECT_THROW(machine->Spin(false), framework::InvalidOperationError);
  machine->MachineLock().Unlock();
  // Lock and Unlock come in pairs; one Unlock too many is an error and isn't ignored.
  EXPECT_THROW(machine->MachineLock().Unlock(), framework::InvalidOperationError);
}

class BrokenPlugin : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override {
    // Thrown while the plug-ins are being asked. The test puts this one before the diary, whose
    // full notes then show that the others still get their turn.
    throw std::runtime_error("broken plug-in");
  }
  DESCRIBE(BrokenPlugin, (ExtraSpinActionsParserAbstract))
};
class BrokenExtra : public AbstractMakeSpinExtraProvider {
 public:
  framework::JsonObject GetExtra() override { throw std::runtime_error("broken extra"); }
  DESCRIBE(BrokenExtra, (AbstractMakeSpinExtraProvider))
};

// For each case a good reply is written and then something is broken. The spin must log the error,
// note just the moments that were reached and leave the machine ready; after that an ordinary spin
// must play in full.
TEST_F(SlotMachineDriverTest, SpinsAgainAfterAnyFailure) {
  const struct {
    const char* error;
    const char* notes;
    // Runs after Write, so it may also change or remove the reply that was just written.
    std::function<void()> breakIt;
  } cases[] = {
      {"No spin is written", "", [&] { machine->Server().replies.clear(); }},
      {"Empty spins", "", [&] { machine->Server().replies.front()->spins.clear(); }},
      {"broken extra", "", [&] { machine->makeSpinExtraProvider = &Add<BrokenExtra>(); }},
      {"broken plug-in", "start parse lines end ",
       [&] { machine->spinStageActions = {&Add<BrokenPlugin>(), &diary}; }},
      {"Re spin actions not set. Slot:'Starter'. Free spin:False", "start parse lines ",
       [&] {
         // The loop doesn't put reSpinActions back, so this case stands last. The spin that
         // follows it has no respin and can do without them.
         machine->reSpinActions.clear();
         machine->Server().replies.clear();
         // Two spins in the reply make a respin due. The notes end after the lines, since nobody
         // can make it.
         machine->Write({0, 0});
       }},
  };
  for (const auto& [error, notes, breakIt] : cases) {
    SCOPED_TRACE(error);
    machine->Write();
    breakIt();
    EXPECT_EQ(Play(), notes);
    EXPECT_THAT(world.TakeErrors(), testing::HasSubstr(error));
    // Undoes what the cases change on the machine, whichever of them it was.
    machine->makeSpinExtraProvider = nullptr;
    machine->spinStageActions = {&diary};
    // A failed spin may have left its reply behind, which the next spin would take instead of the
    // good one.
    machine->Server().replies.clear();
    machine->Write();
    EXPECT_EQ(Play(), "start parse lines end ");
  }
}

class BrokenRespin : public ReSpinAction {
 public:
  std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine>, Respin) override {
    return std::make_shared<app::CoroutineAction>([this] { return Fail(); }, this);
  }
  DESCRIBE(BrokenRespin, (ReSpinAction))

 private:
  engine::Task<> Fail() {
    // Waits a frame first, so the failure comes while the action plays and not when it is created
    // or started.
    co_await engine::NextFrame();
    throw std::runtime_error("broken respin");
  }
};

// The reply has a respin that wins 5, but its action fails before it asks for the spin. So there
// is no second start in the notes, and the machine loads its configuration again instead of going
// on from a state that was never shown.
TEST_F(SlotMachineDriverTest, AfterARespinThatWasNeverMadeTheServerTellsHowItStands) {
  machine->reSpinActions = {&Add<BrokenRespin>()};
  machine->Write({0, 5});
  // Kept for comparison: a configuration that differs from this one was loaded anew.
  const auto rules = machine->Configuration();
  EXPECT_EQ(Play(), "start parse lines startRespin endRespin ");
  EXPECT_THAT(world.TakeErrors(), testing::HasSubstr("broken respin"));
  EXPECT_NE(machine->Configuration(), rules);
}

// One request is queued twice with one reply written. The second attempt has to end in an error,
// and the machine has to be ready all the same.
TEST_F(SlotMachineDriverTest, ASpinIsPlayedOnce) {
  const auto twice = machine->CreateSpinRequest();
  machine->Write();
  machine->MakeSpin(twice);
  machine->MakeSpin(twice);
  world.Pass(20);
  EXPECT_TRUE(machine->IsReady());
  EXPECT_NE(world.TakeErrors(), "");
}

// A respin that takes the lowest row off all reels.
class Cascade : public ReSpinAction {
 public:
  // Works as the base class does, and counts how often it is asked for an animation. The counter
  // is a reference into the Cascade, which therefore has to outlive it.
  struct Fall : DisposeItemsAndFillGapsAnimationBuilder {
    Fall(Cascade& cascade)
        : DisposeItemsAndFillGapsAnimationBuilder({.component = &cascade, .duration = 0.3f}, {2}),
          count(cascade.falls) {}
    std::shared_ptr<app::IStoppableAction> Create(IReelWindowVisual& window, int reel,
                                                  IReelSpinAnimationState& state) override {
      ++count;
      return DisposeItemsAndFillGapsAnimationBuilder::Create(window, reel, state);
    }
    int& count;
  };

  int falls = 0;
  std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine> machine, Respin respin) override {
    // Wraps the respin, so that the animation can be set for single reels while the rest stays as
    // it was.
    const auto parameters = std::make_shared<SlotMachineSpinParametersOverride>(std::move(respin));
    for (int reel = 0; reel < machine->ReelsCount(); ++reel)
      parameters->SetReelAnimation(reel, std::make_shared<Fall>(*this));
    // The spin is asked for when the action plays, not when it is created, and so it takes its
    // place after startRespin and endRespin.
    return std::make_shared<app::AnonymousAction>([machine, parameters] { machine->MakeSpin(parameters); });
  }
  DESCRIBE(Cascade, (ReSpinAction))
};

TEST_F(SlotMachineDriverTest, ARespinMayBeACascade) {
  auto& cascade = Add<Cascade>();
  machine->reSpinActions = {&cascade};
  const std::vector<int> icons{7, 1, 2};
  // Index 1 is the respin. It gets icons of its own, so that the reels can show only afterwards
  // what the check below looks for.
  machine->Write({0, 0}).spins[1] = machine->Server().MakeSpin(icons);
  EXPECT_EQ(Play(), "start parse lines startRespin endRespin start parse lines end endAll ");
  // Five reels with one Fall each. A smaller number would mean that some reel turned in the usual
  // way.
  EXPECT_EQ(cascade.falls, 5) << "each reel's fall belongs to the spin";
  // The same three icons stand on all reels, from the top: 7, 1 and 2.
  for (int reel = 0; reel < 5; ++reel)
    for (int row = 0; row < 3; ++row) EXPECT_EQ(machine->GetItem({reel, row})->ItemId(), icons[size_t(row)]);
}

// Gives free spins for a choice, as themes do that let the player pick a side.
class SideChooser : public app::ExtraSpinActionsParserAbstract, public app::IExtraActionChoose {
 public:
  engine::Ref<SlotMachineDriver> machine;
  // Adds nothing while the spin is parsed; its part comes with the choice.
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  void Choose(const app::SpinInfo&, app::IExtraSpinActionsContext& context,
              std::shared_ptr<const app::SlotState>) override {
    // The action copies the reference to the machine and so doesn't depend on the plug-in when it
    // plays.
    context.AppendAction(std::make_shared<app::AnonymousAction>([machine = machine] {
      // Lives until the action returns, so the free spins are started while the machine is held
      // and can go on once it is let go.
      const app::HeldMachine held(machine);  // as for who has just come back
      machine->StartFreeSpins(2);
    }));
  }
  DESCRIBE(SideChooser, (ExtraSpinActionsParserAbstract))
};

TEST_F(SlotMachineDriverTest, AThemeMayGiveFreeSpinsForAChoice) {
  auto& chooser = Add<SideChooser>();
  chooser.machine = machine;
  // Added behind the diary, which stays in the list and notes the choice as well.
  machine->spinStageActions.push_back(&chooser);
  machine->Write().choices = std::make_shared<app::SlotSpinChoice>(framework::JsonObject{{"side", 1}});
  // The theme announces two free spins, and these replies count them down: one left, then none.
  // The series starts after the end of the spin with the choice, although StartFreeSpins was
  // called in the middle of it.
  machine->Write({0}, 1, true);
  machine->Write({0}, 0, true);
  EXPECT_EQ(
      Play(),
      "start parse lines choose end freeSpins start parse lines end start parse lines end freeSpinsEnd ");
  EXPECT_TRUE(machine->Server().replies.empty());
}

// A respin on a layout of the theme's own, as in a duel.
class OnAnotherLayout : public ReSpinAction {
 public:
  engine::Ref<SlotMachineReels> layout;
  std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine> machine, Respin respin) override {
    const auto parameters = std::make_shared<SlotMachineSpinParametersOverride>(std::move(respin));
    // The action below changes the reels by itself, so the spin is told not to.
    parameters->SetReelsControl(false);
    return std::make_shared<app::AnonymousAction>([machine, parameters, layout = layout] {
      // The layout must be current and filled before the spin is made, since the spin plays on the
      // current reels. The cast throws if the machine is of another kind.
      dynamic_cast<SlotMachineDriver&>(*machine).SwitchReelsConfig(layout);
      layout->SetupReels(*machine->Configuration()->reels);
      machine->MakeSpin(parameters);
    });
  }
  DESCRIBE(OnAnotherLayout, (ReSpinAction))
};

TEST_F(SlotMachineDriverTest, ARespinMayHaveALayoutOfItsOwn) {
  const auto base = machine->CurrentReels();
  auto& respin = Add<OnAnotherLayout>();
  respin.layout = TestMachine::AddReels(world, "duel");
  // The same set serves for ordinary and for free spins, so the other layout can only come from
  // the respin.
  machine->reelsConfiguration = {base, base};
  machine->reSpinActions = {&respin};
  machine->Write({0, 0}).spins[1] = machine->Server().MakeSpin({7, 8, 9});
  Play();
  EXPECT_EQ(machine->CurrentReels(), respin.layout);
  // The last reel and the lowest row: the third of 7, 8 and 9. The item is read from the layout of
  // the respin, which stays after the spin.
  EXPECT_EQ(machine->GetItem({4, 2})->ItemId(), 9);
  machine->Write();
  Play();
  EXPECT_EQ(machine->CurrentReels(), base) << "the next spin is an ordinary one";
}

TEST_F(SlotMachineDriverTest, ASmallMachineMayPlayInABonusGame) {
  auto& small = TestMachine::Make(world);
  world.Pass(1);
  small.Write();
  small.Write();
  struct Game {
    // A static function with a parameter, because the coroutine's frame then keeps the reference.
    // What a lambda captures would be gone with the lambda.
    static engine::Task<> Play(engine::Ref<TestMachine> small) {
      for (int i = 0; i < 2; ++i) {
        small->Spin(false);
        // Without this wait the second Spin would be asked for in the middle of the first.
        co_await engine::Until([small] { return small->IsReady(); });
      }
    }
  };
  // The bonus game is an action in the big machine's queue and lasts until both small spins are
  // over.
  machine->Enqueue(std::make_shared<app::CoroutineAction>([&small] { return Game::Play(&small); }, machine));
  machine->Write();
  machine->Spin(false);  // waits for the game
  // Not enough for the two small spins, so the big one mustn't have noted even its start. The time
  // after that is enough for all.
  world.Pass(8);
  EXPECT_EQ(diary.notes, "");
  world.Pass(20);
  EXPECT_EQ(diary.notes, "start parse lines end ");
  EXPECT_TRUE(small.Server().replies.empty() && small.IsReady());
}

TEST_F(SlotMachineDriverTest, FreeSpinsMayHaveReelsOfTheirOwn) {
  auto& freeReels = world.Root().AddChild("lamp");
  const auto base = machine->CurrentReels(), other = TestMachine::AddReels(world, "free");
  // The lamp belongs to the second set of reels, so it shows whether the scene around the reels
  // has changed with them.
  other->objectsForThisState = {&freeReels};
  machine->reelsConfiguration = {base, other};
  // This plug-in has the rules asked for again. The checks below make sure that this waits until
  // the free spins are over.
  machine->spinStageActions.push_back(&Add<ExtraSpinActionUpdateConfiguration>());
  const auto rules = machine->Configuration();

  // One free spin follows, and it has to play on the second set, although the first spin was on
  // the usual one.
  machine->Write({0}, 1);
  machine->Write({0}, 0, true);
  machine->GetUI().TryStartSpin(false);
  while (!other->InProgress()) world.Step(0.1);
  EXPECT_TRUE(machine->CurrentReels() == other && freeReels.IsActive());
  // Looked at in the middle of the free spin: rules loaded now would come between the spin and its
  // reels.
  EXPECT_EQ(machine->Configuration(), rules);
  world.Pass(20);
  EXPECT_TRUE(machine->IsReady() && machine->CurrentReels() == base && !freeReels.IsActive());
  EXPECT_NE(machine->Configuration(), rules) << "they were asked for again";
}

TEST_F(SlotMachineDriverTest, StoppingTakesNothingThatWasWon) {
  // Two respins and two free spins are due after the first spin; the replies count the free ones
  // down from 2 through 1 to 0.
  machine->Write({0, 0, 0}, 2);
  machine->Write({0}, 1, true);
  machine->Write({0}, 0, true);
  machine->GetUI().TryStartSpin(false);
  world.Step(0.1);
  // Stop is called in each step, so it hits the spins, the pauses between them and the waits for a
  // reply. None of the replies may be left over, and the series has to reach its end.
  for (const double end = world.Now().game + 20; world.Now().game < end; world.Step(0.1)) machine->Stop();
  EXPECT_TRUE(machine->IsReady());
  EXPECT_TRUE(machine->Server().replies.empty());
  EXPECT_TRUE(diary.notes.ends_with("freeSpinsEnd ")) << diary.notes;
}

class BetWindow : public AbstractChooseBetWindow {
 public:
  // Counts the openings, so that a second offer would be noticed.
  int opened = 0;
  bool suits = true;
  // Kept, so that the test can choose a bet in the player's place.
  std::function<void(int)> choose;
  bool Suits(const Jackpots&) const override { return suits; }
  void Init(const std::vector<int>&, int, std::function<void(int)> chooseBet) override {
    choose = std::move(chooseBet);
  }
  void SetJackpots(const Jackpots&) override {}
  void Open() override { ++opened; }
  void Close() override {}
  DESCRIBE(BetWindow, (AbstractChooseBetWindow))
};

class BrokenBetWindow : public BetWindow {
 public:
  // Fails when it is asked whether it suits, before it could be opened.
  bool Suits(const Jackpots&) const override { throw std::runtime_error("broken bets"); }
  DESCRIBE(BrokenBetWindow, (BetWindow))
};

TEST_F(SlotMachineDriverTest, OffersBetsOnce) {
  auto& window = Add<BetWindow>();
  auto& other = Add<BetWindow>();
  other.suits = false;
  // The window that suits stands last, behind one that throws and one that declines, so neither
  // may end the search.
  machine->chooseBetWindows = {&Add<BrokenBetWindow>(), &other, &window};
  machine->UpdateConfiguration();
  world.Pass(1);
  EXPECT_FALSE(machine->IsReady()) << "it waits for the player";
  EXPECT_EQ(other.opened, 0);
  EXPECT_THAT(world.TakeErrors(), testing::HasSubstr("broken bets"));
  // A bet of 5 isn't among those available. The machine keeps to 1, and the choice still counts as
  // made.
  window.choose(5);
  EXPECT_EQ(machine->CurrentBetForLine(), 1) << "no other is available";
  // The same rules come a second time, and the machine gets ready without asking the player again.
  machine->UpdateConfiguration();
  world.Pass(1);
  EXPECT_TRUE(machine->IsReady());
  EXPECT_EQ(window.opened, 1);
}

// Changes the saved state as the test says.
class Modifier : public SlotConfigModifier {
 public:
  int freeSpinsLeft = 0;
  int firstIcon = 1;
  void ModifyConfig(app::SlotConfigurationResult& result) override {
    // Changes a copy and puts it in the result, so that others who hold the old state see no
    // difference.
    auto state = std::make_shared<app::SlotState>(*result.state);
    state->freeSpinsLeft = freeSpinsLeft;
    state->visibleState[0][0] = firstIcon;
    result.state = state;
  }
  DESCRIBE(Modifier, (SlotConfigModifier))
};

TEST_F(SlotMachineDriverTest, FreeSpinsOfTheLastVisitWaitForAHeldMachine) {
  auto& modifier = Add<Modifier>();
  // The saved state says that two free spins are left, and the two replies below are for them. No
  // ordinary spin comes first, so the notes begin with freeSpins.
  modifier.freeSpinsLeft = 2;
  machine->slotConfigModifier = &modifier;
  machine->Write({0}, 1, true);
  machine->Write({0}, 0, true);
  machine->UpdateConfiguration();
  // Locked right after the rules were asked for, before time passes. The free spins have to wait
  // for the lock and then start without a press of the button.
  machine->MachineLock().Lock();
  world.Pass(3);
  EXPECT_EQ(diary.notes, "");
  machine->MachineLock().Unlock();
  world.Pass(20);
  EXPECT_EQ(diary.notes, "freeSpins start parse lines end start parse lines end freeSpinsEnd ");
  EXPECT_TRUE(machine->IsReady());
}

TEST_F(SlotMachineDriverTest, RulesWithUnknownIconsAreAskedForAgain) {
  auto& modifier = Add<Modifier>();
  // An icon that the reels don't know, in the first cell of the saved state.
  modifier.firstIcon = 777;
  machine->slotConfigModifier = &modifier;
  int complaints = 0;
  const auto complaint = SlotScreenEvents::Current().Unopened.Connect([&](const auto&) { ++complaints; });
  machine->UpdateConfiguration();
  world.Pass(10);
  // One complaint, however often the machine has tried in the meantime.
  EXPECT_EQ(complaints, 1);
  EXPECT_FALSE(machine->IsReady());
  EXPECT_THAT(world.TakeErrors(), testing::HasSubstr("777"));
  // The next answer is good again. The test doesn't call UpdateConfiguration a second time: the
  // machine has to ask by itself.
  modifier.firstIcon = 1;
  world.Pass(5);
  EXPECT_TRUE(machine->IsReady());
}

TEST_F(SlotMachineDriverTest, AnIconShowsOverACellForAWhile) {
  const auto wilds = [&] {
    int count = 0;
    // Counts the icons with the number that the action shows. The reels may have some of their
    // own, so the checks compare with the count from before.
    for (const auto& icon : world.Root().FindAll<BaseReelItem>()) count += icon->ItemId() == 9;
    return count;
  };
  const app::ItemLocation cell(2, 1);
  const int before = wilds();
  // Shows icon 9 over reel 2, row 1, for half a second; the last argument is the component that
  // the action belongs to.
  const auto action = std::make_shared<PlayIconAndHideAction>(machine, cell, 9, 0.5f, machine);
  action->Play();
  EXPECT_EQ(wilds(), before + 1);
  // Far longer than the half second, so that the icon has had time to leave as well.
  world.Pass(10);
  EXPECT_FALSE(action->InProgress());
  EXPECT_EQ(wilds(), before);

  auto& theme = Add<Diary>();
  std::make_shared<PlayIconAndHideAction>(machine, cell, 9, 0.5f, &theme)->Play();
  // The owner is switched off while the icon is up, which ends the action early. The icon has to
  // go all the same.
  theme.Owner().SetActive(false);
  world.Pass(1);
  EXPECT_EQ(wilds(), before) << "nobody else would take it away";
}

// --- In the running game

// What other features and a theme may have on a machine, and all of it fails.
class BrokenNews : public app::NotificationsActionsAbstractParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer&,
                                         engine::Ref<app::ISlotMachine>) override {
    throw std::runtime_error("broken parser");
  }
  DESCRIBE(BrokenNews, (NotificationsActionsAbstractParser))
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
// Comes after it.
struct OtherFeature : app::INotificationsActionsParser, app::ISlotSpinHandler {
  // Both counters grow only if the machine goes on to this feature after the broken one has
  // thrown.
  int news = 0, spins = 0;
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer&,
                                         engine::Ref<app::ISlotMachine>) override {
    ++news;
    // A null action means that there is nothing to show, which is an ordinary answer.
    return nullptr;
  }
  void ProcessSpin(const app::INotificationsContainer&, app::ISlotMachine&) override { ++spins; }
};
class BrokenEmotions : public AbstractSlotEmotionsController {
 public:
  Action OnShowSpinResult(int64_t, int64_t, Parameters) override { return Fail(); }
  Action OnFreeSpinsStart() override { return Fail(); }
  Action ShowWinEmotion(int64_t) override { return Fail(); }
  DESCRIBE(BrokenEmotions, (AbstractSlotEmotionsController))

 private:
  // Throws in the call itself, so the machine doesn't even get an action to play.
  static Action Fail() { throw std::runtime_error("broken celebration"); }
};

// A machine that plays for the player's coins.
class MachineForCoins : public TestMachine {
 public:
  static MachineForCoins& Make(engine::World& world) { return TestMachine::Make<MachineForCoins>(world, {}); }
  // FindSlotMachineInScene passes over machines that answer false here, and Join relies on it.
  bool PlaysForCoins() const override { return true; }
  DESCRIBE(MachineForCoins, (TestMachine))
};

// The server comes first because the game is built on it, and the machine last because it needs
// the game's world. They are destroyed in the opposite order.
struct SlotMachineInGameTest : testing::Test {
  backend::Server backend;
  app::TestGame game{backend};
  engine::TestWorld& world = game.world;
  MachineForCoins& machine = MachineForCoins::Make(world);

  SlotMachineInGameTest() { world.Pass(1); }
};

TEST_F(SlotMachineInGameTest, FeaturesFindTheSlotAmongSmallMachines) {
  // A second machine in the same scene, which mustn't take the plug-in or make the search fail.
  TestMachine::Make(world, [](TestMachine& small) { small.Owner().name = "mini slot"; });
  auto& plugin = machine.Owner().AddChild("feature").Add<BrokenNews>();
  SlotMachineDriver::Join(plugin);
  EXPECT_EQ(machine.notificationsParsers,
            std::vector{engine::Ref<app::NotificationsActionsAbstractParser>(&plugin)});

  machine.Owner().Destroy();
  // Gives the destruction a step to take effect, so that the search finds no slot.
  world.Step(0.1);
  SlotMachineDriver::Join(world.scenes.Active().AddChild("late feature").Add<BrokenNews>());
  EXPECT_THAT(world.TakeErrors(), testing::HasSubstr("late feature has no slot to join"));
}

TEST_F(SlotMachineInGameTest, WhatFailsBesideASpinDoesNotEndAutoSpin) {
  const auto other = std::make_shared<OtherFeature>();
  const auto join = [](const auto& feature) {
    app::ServiceProvider::slotSpinNotifications->RegisterParser(feature);
    app::ServiceProvider::slotSpinHandler->RegisterHandler(feature);
  };
  // Registered before the other feature, whose counters then tell whether the failures stop those
  // who come later.
  join(std::make_shared<BrokenFeature>());
  join(other);
  machine.notificationsParsers = {&world.Root().AddChild("news").Add<BrokenNews>()};
  machine.emotionsController = &world.Root().AddChild("emotions").Add<BrokenEmotions>();
  const auto rules = machine.Configuration();
  // An ordinary spin, one that wins a free spin, that free spin, and another ordinary one.
  // Auto-spin has to carry on past the series, and an error on the way mustn't switch it off.
  machine.Write();
  machine.Write({0}, 1);
  machine.Write({0}, 0, true);
  machine.Write();
  machine.GetUI().TryStartSpin(true);
  while (!machine.Server().replies.empty() && world.Now().game < 100) world.Step(0.1);
  EXPECT_TRUE(machine.Server().replies.empty());
  EXPECT_TRUE(machine.IsAutoSpin());
  EXPECT_EQ(machine.Configuration(), rules) << "nothing had to be loaded anew";
  // Four replies make at least four calls. The loop ends as soon as the last reply is taken,
  // perhaps before its news is read, so at least three are asked of the news.
  EXPECT_GE(other->spins, 4);
  EXPECT_GE(other->news, 3);
  // No more replies are written, so a further spin would add an error of its own.
  machine.SetAutoSpin(false);
  const auto errors = world.TakeErrors();
  for (const char* error : {"broken parser", "broken news", "broken handler", "broken celebration"})
    EXPECT_THAT(errors, testing::HasSubstr(error));
}

// What a theme reads in the reply isn't what the player has.
TEST_F(SlotMachineInGameTest, TheProfileOfAReplyStaysAsItCame) {
  const auto& user = app::ServiceProvider::userServices;
  const auto profile = std::make_shared<app::SlotUserProfile>(user->CurrentProfile());
  // The reply says 500, and the player has 500 after the spin.
  profile->money = 500;
  machine.Write().user = profile;
  machine.GetUI().TryStartSpin(false);
  world.Pass(20);
  EXPECT_EQ(user->Money(), 500);
  // Coins that come from elsewhere after the spin make it 570, while the reply's own profile must
  // still say 500.
  user->IncreaseMoney(70);
  EXPECT_EQ(machine.LastSpinParameters()->GetUserProfile()->money, 500);
  // The profile of this spin was used once already. Using it again would set the player back to
  // 500 and take the 70 away.
  machine.ApplyUserProfile();
  EXPECT_EQ(user->Money(), 570) << "it was taken over already";
}

}  // namespace
}  // namespace slot_machine
