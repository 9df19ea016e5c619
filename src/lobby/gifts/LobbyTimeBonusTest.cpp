/*
 * Plays the lobby gift against a test server. The tests press the panel, let game time pass, and
 * look at the Ready child and the player's money. With server.Switch they delay, fail or break a
 * named request, to bring about the moments when the game and the server know different things.
 */
#include <gtest/gtest.h>

#include "LobbyTimeBonus.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/User.h"
#include "app/services/TestGame.h"
#include "backend/TestClient.h"
#include "engine/touch/TouchItem.h"

namespace lobby {
namespace {

using engine::SceneObject;

struct LobbyTimeBonusTest : testing::Test {
  // The order of these members matters: the game is built on the server, and the panel is cloned
  // into the game's active scene.
  backend::Server server;
  app::TestGame game{server};
  SceneObject& panel = game.world.assets.Find<SceneObject>("lobby/gift")->Clone(game.world.scenes.Active());

  void SetUp() override { game.world.Pass(1); }
  bool IsReady() const { return panel.FindChild("Ready")->IsActive(); }
  void Press() const { panel.Get<engine::TouchItem>()->Click(); }
};

TEST_F(LobbyTimeBonusTest, CoinsComeOnceAnHour) {
  const int64_t before = app::User::Money();
  ASSERT_TRUE(IsReady());
  Press();
  // The second press comes before the reply and must not count: the money below grows by 500, not
  // by 1000.
  Press();
  EXPECT_FALSE(IsReady());
  game.world.Pass(3);
  EXPECT_EQ(app::User::Money(), before + 500);
  EXPECT_FALSE(IsReady());
  // The hour passes without another press, so the gift has to become ready by its own timer.
  game.world.Skip(3600);
  game.world.Pass(1);
  EXPECT_TRUE(IsReady());
}

TEST_F(LobbyTimeBonusTest, IsNotOfferedAgainWhileItIsOnItsWay) {
  server.Switch("delay hourlyBonus.claim 8");
  Press();
  // A second copy of the gift, as if the player had come back to the lobby while the claim is
  // delayed. It has its own _info and can know of the claim through the shared presenter alone.
  const SceneObject& nextVisit = game.world.assets.Find<SceneObject>("lobby/gift")->Clone(panel);
  // Ten seconds reach past the delay of 8, so the reply is covered too: it brings the next bonus,
  // which isn't due yet.
  for (int second = 0; second < 10; ++second) {
    game.world.Pass(1);
    EXPECT_FALSE(nextVisit.FindChild("Ready")->IsActive());
  }
}

// The coins stay the player's to take.
TEST_F(LobbyTimeBonusTest, AFailedClaimBringsNothingAndCanBeRepeated) {
  const int64_t before = app::User::Money();
  server.Switch("fail hourlyBonus.claim 500");
  Press();
  game.world.Pass(3);
  EXPECT_EQ(app::User::Money(), before);
  EXPECT_TRUE(IsReady());
  game.world.TakeErrors();
  server.Switch("ok");
  Press();
  game.world.Pass(3);
  EXPECT_EQ(app::User::Money(), before + 500);
}

// Whoever logs in meanwhile has a gift of their own, and neither the last player's coins nor their hour.
TEST_F(LobbyTimeBonusTest, WhatTheLastPlayerHasTakenIsTheirs) {
  backend::TestClient other(server.Url(), "another player");
  other.CreateUser();
  server.Switch("delay hourlyBonus.claim 4");
  Press();
  // The player changes half a second into a claim that takes 4, so its reply arrives while the
  // other one is logged in.
  game.world.Pass(0.5);
  app::ServiceProvider::userServices->UpdateUserIdAndTokenAsync(other.user["uid"].Text(),
                                                                other.user["token"].Text(), nullptr, nullptr);
  game.world.Pass(2);
  const int64_t before = app::User::Money();
  // 50 steps of 0.1 are 5 seconds. After the 2.5 above they end at 7.5, well past the reply, and
  // the money is compared at each step.
  for (int i = 0; i < 50; ++i) {
    game.world.Pass(0.1);
    ASSERT_EQ(app::User::Money(), before);
  }
  EXPECT_TRUE(IsReady());
}

// The server has booked them, but its answer was broken on the way.
TEST_F(LobbyTimeBonusTest, CoinsWhoseReplyIsBrokenArriveAllTheSame) {
  const int64_t before = app::User::Money();
  server.Switch("break hourlyBonus.claim");
  Press();
  game.world.Pass(3);
  game.world.TakeErrors();
  EXPECT_EQ(app::User::Money(), before + 500);
  EXPECT_FALSE(IsReady());
}

TEST_F(LobbyTimeBonusTest, IsAskedForUntilTheServerAnswers) {
  server.Switch("fail hourlyBonus.configuration 500");
  // Makes the lobby forget its gift and ask again, just when the server refuses to tell.
  app::ServiceProvider::userServices->OnUserChanged.Fire(*app::User::UserData());
  game.world.Pass(15);
  EXPECT_FALSE(IsReady());
  game.world.TakeErrors();
  server.Switch("ok");
  // Nobody presses or changes the user here, so the request has to be repeated without the lobby's
  // help.
  game.world.Pass(15);
  EXPECT_TRUE(IsReady());
}

}  // namespace
}  // namespace lobby
