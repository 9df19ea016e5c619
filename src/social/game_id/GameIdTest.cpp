/*
 * Tests the check symbol by itself, and the service in a whole test game against a server whose
 * answers can be switched to fail. World time moves only by Pass and SetUtc, so the lengths given
 * there must cover the waits in the service. AskForCode and Use start a coroutine, let time pass
 * and return what it left behind.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "GameIdGenerator.h"
#include "GameIdService.h"
#include "app/player/ServerKeyValuePreferences.h"
#include "app/player/UserServices.h"
#include "app/services/TestGame.h"
#include "lobby/LobbyPromoController.h"
#include "ui/windows/WindowManager.h"

namespace social {
namespace {

using namespace engine;
using app::ServiceProvider::userServices;

TEST(GameIdGeneratorTest, KnowsACodeThatWasTypedRight) {
  // ABCDEFG needs a 9. With its first two symbols swapped the sum falls from 120 to 119, which
  // would need an A, so BACDEFG9 is wrong.
  const std::map<std::string, bool> codes{
      {"ABCDEFG9", true}, {"ZZZZZZZ8", true},   {"DEMA111P", true},  {"ABCDEFG8", false}, {"BACDEFG9", false},
      {"ABCDEFG", false}, {"ABCDEFG99", false}, {"abcdefg9", false}, {"OBCDEFG9", false}, {"", false}};
  for (const auto& [code, isValid] : codes) EXPECT_EQ(GameIdGenerator::IsValid(code), isValid) << code;
  EXPECT_THROW(GameIdGenerator::LuhnChecksum("O"), std::exception);
}

// The player's own.
std::string AskForCode(TestWorld& world) {
  std::string code;
  Tasks tasks;
  // The coroutine gets its pointer as a parameter and not as a capture: parameters are copied into
  // its frame, while captures would be gone with the lambda object.
  tasks.Run([](std::string * code) static->Task<> {
    *code = (co_await GameIdService::Find()->GetGameIdAsync()).gameId;
  }(&code));
  world.Pass(1);
  return code;
}

struct GameIdServiceTest : testing::Test {
  backend::Server server;
  app::TestGame game{server};
  Tasks tasks;

  // Gives what went wrong.
  std::string Use(const std::string& code) {
    // Stays if the coroutine hasn't finished after the 20 seconds below, so a hang differs from
    // success, which gives an empty text.
    std::string result = "no end";
    tasks.Run([](std::string code, std::string * result) static->Task<> {
      try {
        co_await GameIdService::Find()->UseGameIdAsync(code);
        *result = "";
      } catch (const std::exception& error) {
        *result = error.what();
      }
    }(code, &result));
    game.world.Pass(20);
    return result;
  }
};

TEST_F(GameIdServiceTest, ACodeMovesThePlayerAndWhatFailsLeavesThemWhereTheyAre) {
  // The first code fails at its check symbol. The second has a right one and is refused by the
  // server, whose message comes through.
  EXPECT_EQ(Use("ABCDEFG8"), "Invalid game id");
  EXPECT_EQ(Use("ABCDEFG9"), "This code isn't valid.");
  // The troubles with gameId.useId hit the question itself, those with session.start the move to
  // the other account that follows it.
  for (const std::string trouble : {"fail gameId.useId 500", "drop gameId.useId", "break gameId.useId",
                                    "lose gameId.useId", "fail session.start 500", "drop session.start"}) {
    server.Switch(trouble);
    EXPECT_NE(Use("DEMA111P"), "") << trouble;
    server.Switch("ok");
    EXPECT_EQ(userServices->CurrentProfile().uid, "u1");
    EXPECT_FALSE(GameIdWasUsedLocally::WasUsedLocally());
    game.world.TakeErrors();
  }
  EXPECT_EQ(Use("DEMA111P"), "");
  EXPECT_EQ(userServices->CurrentProfile().level, 30);
  EXPECT_TRUE(GameIdWasUsedLocally::WasUsedLocally());
  EXPECT_EQ(Use("DEMA111P"), "Not allowed to use game id") << "this is an old player";
}

TEST_F(GameIdServiceTest, ThePlayersOwnCodeLetsThemInOnAnotherDevice) {
  const std::string code = AskForCode(game.world);
  game.world.Quit();

  app::TestRun other("", server);
  app::ServiceProvider::Initialize();
  ASSERT_TRUE(other.IsReadyWithin(60));
  other.world.Pass(1);
  EXPECT_EQ(userServices->CurrentProfile().uid, "u2");
  // This also makes the service keep the code of u2, which the last check needs: after the move it
  // must be forgotten.
  EXPECT_NE(AskForCode(other.world), code);
  Tasks tasks;
  tasks.Run(GameIdService::Find()->UseGameIdAsync(code));
  other.world.Pass(3);
  EXPECT_EQ(userServices->CurrentProfile().uid, "u1");
  EXPECT_EQ(AskForCode(other.world), code) << "not that of the account before";
  other.world.Quit();
}

TEST_F(GameIdServiceTest, TheGameStartsWithoutAndAsksAgain) {
  game.world.Quit();
  server.Switch("fail gameId.status 500");
  app::TestGame next(server);
  EXPECT_FALSE(GameIdService::Find()->AllowedToGet());
  server.Switch("ok");
  // Longer than the 30 seconds between two questions for the status, so the second one falls into
  // this time.
  next.world.Pass(40);
  EXPECT_TRUE(GameIdService::Find()->AllowedToGet());
  EXPECT_THAT(next.world.TakeErrors(), testing::HasSubstr("[GameId] There is no status"));
}

TEST_F(GameIdServiceTest, TheCodeIsOfferedOnceADayWhereTheServerWants) {
  server.Switch("set exp 100000");
  server.Switch("set gameId.offerAt login");
  game.world.scenes.Active().AddChild("Lobby").Add<lobby::LobbyPromoController>();
  ui::WindowManager::Current().AllowOpenWindows(true);
  // The service asks for its status again on this event; the one from the start of the game
  // doesn't know the switches above.
  userServices->OnUserInitialized.Fire(userServices->CurrentProfile());  // asks anew
  game.world.Pass(1);
  const auto offers = [&](const std::string& eventId) {
    bool isOver = false;
    GameIdService::Find()->Encourage(eventId, [&] { isOver = true; });
    game.world.Pass(2);
    const bool isOffered = ui::WindowManager::Current().WillOpenWindow(ui::WindowType::GameIdPromoWindow);
    // Takes the window away again, so that the next call starts without one. Whether offered or
    // not, the callback must have come by the end.
    ui::WindowManager::Current().CancelWindow(ui::WindowType::GameIdPromoWindow);
    game.world.Pass(1);
    EXPECT_TRUE(isOver) << eventId;
    return isOffered;
  };
  EXPECT_FALSE(offers("level_up"));
  EXPECT_TRUE(offers("login"));
  // This event is among the wanted ones, as the last check shows, but the offer at log-in has used
  // up the day.
  EXPECT_FALSE(offers("no_coins"));
  // 25 hours are just more than the day that CanShowPromo asks for.
  game.world.SetUtc(game.world.Now().utc + 25 * 3600);
  EXPECT_TRUE(offers("no_coins"));
}

}  // namespace
}  // namespace social
