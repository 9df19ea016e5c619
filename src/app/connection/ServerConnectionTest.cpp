/*
 * Tests ServerConnection with a backend that sends nothing: it keeps each pack with its callback,
 * and the test answers when and how it likes. Ask sends a command and writes the outcome to a log,
 * as name=value or name!code, and Answer replies to the pack that was kept last. The number of
 * kept packs shows whether a question went to the server or was met from the cache. The later
 * tests use the same fixture for replies that are parsed, awaited or turned into preferences.
 */
#include <gtest/gtest.h>

#include "CommandReply.h"
#include "ServerConnection.h"
#include "ServerConnectionAsync.h"
#include "app/player/ServerKeyValuePreferences.h"
#include "engine/TestWorld.h"
#include "framework/backend/NetworkService.h"
#include "framework/values/Errors.h"

namespace app {
namespace {

using framework::BackEndResult;
using framework::JsonArray;
using framework::JsonObject;

// Keeps the packs that it is to send.
struct PackKeeper : framework::IBackendProvider {
  struct Sent {
    framework::CommandsPack pack;
    std::function<void(const BackEndResult&)> onResult;
  };
  struct Backend : framework::IBackend {
    explicit Backend(std::vector<Sent>& sent) : sent(sent) {}
    void InvokeAsync(const framework::CommandsPack& pack, std::function<void(const BackEndResult&)> onResult,
                     bool) override {
      sent.push_back({pack, std::move(onResult)});
    }
    // Refers to the keeper's list, so the packs can be read from the fixture whichever backend
    // object has received them.
    std::vector<Sent>& sent;
  };
  std::unique_ptr<framework::IBackend> Create(std::string_view, int) const override {
    return std::make_unique<Backend>(sent);
  }
  // Create is const but has to hand out this list for writing.
  mutable std::vector<Sent> sent;
};

struct ServerConnectionTest : testing::Test {
  ServerConnectionTest() {
    framework::NetworkService::Init(backend, "", 0);
    // Without a session identifier CallWithSession would throw.
    connection.SetupSessionIdentifier("s1");
  }
  void Ask(const CommandName& command, const std::string& argument = "") {
    connection.CallWithSession(
        command, JsonObject{{"of", argument}},
        [=, this](const JsonObject& data) { log += command + "=" + data.GetString("value") + " "; },
        [=, this](const BackEndResult& result) {
          log += command + "!" + std::to_string(result.FatalError().Code()) + " ";
        });
    // Gives the request time to reach the backend, or to be answered from the cache, before the
    // test looks.
    world.Step(0.1);
  }
  // Answers all commands of the last pack but the left out one with this value.
  void Answer(const std::string& value, const std::string& leftOut = "") {
    // A copy, because the callback may lead to new packs, and a growing vector would move its
    // elements.
    const PackKeeper::Sent last = backend.sent.back();
    JsonArray results;
    for (const JsonObject& command : last.pack.AsObjects())
      if (command.GetString("cmd") != leftOut)
        results.Add(JsonObject{
            {"id", command.GetInt64("id")}, {"status", "ok"}, {"data", JsonObject{{"value", value}}}});
    last.onResult(BackEndResult(JsonObject{{"commands", results}}));
    world.Step(0.1);
  }
  std::string TakeLog() { return std::exchange(log, ""); }

