/*
 * Tests the booster presenter against a server whose answers can be switched: failing
 * configurations, claims that fail or are repeated, and a change of player. Each test sets what
 * the server holds, asks for it, lets game time pass where replies are needed, and compares what
 * waits.
 */
#include <gtest/gtest.h>

#include "ExpBusterPresenter.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"

namespace events::exp_booster {
namespace {

struct ExpBusterPresenterTest : testing::Test {
  backend::Server server{{.seed = 1, .slots = "content/slots/Starter.json"}};
  app::TestGame game{server};
  ExpBusterPresenter& boosters = TheEvent();
  int changes = 0;
  const engine::Connection change = boosters.OnChange.Connect([this] { ++changes; });

  // The tests make commands fail on purpose, so the errors are taken out of the world at the end.
  ~ExpBusterPresenterTest() { game.world.TakeErrors(); }

  void Ask() {
    boosters.RequestConfig(nullptr, nullptr);
    game.world.Pass(1);
  }
  std::vector<int> Waiting() const {
    std::vector<int> waiting;
    if (boosters.Running())
      for (const ExpBusterConfig& booster : boosters.Now().waiting) waiting.push_back(booster.multiplier);
    return waiting;
  }
};

using Multipliers = std::vector<int>;

TEST_F(ExpBusterPresenterTest, OneThatCannotBeHadHidesNoOther) {
  server.Switch("set waitingBoosters.x2 600");
  server.Switch("set waitingBoosters.x8 600");
  server.Switch("fail x8Exp.configuration 500");
  Ask();
  EXPECT_EQ(Waiting(), Multipliers{2});

  server.Switch("ok");
  // The state is still fresh, but the failure has cleared _isKnown, so this asks again.
  boosters.RequestConfig();  // as with the next scene
  game.world.Pass(1);
  EXPECT_EQ(Waiting(), (Multipliers{8, 2}));
  server.Switch("fail x8Exp.configuration 500");
  Ask();
  EXPECT_EQ(Waiting(), (Multipliers{8, 2}));
  // The lists {2} and {8, 2} were news; the third request kept x8 from before and so changed
  // nothing.
  EXPECT_EQ(changes, 2) << "news are only what has changed";
}

TEST_F(ExpBusterPresenterTest, AStartedOneRunsAndWaitsNoMore) {
  server.Switch("set waitingBoosters.x5 600");
  Ask();
  std::vector<bool> ends;
  const auto onEnd = [&](bool isRunning) { ends.push_back(isRunning); };
  server.Switch("fail x5Exp.claim 500");
  boosters.Claim(5, onEnd);
  game.world.Pass(1);
  EXPECT_EQ(Waiting(), Multipliers{5});
  EXPECT_EQ(boosters.GetActiveBuster(), 0);

  server.Switch("ok");
  // With no configuration to be had, x5 can leave the list only because it is found running.
  server.Switch("fail x5Exp.configuration 500");
  boosters.Claim(5, onEnd);
  boosters.Claim(5, onEnd);  // a second tap
  game.world.Pass(1);
  // The first false is the failed claim. Of the two taps, one is turned down and the other starts
  // the booster.
  EXPECT_EQ(ends, (std::vector<bool>{false, false, true}));
  EXPECT_EQ(Waiting(), Multipliers());
  EXPECT_EQ(boosters.GetActiveBuster(), 5);

  game.world.Pass(600);
  EXPECT_EQ(boosters.GetActiveBuster(), 0);
}

TEST_F(ExpBusterPresenterTest, AnotherPlayerHasOthers) {
  server.Switch("set waitingBoosters.x5 600");
  Ask();
  boosters.OnPlayerChanged();
  // Nothing is asked here, so the change of player must clear the list by itself.
  EXPECT_EQ(Waiting(), Multipliers());
}

}  // namespace
}  // namespace events::exp_booster
