/*
 * Runs the first slot, and a few others, against a local backend whose switches choose results,
 * delay or lose replies and change the player's data behind the game's back. Nearly every test has
 * the same course: wait until the machine is ready, set the switches, spin, disturb, wait again,
 * and compare the coins on display with those the server holds. The spin counter tells paid, free
 * and repeated spins apart. Switches must be set before the request they are meant for, and errors
 * that a test provokes are taken from the world's log.
 */
#include <gtest/gtest.h>

#include "backend/TestClient.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "starter/StarterVisit.h"
#include "ui/windows/WindowManager.h"

// What holds for the machine of every slot when a real server answers it, tried on the first one. Themes test
// only what they add.
namespace themes {
namespace {

using starter::StarterVisit;

TEST(SlotMachineOnServerTest, ShowsTheServersBalanceAfterHundredsOfSpins) {
  backend::Server server({.seed = 7});
  server.Switch("set money 1000000");
  StarterVisit visit(server);
  const char* const rareResults[] = {"free", "respin", "choice"};
  for (int round = 0; visit.spins->paid < 500; ++round) {
    ASSERT_TRUE(visit.WaitUntilReady());
    visit.ExpectBalance();
    // Every fifth round brings a rare result as its second spin: rounds 0, 5 and 10 bring free
    // spins, a respin and a choice, and round 15 begins again with free spins.
    if (round % 5 == 0) server.Switch(std::string("next Starter lose ") + rareResults[round / 5 % 3]);
    // A choice ends auto-spin, too.
    const int spinsWanted = visit.spins->paid + 20;
    // Auto-spin runs for up to 20 more paid spins. It can also end by itself, so the loop watches
    // both, and CallStop below covers the case where it still runs.
    visit.display->ToggleAutoSpin();
    while (visit.machine->IsAutoSpin() && visit.spins->paid < spinsWanted) visit.Step();
    visit.display->CallStop();
  }
  ASSERT_TRUE(visit.WaitUntilReady());
  visit.ExpectBalance();
  // Makes sure that the run really went through the rare results and didn't pass on plain spins
  // alone.
  EXPECT_GT(visit.spins->free, 20);
  EXPECT_GT(visit.spins->respins, 2);
}

TEST(SlotMachineOnServerTest, SpinsAgainWhateverHappensToAReply) {
  backend::Server server({.seed = 3});
  StarterVisit visit(server);
  ASSERT_TRUE(visit.WaitUntilReady());
  const struct {
    // The kinds of trouble differ in whether the server has carried out the spin. The client can't
    // tell, since in all six cases it gets no usable reply in time.
    const char* trouble;
    bool isCarriedOut;
  } cases[] = {{"fail slot.spin 500", false}, {"drop slot.spin", false},     {"hang slot.spin", false},
               {"lose slot.spin", true},      {"delay slot.spin 200", true}, {"break slot.spin", true}};
  for (const auto& [trouble, isCarriedOut] : cases) {
    SCOPED_TRACE(trouble);
    const int64_t money = visit.BackendsMoney();
    server.Switch("next Starter lose lose");
    server.Switch(trouble);
    visit.display->Spin();
    visit.game.world.Pass(1);
    // The bet of 10 leaves the display at once, before anybody knows how the request will end.
    EXPECT_EQ(visit.display->Money(), money - 10);
    EXPECT_TRUE(visit.WaitUntilReady(300));
    EXPECT_NE(visit.game.world.TakeErrors(), "");
    visit.ExpectBalance();
    // What the server did decides: a spin that it carried out stays paid, and for the others the
    // bet comes back.
    EXPECT_EQ(visit.display->Money(), isCarriedOut ? money - 10 : money);

    server.Switch("ok");
    visit.display->Spin();
    EXPECT_TRUE(visit.WaitUntilReady());
    visit.ExpectBalance();
    // With 1000 coins at first, a lost reply leaves 990 and this spin 980, while a refused request
    // leaves 1000 and this spin 990.
    EXPECT_EQ(visit.display->Money(), money - (isCarriedOut ? 20 : 10));
  }
}

TEST(SlotMachineOnServerTest, GoesOnWithAnotherAccountInTheMiddleOfASpin) {
  // The account changes once with a paid spin under way and once inside a series of free spins.
  for (const std::string result : {"lose", "free"}) {
    SCOPED_TRACE(result);
    backend::Server server({.seed = 3});
    // A second client on the same server makes the account that the game is handed later.
    backend::TestClient other(server.Url(), "other device");
    other.CreateUser();
    StarterVisit visit(server);
    ASSERT_TRUE(visit.WaitUntilReady());
    server.Switch("next Starter " + result + " lose lose lose lose");
    visit.display->Spin();
    visit.game.world.Step(0.1);
    while (result == "free" && visit.spins->free < 2) visit.Step();
    app::ServiceProvider::userServices->UpdateUserIdAndTokenAsync(
        other.user["uid"].Text(), other.user["token"].Text(), nullptr, nullptr);
    visit.game.world.Pass(3);
    for (int i = 0; i < 2; ++i) {
      ASSERT_TRUE(visit.WaitUntilReady());
      // Full starting money shows that the former player's spin was not charged to the new one.
      if (i == 0) EXPECT_EQ(visit.BackendsMoney(), 10'000) << "the new player hasn't spun yet";
      visit.ExpectBalance();
      // The second time round, the balance is compared after a spin by the new account itself.
      visit.display->Spin();
    }
  }
}

TEST(SlotMachineOnServerTest, GoesOnWhileTheSessionIsRenewed) {
  backend::Server server;
  StarterVisit visit(server);
  ASSERT_TRUE(visit.WaitUntilReady());
  const int64_t money = visit.BackendsMoney();
  // The client loses its session just before the spin, so the request and the renewal meet.
  app::ServiceProvider::serverConnection->ResetSessionIdentifier();
  visit.display->Spin();
  visit.game.world.Pass(5);
  EXPECT_TRUE(visit.IsReady());
  visit.ExpectBalance();
  // The spin comes to nothing and costs nothing: the coins are those from before it.
  EXPECT_EQ(visit.display->Money(), money);

  app::ServiceProvider::serverConnection->ResetSessionIdentifier();
  // Now the session is missing while the slot itself loads.
  visit.game.world.scenes.Load("Starter");
  visit.game.world.Pass(10);
  // Looks the driver up again, because the one in visit belongs to the scene that was replaced.
  EXPECT_TRUE(visit.game.world.Root().Find<slot_machine::SlotMachineDriver>()->IsReady());
  EXPECT_NE(visit.game.world.TakeErrors(), "");
}

TEST(SlotMachineOnServerTest, GoesOnWithASeriesOfFreeSpinsAfterALostReply) {
  backend::Server server({.seed = 3});
  StarterVisit visit(server);
  ASSERT_TRUE(visit.WaitUntilReady());
  server.Switch("next Starter free lose lose lose lose lose lose lose lose lose lose");
  visit.display->Spin();
  while (visit.spins->free < 3) visit.Step();
  server.Switch("lose slot.spin");
  std::string errors;
  // The first error shows that the client has noticed the lost reply. Only then may the switch be
  // turned back, or the reply might not be lost at all.
  while (errors.empty()) {
    visit.Step();
    errors = visit.game.world.TakeErrors();
  }
  server.Switch("ok");
  EXPECT_TRUE(visit.WaitUntilReady(300));
  // The series has ten spins and the server counts the lost one as played, so the counter gets 10
  // - 1 = 9.
  EXPECT_EQ(visit.spins->free, 9);  // of one the player never saw the result
  EXPECT_EQ(visit.spins->paid, 1);
  visit.game.world.TakeErrors();
  visit.ExpectBalance();
}

TEST(SlotMachineOnServerTest, ALostLastReplyEndsTheFreeSpins) {
  backend::Server server({.seed = 3});
  StarterVisit visit(server);
  ASSERT_TRUE(visit.WaitUntilReady());
  int ends = 0;
  const auto count =
      slot_machine::SlotScreenEvents::Current().FreeSpinsEnded.Connect([&](app::ISlotMachine&) { ++ends; });
  server.Switch("next Starter free lose lose lose");
  visit.display->Spin();
  while (visit.spins->free < 2) visit.Step();
  // Shortens the series on the server, so that the spin whose reply gets lost is also its last.
  server.Switch("set slots.Starter.freeSpinsLeft 1");
  server.Switch("lose slot.spin");
  while (visit.game.world.TakeErrors().empty()) visit.Step();
  server.Switch("ok");
  EXPECT_TRUE(visit.WaitUntilReady());
  visit.game.world.TakeErrors();
  // The end has to be told exactly once, though no reply ever announced it.
  EXPECT_EQ(ends, 1);
}

TEST(SlotMachineOnServerTest, PlaysEachSpinOnceWhenItsRulesAreAskedForMeanwhile) {
  backend::Server server({.seed = 3});
  StarterVisit visit(server);
  for (const char* result : {"free", "respin", "choice"})
    for (const int frames : {1, 9, 20, 45}) {
      SCOPED_TRACE(testing::Message() << result << " after " << frames << " frames");
      ASSERT_TRUE(visit.WaitUntilReady());
      server.Switch(std::string("next Starter ") + result +
                    " lose lose lose lose lose lose lose lose lose lose");
      // The visit is shared by all twelve combinations, so the count is taken as a difference.
      const int paid = visit.spins->paid;
      visit.display->Spin();
      for (int i = 0; i < frames; ++i) visit.Step();
      visit.machine->UpdateConfiguration();
      visit.Step();
      ASSERT_TRUE(visit.WaitUntilReady(300));
      // Free spins and respins have counters of their own, so exactly one more paid spin means
      // that nothing was played twice or dropped.
      EXPECT_EQ(visit.spins->paid, paid + 1);
      visit.ExpectBalance();
    }
}

TEST(SlotMachineOnServerTest, OpensAsItWasLeftAtAnyMoment) {
  struct Case {
    const char* result;
    int freeSpinsLeft;
    bool hasBonusGame;
  };
  // Each case names a result and what must still be waiting when the slot is opened again.
  for (const Case& saved :
       {Case{"lose", 0, false}, {"respin", 0, false}, {"free", 10, false}, {"choice", 0, true}}) {
    for (const double seconds : {0., 0.4, 1., 2.5}) {
      SCOPED_TRACE(testing::Message() << saved.result << " left after " << seconds << " s");
      backend::Server server({.seed = 3});
      std::vector<int> offsets;
      {
        // The first visit lives in a block of its own. Its end is the player's leaving, while the
        // server lives on and keeps the state.
        StarterVisit visit(server);
        ASSERT_TRUE(visit.WaitUntilReady());
        server.Switch(std::string("next Starter ") + saved.result);
        visit.display->Spin();
        while (!visit.machine->LastSpinParameters()) visit.game.world.Step(0.1);
        const auto last = visit.machine->LastSpinParameters();
        visit.game.world.Pass(seconds);
        offsets = last->Spin()->offsets;
        // A respin moves the reels again, so the offsets of the last one in the chain are where
        // they come to stand.
        for (auto respin = last->NextReSpin(); respin; respin = respin->NextReSpin())
          offsets = respin->Spin()->offsets;
      }
      StarterVisit visit(server);
      while (!visit.machine->HasConfiguration()) visit.game.world.Step(0.1);
      // Checked as soon as there is a configuration, before a free spin can move the reels.
      for (int reel = 0; reel < 5; ++reel)
        EXPECT_EQ(visit.machine->CurrentReels()->GetReel(reel).IndexOnReel(), offsets[size_t(reel)]);
      EXPECT_EQ(visit.machine->FreeSpinsLeft(), saved.freeSpinsLeft);
      visit.game.world.Pass(4);
      EXPECT_EQ(visit.BonusGame().Owner().IsActive(), saved.hasBonusGame);
      EXPECT_TRUE(visit.WaitUntilReady());
      // The second visit counts from zero, so all ten free spins have to be played here, however
      // long the first one lasted.
      EXPECT_EQ(visit.spins->free, saved.freeSpinsLeft);
      visit.ExpectBalance();
    }
  }
}

TEST(SlotMachineOnServerTest, LetsTheBetBeChangedWhenAutoSpinEndsWhileTheMachineIsHeld) {
  backend::Server server;
  server.Switch("next Starter lose lose lose lose");
  StarterVisit visit(server);
  ASSERT_TRUE(visit.WaitUntilReady());
  visit.display->ToggleAutoSpin();
  visit.game.world.Pass(0.2);
  // The lock holds the machine while a spin of the series is under way, and auto-spin ends before
  // it is released. Nothing but the release is then left to make the machine ready and to bring
  // the bet buttons back.
  visit.machine->MachineLock().Lock();
  visit.game.world.Pass(5);
  visit.machine->SetAutoSpin(false);
  visit.machine->MachineLock().Unlock();
  visit.game.world.Pass(1);
  EXPECT_TRUE(visit.machine->IsReady());
  EXPECT_TRUE(visit.display->CanIncreaseBet());
}

// Whatever a player presses, and whatever the server does meanwhile.
TEST(SlotMachineOnServerTest, ComesToRestAfterAnything) {
  // The seed drives both the server's results and the presses, so a failing run can be repeated.
  for (const uint64_t seed : {1, 2, 3}) {
    SCOPED_TRACE(seed);
    backend::Server server({.seed = seed});
    server.Switch("set money 1000000");
    StarterVisit visit(server);
    ASSERT_TRUE(visit.WaitUntilReady());
    const std::function<void()> presses[] = {
        [&] { visit.display->Spin(); }, [&] { visit.display->ToggleAutoSpin(); },
        [&] { visit.display->IncreaseBet(); }, [&] { visit.machine->UpdateConfiguration(); }};
    const char* const switches[] = {
        "next Starter free",         "next Starter respin",   "next Starter choice",
        "fail slot.spin 500",        "lose slot.spin",        "lose slot.choose",
        "delay slot.spin 3",         "fail user.profile 500", "ok",
        "delay slot.configuration 2"};
    engine::Random random(seed);
    for (int step = 0; step < 400; ++step) {
      // In 400 steps of 0.1 s this makes about 40 presses, and the next line about 13 changes of
      // the server's behaviour.
      if (random.Range(0, 10) == 0) presses[random.Range(0, int(std::size(presses)))]();
      if (random.Range(0, 30) == 0) server.Switch(switches[random.Range(0, int(std::size(switches)))]);
      visit.Step();
    }
    // Trouble has to end first, or the wait below could fail through no fault of the machine.
    server.Switch("ok");
    visit.display->CallStop();
    ASSERT_TRUE(visit.WaitUntilReady(300));
    visit.game.world.TakeErrors();
    visit.ExpectBalance();
  }
}

TEST(SlotMachineOnServerTest, LeavingInTheMiddleOfASpinLosesNothing) {
  backend::Server server({.seed = 3});
  StarterVisit visit(server);
  ASSERT_TRUE(visit.WaitUntilReady());
  // The reply takes 6 s and the slot is left after 0.5 s, so it is still on its way when the scene
  // opens again.
  server.Switch("delay slot.spin 6");
  visit.display->Spin();
  visit.game.world.Pass(0.5);
  visit.Open();
  ASSERT_TRUE(visit.WaitUntilReady());
  // As if the spin came to the server only now.
  server.Switch("set money 12345");
  server.Switch("set exp 1000");
  server.Switch("set slots.Starter.freeSpinsLeft 2");
  // Long enough for the old spin's delay to run out while the new scene is in use.
  visit.game.world.Pass(6);
  ASSERT_TRUE(visit.WaitUntilReady());
  // The free spins come from the server's state, as the scene in use has not asked for a spin.
  EXPECT_EQ(visit.spins->free, 2);
  visit.ExpectBalance();
}

TEST(SlotMachineOnServerTest, ClosingItWhileItShowsAWinPaysTheWin) {
  backend::Server server;
  server.Switch("next Starter win");
  StarterVisit visit(server);
  ASSERT_TRUE(visit.WaitUntilReady());
  visit.display->Spin();
  while (!visit.machine->LastSpinParameters()) visit.game.world.Step(0.1);
  // Makes sure that the result is known but still being shown, which is the moment this test is
  // about.
  EXPECT_FALSE(visit.IsReady());
  visit.machine->OnCloseSlot();
  visit.ExpectBalance();
}

TEST(SlotMachineOnServerTest, ASpinTakesNoNewsBack) {
  backend::Server server({.seed = 3});
  StarterVisit visit(server);
  ASSERT_TRUE(visit.WaitUntilReady());
  visit.display->Spin();
  visit.game.world.Pass(1);
  // The coins change on the server after the spin, and the profile is read before the machine is
  // ready. The end of the spin must not put its own older balance over this one.
  server.Switch("set money 777");
  app::ServiceProvider::userServices->RequestUserData();
  ASSERT_TRUE(visit.WaitUntilReady());
  visit.ExpectBalance();
}

TEST(SlotMachineOnServerTest, TheLastCoinsBuyAWholeSeriesOfFreeSpins) {
  backend::Server server({.seed = 3});
  // Just enough for one bet: the ten free spins have to go on with no coins left for another.
  server.Switch("set money 10");
  StarterVisit visit(server);
  ASSERT_TRUE(visit.WaitUntilReady());
  // Eleven results: the spin that brings the series, then the ten of the series.
  server.Switch("next Starter free win win lose win lose lose lose lose lose lose");
  visit.display->Spin();
  ASSERT_TRUE(visit.WaitUntilReady());
  EXPECT_EQ(visit.spins->free, 10);
  EXPECT_GT(visit.spins->freeWin, 0);
  EXPECT_EQ(visit.display->Win(), visit.spins->freeWin) << "what all of them have won together";
  visit.ExpectBalance();
}

TEST(SlotMachineOnServerTest, SpendsNoMoreThanThePlayerChose) {
  backend::Server server({.seed = 3});
  StarterVisit visit(server);
  ASSERT_TRUE(visit.WaitUntilReady());
  visit.display->IncreaseBet();
  const int bet = visit.machine->CurrentBetForLine();
  // Without a difference between the two, the check after the update would prove nothing.
  EXPECT_NE(bet, visit.machine->Configuration()->lastBet);
  visit.machine->UpdateConfiguration();
  ASSERT_TRUE(visit.WaitUntilReady());
  EXPECT_EQ(visit.machine->CurrentBetForLine(), bet) << "new rules don't change it";

  server.Switch("next Starter lose lose lose lose");
  visit.display->ToggleAutoSpin();
  visit.game.world.Pass(0.2);
  // Stands in for a window that opens while auto-spin is running.
  ui::WindowManager::Current().OnFirstWindowShow.Fire();
  visit.game.world.Pass(10);
  EXPECT_EQ(visit.spins->paid, 1) << "nobody watches the reels behind a window";

  // At the raised bet 20 coins pay for one more spin but not for two, so the count goes from 1 to
  // 2 and auto-spin ends.
  server.Switch("set money 20");
  app::ServiceProvider::userServices->RequestUserData();
  visit.game.world.Pass(1);
  visit.display->ToggleAutoSpin();
  visit.game.world.Pass(10);
  EXPECT_EQ(visit.spins->paid, 2);
  EXPECT_FALSE(visit.machine->IsAutoSpin()) << "coins that come later are not spent unasked";
  EXPECT_NE(visit.game.world.TakeErrors(), "") << "the way to the lobby, which this server doesn't offer";
}

TEST(SlotMachineOnServerTest, WhatOnlyASpinCanLeaveOnTheReelsGoesWithIt) {
  const struct {
    std::string slot, wish;
    int left;  // icon
  } cases[] = {{"Gnomes", "respin", 40},
               {"Cowboy", R"(lose {"with":"cowboy.trains"})", 13},
               {"Indians", R"(lose {"with":"indians.bison"})", 13},
               {"Robin", R"(free {"with":"robin.bags"})", 11},
               {"Vampire", R"(free {"with":"werewolfAndVampire.freeSpinsType"})", 16}};
  for (const auto& [slot, wish, left] : cases) {
    SCOPED_TRACE(slot);
    backend::Server server({.seed = 5});
    server.Switch("set exp 100000000");
    SlotVisit visit(server, slot);
    // Counts the icon among the reel items of the whole scene, not just in the cells of one reel.
    const auto count = [&, icon = left] {
      const auto icons = visit.game.world.Root().FindAll<slot_machine::BaseReelItem>();
      return std::ranges::count(icons, icon, [](const auto& shown) { return shown->ItemId(); });
    };
    ASSERT_TRUE(visit.WaitUntilReady());
    server.Switch("next " + slot + " " + wish);
    visit.display->Spin();
    for (int frame = 0; frame < 20; ++frame) visit.Step();  // before free spins it may be ready for a moment
    ASSERT_TRUE(visit.WaitUntilReady(400));
    // The icon has to be there first, or its absence later would mean nothing.
    EXPECT_GT(count(), 0);
    visit.machine->reelsConfiguration[0]->spinDuration = 3;  // the strips come round
    server.Switch("next " + slot + " lose");
    visit.display->Spin();
    // Looks halfway through the 3 s spin, when the strips are still running.
    visit.game.world.Pass(1.5);
    EXPECT_EQ(count(), 0);
    EXPECT_TRUE(visit.WaitUntilReady());
  }
}

TEST(SlotMachineOnServerTest, OpensOnceTheServerAnswers) {
  backend::Server server;
  server.Switch("fail slot.configuration 500");
  StarterVisit visit(server);
  // While the configuration keeps failing, the machine must not claim to be ready.
  EXPECT_FALSE(visit.WaitUntilReady(20));
  server.Switch("ok");
  // Nothing is reopened or pressed here, so the game has to ask again by itself and succeed within
  // 5 s.
  EXPECT_TRUE(visit.WaitUntilReady(5));
  EXPECT_NE(visit.game.world.TakeErrors(), "");
}

}  // namespace
}  // namespace themes
