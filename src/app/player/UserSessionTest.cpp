/*
 * Plays a player's way into the game against a backend server and checks who they are afterwards.
 * A GameRun is one start of the game: its constructor begins the entry, time passed on its world
 * moves it on, and its destruction ends the run. What one run leaves to the next lies in the
 * fixture's folder, so a second GameRun on that folder is a restart. Trouble comes from outside,
 * through switches of the server, a second client or files moved in the folder. The tests then
 * compare the player, the money, the stored files and the logged errors.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "UserServices.h"
#include "UserSessionStartProcess.h"
#include "app/connection/NetworkStateProvider.h"
#include "app/connection/ServerConnection.h"
#include "backend/Server.h"
#include "backend/TestClient.h"
#include "backend/records/FullDisk.h"
#include "engine/TestWorld.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "engine/platform/Preferences.h"
#include "framework/backend/BackendProviderEngine.h"
#include "framework/texts/LocaleProviderResource.h"

namespace app {
namespace {

struct GoodPing : engine::Object, IServerPing {
  engine::Task<PingServiceReport> MakePing() override { co_return PingServiceReport::EverythingOk; }
};

struct StoredWorld : engine::TestWorld {
  explicit StoredWorld(const std::string& where) {
    folder = where;
    assets.Mount("", engine::OpenFolder("content"));
  }
};

// The part of a run of the game that gets its player in.
struct GameRun {
  GameRun(const std::string& url, const std::string& folder) : world(folder) {
    engine::Http::UseGameTime(true);
    framework::NetworkService::Init(framework::BackendProviderEngine(), url, 15000);
    // This must stay in the constructor's body: Enter uses process, services and isReady, which
    // all have to be built by then.
    tasks.Run(Enter());
  }
  // The order matters: Initialize ends with the first session, the watchdog takes over from there,
  // and the profile is asked for once there is a session to ask with. While one of these steps
  // still waits, isReady stays false.
  engine::Task<> Enter() {
    co_await process.Initialize();
    process.StartSessionWatchdog();
    co_await services.LoadProfile();
    isReady = true;
  }
  void PassUntilReady() {
    // 600 steps of 0.1 make at most 60 seconds of game time, and the loop ends at the first step
    // that finds the player in.
    for (int i = 0; i < 600 && !isReady; ++i) world.Pass(0.1);
    EXPECT_TRUE(isReady);
  }

  // The order of the members counts. The world comes first because client looks up its texts in
  // the world's assets; tasks comes last, so it is destroyed first, before the members that Enter
  // works with.
  StoredWorld world;
  GoodPing ping;
  NetworkStateProvider network{&ping};
  ServerConnection connection;
  GetAvailableSlotsExCommand slots{connection};
  ClientInfo client{ClientInfo::Keys(), framework::Version{1, 2},
                    &world.assets.Find<framework::LocaleProviderResource>("Texts")->GetLocaleSettings()};
  UserSessionStartProcess process{&connection, &client, &network};
  UserServices services{&connection, &client, &slots};
  bool isReady = false;
  engine::Tasks tasks;
};

struct UserSessionTest : testing::Test {
  void SetUp() override { std::filesystem::create_directories(folder); }
  void TearDown() override { std::filesystem::remove_all(folder); }

  // The process id keeps test processes that run side by side out of each other's folder. Within a
  // process the name repeats, so TearDown has to remove it.
  const std::string folder = testing::TempDir() + "user_session_" + std::to_string(getpid());
  // Each test has a server of its own, which is why the first player made there can be expected to
  // be u1.
  backend::Server server;
};

TEST_F(UserSessionTest, TheFirstRunMakesAPlayerAndTheSecondKeepsThem) {
  std::string token;
  for (int i = 0; i < 2; ++i) {
    GameRun run(server.Url(), folder);
    run.PassUntilReady();
    EXPECT_EQ(run.services.UserData()->uid, "u1");
    EXPECT_EQ(run.services.Money(), 10'000);
    token = run.client.User()->Token();
  }
  // Both runs are over, so this looks at what stays on the disk. The token may be there, but not
  // as plain text.
  for (const auto& file : std::filesystem::directory_iterator(folder))
    EXPECT_FALSE(engine::ReadFile(file.path()).contains(token)) << file.path();
}

// Whatever goes wrong on the way in, the player arrives, and is the same one after a restart.
TEST_F(UserSessionTest, NoTroubleMakesASecondPlayerOrTakesCoins) {
  const std::string troubles[] = {"fail COMMAND 500", "fail COMMAND 453", "break COMMAND",   "drop COMMAND",
                                  "lose COMMAND",     "hang COMMAND",     "delay COMMAND 20"};
  // Three commands with seven troubles make 21 cases of two starts each. The trouble is copied, as
  // the next step writes the command into it: "delay COMMAND 20" becomes "delay user.create 20".
  for (const std::string command : {"user.create", "session.start", "user.profile"})
    for (std::string trouble : troubles) {
      trouble.replace(trouble.find("COMMAND"), 7, command);
      SCOPED_TRACE(trouble);
      backend::Server troubled({.switches = {trouble}});
      // Otherwise the player of the case before would still be stored, and the new server doesn't
      // know them.
      std::filesystem::remove_all(folder);
      for (int start = 0; start < 2; ++start) {
        GameRun run(troubled.Url(), folder);
        run.world.Pass(25);
        // The first start must still be outside after 25 seconds. The second may be in already,
        // since the trouble was switched off during the first.
        EXPECT_FALSE(run.isReady && start == 0);
        troubled.Switch("ok");
        run.PassUntilReady();
        EXPECT_EQ(run.services.UserData()->uid, "u1");
        EXPECT_EQ(run.services.Money(), 10'000);
        // The first start has to leave errors in the log, the second none.
        EXPECT_EQ(run.world.TakeErrors().empty(), start == 1);
      }
    }
}

TEST_F(UserSessionTest, AKilledSessionReopensByItself) {
  GameRun run(server.Url(), folder);
  run.PassUntilReady();
  // The same device and the same player open a session elsewhere, which ends the one of the run.
  backend::TestClient other(server.Url(), run.client.DeviceId());
  other.user = backend::Json::Object{{"uid", "u1"}, {"token", run.client.User()->Token()}};
  other.StartSession();

  server.Switch("set money 50");
  run.services.RequestUserData();
  run.world.Pass(1);
  // The run came in with 10'000, so 50 can only come from a reply to the request made after its
  // session was lost.
  EXPECT_EQ(run.services.Money(), 50);
}

TEST_F(UserSessionTest, AnAccountChangesOnlyWhenTheServerLetsThePlayerIn) {
  backend::TestClient other(server.Url(), "other device");
  other.CreateUser();
  const std::string uid = other.user["uid"].Text(), token = other.user["token"].Text();
  GameRun run(server.Url(), folder);
  run.PassUntilReady();
  const std::string own = run.client.User()->UserId();
  std::string log;
  // Asks for the same account each time and changes only the proof. What the callbacks say gathers
  // in log, so their order can be checked too.
  const auto change = [&](const std::string& proof) {
    run.services.UpdateUserIdAndTokenAsync(
        uid, proof, [&](const UserServices::Profile& profile) { log += profile->uid; },
        [&](const std::string&) { log += "refused "; });
    run.world.Pass(2);
  };
  change("wrong");
  EXPECT_EQ(run.services.UserData()->uid, own);
  run.services.RequestUserData([&] { log += "still " + run.services.UserData()->uid + " "; });
  run.world.Pass(1);
  // Kept to play the late reply further down, when the account has changed.
  const UserServices::Profile before = run.services.UserData();
  // Without a spin noted here, the check inside the handler would hold even if the change forgot
  // to clear it.
  run.services.NoteSpin();
  const engine::Connection entering = run.client.User()->OnAccountChanged.Connect(
      [&](const auto&) { EXPECT_FALSE(run.services.HasSpun()) << "nobody knows yet who plays"; });
  change(token);
  // One refusal, then the data of the old player, who is still in the session, then the new
  // player. A callback called twice or out of turn would show here.
  EXPECT_EQ(log, "refused still " + own + " " + uid);
  run.services.UpdateUserData(before);
  EXPECT_EQ(run.services.UserData()->uid, uid) << "a late reply brought the old player back";
  EXPECT_TRUE(run.services.Slots());
  // No time passes in this run, so the id is the one that was stored.
  EXPECT_EQ(GameRun(server.Url(), folder).client.User()->UserId(), uid);
}

// On another device, say. In this run the slots have been asked for already.
TEST_F(UserSessionTest, ALevelReachedElsewhereOpensSlots) {
  GameRun run(server.Url(), folder);
  run.PassUntilReady();
  // Asks for the slots anew before it counts, so the second count doesn't just read the first list
  // again.
  const auto countOpen = [&run] {
    run.services.UpdateUserSlots();
    run.world.Pass(1);
    return std::ranges::count(run.services.Slots()->GetAvailableSlots(), true,
                              &SlotAvailabilityInfo::isAvailable);
  };
  const auto before = countOpen();
  server.Switch("set exp 100000");
  run.services.RequestUserData();
  run.world.Pass(1);
  EXPECT_GT(countOpen(), before);
}

TEST_F(UserSessionTest, ALateSessionOfTheLastAccountIsNotEntered) {
  backend::TestClient other(server.Url(), "other device");
  other.CreateUser();
  const std::string uid = other.user["uid"].Text();
  GameRun run(server.Url(), folder);
  run.PassUntilReady();
  server.Switch("delay session.start 3");
  // The watchdog now opens a session for the old account, and its reply hangs for 3 seconds. Half
  // a second later the delay is lifted and the account changes, so the new session can overtake
  // the old one. The 5 seconds that follow are long enough for the late reply to come in.
  run.connection.ResetSessionIdentifier();
  run.world.Pass(0.5);
  server.Switch("ok");
  run.services.UpdateUserIdAndTokenAsync(uid, other.user["token"].Text(), nullptr, nullptr);
  run.world.Pass(5);
  std::string playing;
  // Asks the server itself whom the current session belongs to. If the call fails, playing stays
  // empty and the test fails as well.
  run.connection.CallWithSession(
      "user.profile", {}, [&](const framework::JsonObject& user) { playing = user.GetString("uid"); },
      nullptr);
  run.world.Pass(1);
  EXPECT_EQ(playing, uid);
}

TEST_F(UserSessionTest, APlainTokenOfAnEarlierVersionIsProtected) {
  std::string token;
  {
    GameRun run(server.Url(), folder);
    run.PassUntilReady();
    token = run.client.User()->Token();
    // Puts the plain text where the protected token was; Save brings it to the disk for the next
    // run.
    engine::Preferences::SetText("clientInfo.token", token);
    engine::Preferences::Save();
  }
  GameRun run(server.Url(), folder);
  // Building the client has to be enough, both to read the plain token and to replace it in the
  // file.
  EXPECT_EQ(run.client.User()->Token(), token);
  EXPECT_FALSE(engine::ReadFile(folder + "/preferences.txt").contains(token));
}

TEST_F(UserSessionTest, ATokenThatCannotBeReadStillBelongsToAPlayer) {
  { GameRun(server.Url(), folder).PassUntilReady(); }
  const std::string key = folder + "/device.key", hidden = folder + "/hidden";
  std::filesystem::rename(key, hidden);
  GameRun run(server.Url(), folder);
  run.world.Pass(20);
  // Waiting is right here: a new player would take the place of one who is still stored.
  EXPECT_FALSE(run.isReady);
  EXPECT_TRUE(run.client.trouble.why.contains("player_unreadable"));
  EXPECT_TRUE(run.world.TakeErrors().contains("The stored player can't be read"));
  std::filesystem::rename(hidden, key);
  // The same run goes on once the key is back, without a restart.
  run.PassUntilReady();
  EXPECT_EQ(run.services.UserData()->uid, "u1");
}

// As a backup does that brings back the files without the key.
TEST_F(UserSessionTest, WhoBeginsAnewIsTheOldPlayerAgainOnceTheKeyIsBack) {
  const std::string key = folder + "/device.key", hidden = folder + "/hidden";
  const auto loseKey = [&] { std::filesystem::rename(key, hidden); };
  // Leaves a key of three bytes in place, while hidden holds the whole one, so both ways of losing
  // it can be undone by the same rename.
  const auto damageKey = [&] {
    std::filesystem::copy(key, hidden);
    std::filesystem::resize_file(key, 3);
  };
  for (const std::function<void()>& lose : {std::function(loseKey), std::function(damageKey)}) {
    // The folder is new in each round but the server is not, so the ids are compared with each
    // other and not with u1.
    std::filesystem::remove_all(folder);
    std::string old, anew;
    {
      GameRun run(server.Url(), folder);
      run.PassUntilReady();
      old = run.client.User()->UserId();
    }
    lose();
    {
      GameRun run(server.Url(), folder);
      run.world.Pass(5);
      ASSERT_TRUE(run.client.trouble.isPlayerLost);
      run.client.BeginAnew();
      run.PassUntilReady();
      anew = run.client.User()->UserId();
      run.world.TakeErrors();
    }
    EXPECT_NE(anew, old);
    // The key is still missing or replaced at this restart, and the new player has to stay.
    EXPECT_EQ(GameRun(server.Url(), folder).client.User()->UserId(), anew);
    // Takes the place of whatever key lies there by now.
    std::filesystem::rename(hidden, key);
    GameRun run(server.Url(), folder);
    run.PassUntilReady();
    EXPECT_EQ(run.services.UserData()->uid, old);
  }
}

TEST_F(UserSessionTest, APlayerOfAnotherServerReadsWhyTheyCannotGetIn) {
  { GameRun(server.Url(), folder).PassUntilReady(); }
  const backend::Server other;
  GameRun run(other.Url(), folder);
  // With the texts initialized the reason is a sentence. The tests that leave this out find keys
  // such as player_unreadable in it.
  run.world.assets.Find<framework::LocaleProviderResource>("Texts")->Initialize();
  run.world.Pass(5);
  EXPECT_FALSE(run.isReady);
  EXPECT_EQ(run.client.trouble.why, "The game's server doesn't know this player.");
  run.client.BeginAnew();
  run.PassUntilReady();
  run.world.TakeErrors();
}

TEST_F(UserSessionTest, APlayerWhoCannotBeStoredWaitsAndReadsWhy) {
  GameRun run(server.Url(), folder);
  {
    // The disk is full only until the end of this block.
    const backend::FullDisk disk(0);
    run.world.Pass(10);
    EXPECT_FALSE(run.isReady);
    EXPECT_TRUE(run.client.trouble.why.contains("player_not_stored"));
    run.world.TakeErrors();
  }
  run.PassUntilReady();
  EXPECT_EQ(run.client.trouble.why, "");
  // Still u1: the tries that couldn't be stored have not left further players on the server.
  EXPECT_EQ(GameRun(server.Url(), folder).client.User()->UserId(), "u1");
}

}  // namespace
}  // namespace app