  engine::TestWorld world;
  PackKeeper backend;
  ServerConnection connection;
  std::string log;
};

TEST_F(ServerConnectionTest, CommandsOfAWaveLeaveAsOnePack) {
  {
    const CommandsInOnePack wave(connection);
    for (const auto* command : {"b", "a", "c"}) Ask(command);
    // While the wave holds commands back, neither a command without a session nor a second wave is
    // accepted.
    EXPECT_THROW(connection.Call("d", {}, nullptr, nullptr), framework::InvalidOperationError);
    EXPECT_THROW(connection.SuspendCommandsWithSession(), framework::InvalidOperationError);
    EXPECT_TRUE(backend.sent.empty());
  }
  ASSERT_EQ(backend.sent.size(), 1u);
  Answer("1", "a");
  // The command left out of the reply gets an error of its own, and the others still get their
  // values, in the order of sending.
  EXPECT_EQ(TakeLog(), "b=1 a!3 c=1 ");

  {
    const CommandsInOnePack emptyWave(connection);
  }
  // A wave without commands sends no pack, so the count stays at 1.
  EXPECT_EQ(backend.sent.size(), 1u);
}

TEST_F(ServerConnectionTest, CommandsWaitWhileALostSessionIsReplaced) {
  // Resets the session below the connection, which goes on believing in a player. That is why the
  // commands wait instead of throwing.
  framework::NetworkService::ResetSessionIdentifier();
  Ask("a");
  {
    const CommandsInOnePack wave(connection);
    Ask("b");
  }
  world.Pass(5);
  EXPECT_TRUE(backend.sent.empty());
  connection.SetupSessionIdentifier("s2");
  world.Pass(0.2);
  // One pack for the single command and one for the wave, both sent once the new session is there.
  EXPECT_EQ(backend.sent.size(), 2u);
}

TEST_F(ServerConnectionTest, APackOfALostSessionIsSentOnceMore) {
  const auto ask = [&] {
    const CommandsInOnePack wave(connection);
    Ask("a");
  };
  const auto loseSession = [&](const std::string& next, int code = 401) {
    // Copied out of the list before the call, as the list may grow meanwhile.
    const auto answer = backend.sent.back().onResult;
    answer(BackEndResult(framework::CommandStatus::Error, code, "Session unknown"));
    world.Step(0.1);
    connection.SetupSessionIdentifier(next);
    world.Pass(0.2);
  };
  for (const int code : {401, 451}) {
    ask();
    loseSession("s2", code);
    // The last pack is now the repeated one, so this reply reaches the callback of the first
    // asking.
    Answer("1");
    EXPECT_EQ(TakeLog(), "a=1 ") << code;
  }
  ask();
  // The pack is sent again only once. When the second session is lost too, the error goes to the
  // sender.
  for (const auto* next : {"s3", "s4"}) loseSession(next);
  EXPECT_EQ(TakeLog(), "a!401 ");
}

TEST_F(ServerConnectionTest, APackTellsThatThePlayerIsOnAnotherDevice) {
  struct Teller : framework::IDeviceChangeErrorProcessor {
    int told = 0;
    bool Process(const BackEndResult&, const std::function<void(const BackEndResult&)>&) override {
      // Returning true says that the error is dealt with, so the command's callbacks stay silent
      // and the log is empty.
      return ++told > 0;
    }
  };
  const auto teller = std::make_shared<Teller>();
  framework::NetworkService::SetDeviceChangeErrorHandler(teller);
  {
    const CommandsInOnePack wave(connection);
    Ask("a");
  }
  const auto answer = backend.sent.back().onResult;
  answer(BackEndResult(framework::CommandStatus::Error, 450, "The player went on to another device"));
  world.Step(0.1);
  EXPECT_EQ(teller->told, 1);
  EXPECT_EQ(TakeLog(), "");
}

TEST_F(ServerConnectionTest, ARememberedReplyIsGoodUntilSomethingMayChangeIt) {
  auto& entry = connection.Cache().GetOrCreateEntryForCommand("list");
  entry.clearOnCommands = {"spin"};
  // Tells whether the question reached the backend: a reply from the cache adds no pack.
  const auto isAsked = [&](const std::string& argument = "") {
    const size_t before = backend.sent.size();
    Ask("list", argument);
    return backend.sent.size() > before;
  };
  EXPECT_TRUE(isAsked());
  Answer("1");
  EXPECT_FALSE(isAsked());
  EXPECT_EQ(TakeLog(), "list=1 list=1 ");
  // Other arguments don't match the remembered reply, and their answer takes its place.
  EXPECT_TRUE(isAsked("other"));
  Answer("2");
  EXPECT_FALSE(isAsked("other"));

  Ask("spin");
  Answer("spun");
  EXPECT_TRUE(isAsked());
  Ask("spin");
  const auto spin = backend.sent.back();
  // The list was asked for just before the spin. Swapping the two packs lets the next Answer reply
  // to the older question while the spin is still under way.
  std::swap(backend.sent.back(), backend.sent[backend.sent.size() - 2]);
  Answer("old");  // from before the spin
  // The old reply wasn't kept, as the spin had cleared the entry meanwhile. Replies asked for
  // during the spin aren't kept either, so both rounds ask the server.
  for (const char* const told : {"overtook the spin", "the same"}) {
    EXPECT_TRUE(isAsked());
    Answer(told);
  }
  // Puts the spin's pack last again, so that the next Answer ends it. After that, a reply is
  // remembered once more.
  backend.sent.push_back(spin);
  Answer("spun");
  EXPECT_TRUE(isAsked());
  Answer("3");
  EXPECT_FALSE(isAsked());
  connection.SetupSessionIdentifier("s2");
  EXPECT_TRUE(isAsked());
  Answer("4");

  entry.persistedSeconds = 60;
  // The reply is about 59 s old at the first question and about 61 s at the second, on either side
  // of the limit of 60.
  world.Pass(59);
  EXPECT_FALSE(isAsked());
  world.Pass(2);
  EXPECT_TRUE(isAsked());

  connection.ResetSessionIdentifier();
  // Resetting through the connection empties the cache and forgets the player, so there is neither
  // a reply to give nor a session to ask in.
  EXPECT_THROW(Ask("list"), framework::InvalidOperationError);
}

TEST_F(ServerConnectionTest, AReplyThatCantBeReadIsForgotten) {
  connection.Cache().GetOrCreateEntryForCommand("list");
  const auto read = [](const JsonObject& data) { return data.GetInt64("value"); };
  const auto ask = [&] {
    CommandReply::Ask(connection, "list", {}, read,
                      std::function([this](int64_t value) { log += "list=" + std::to_string(value) + " "; }),
                      [this](const std::string&) { log += "list! "; });
    world.Step(0.1);
  };
  ask();
  // The value isn't a number, so reading it fails. If the reply had stayed in the cache, the next
  // question would fail in the same way.
  Answer("many");
  EXPECT_NE(world.TakeErrors(), "");
  ask();
  Answer("7");
  ask();
  EXPECT_EQ(TakeLog(), "list! list=7 list=7 ");
  // Three questions but two packs: the second question went to the server again, and the third was
  // met from the cache.
  EXPECT_EQ(backend.sent.size(), 2u);
}

TEST_F(ServerConnectionTest, TellsOfAChangeWhoseSenderHasGone) {
  // Provides an empty scene for any name, so that loading the next one works.
  world.scenes.sources.push_back([](std::string_view) { return [](engine::SceneObject&) {}; });
  const auto late = connection.OnLateChange.Connect([this] { log += "late "; });
  for (const CommandName& command : {CommandName("list"), Change("spin")})
    for (const std::string_view left : {"nothing", "scene", "account"}) {
      Ask(command);
      EXPECT_EQ(connection.IsChanging(), command.isChange);
      if (left == "scene") world.scenes.Load("Next");
      // Raises the number of players, which makes the coming reply one for an earlier player.
      if (left == "account") connection.SetupUserIdentifier("u2");
      world.Step(0.1);
      Answer("1");
      EXPECT_FALSE(connection.IsChanging());
    }
  // The sender gets its reply in all six cases. Only the spin is a change, so only it is followed
  // by "late", and only where the scene or the account was left.
  EXPECT_EQ(TakeLog(), "list=1 list=1 list=1 spin=1 spin=1 late spin=1 late ");
}

TEST_F(ServerConnectionTest, TasksGetTheReplyOrTheError) {
  struct Asker {
    engine::Task<> Run() {
      try {
        log += co_await CallWithSessionAsync<std::string>(
            &connection, "a", JsonObject(), [](const JsonObject& data) { return data.GetString("value"); });
      } catch (const framework::Error& error) {
        log += std::string(error.what()).contains("Command result not found.") ? "not found " : error.what();
      }
    }
    ServerConnection& connection;
    std::string& log;
  } asker{connection, log};
  engine::Tasks tasks;
  // The first round leaves the command out of the reply, so the task gets an exception. The second
  // leaves out nothing and gets the value.
  for (const auto* leftOut : {"a", ""}) {
    tasks.Run(asker.Run());
    world.Step(0.1);
    Answer("1", leftOut);
    world.Step(0.1);
  }
  EXPECT_EQ(log, "not found 1");
}

TEST_F(ServerConnectionTest, PreferencesCountAtOnceAndReachTheServer) {
  const ServerKeyValueStorage storage(&connection);
  storage.GetAllValues([&](const auto& values) { log += std::to_string(values.size()) + " "; }, nullptr);
  world.Step(0.1);
  Answer("reply without options");
  ServerKeyValuePreferences preferences({{"seen", "true"}}, storage);
  const auto connected = preferences.OnError.Connect([&](const std::string&) { log += "failed "; });
  const auto set = [&](const std::string& key, const std::string& value) {
    preferences.SetValue(key, value, [&, key] { log += key + " "; });
    world.Step(0.1);
  };
  set("seen", "true");
  // The value is the one already known, so the callback comes without a new pack. The one pack is
  // the question for all values.
  EXPECT_EQ(backend.sent.size(), 1u);
  set("seen", "false");
  // The new value counts although the server hasn't answered yet.
  EXPECT_EQ(preferences.AllValues().at("seen"), "false");
  EXPECT_EQ(TakeLog(), "0 seen ");
  Answer("");
  set(std::string(25, 'k'), "1");
  Answer("", "user.setOption");
  EXPECT_EQ(TakeLog(), "seen failed ");
  // Long enough for the failed value to be sent again, which fails once more.
  world.Pass(2);
  Answer("", "user.setOption");
  EXPECT_EQ(TakeLog(), "failed ") << "it was sent again";
  set(std::string(25, 'k'), "2");
  // Counted after the newer value was sent. No pack may follow in the next 10 s, so the older
  // value is no longer tried.
  const size_t sent = backend.sent.size();
  world.Pass(10);
  EXPECT_EQ(backend.sent.size(), sent) << "there is a newer value";
  EXPECT_EQ(preferences.AllValues().size(), 2u);
  EXPECT_FALSE(world.TakeErrors().empty());
  // A key has 1 to 25 characters: 25 were accepted above, while none and 26 are refused.
  for (const std::string& key : {std::string(), std::string(26, 'k')})
    EXPECT_THROW(set(key, "1"), framework::ArgumentError);
  // The refused keys left nothing behind: only "seen" and the key of 25 characters are there.
  EXPECT_EQ(preferences.AllValues().size(), 2u);
}

}  // namespace
}  // namespace app
