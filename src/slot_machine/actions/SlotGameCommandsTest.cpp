/*
 * Drives the commands of a slot against a test connection, which records the calls and lets a test
 * give each answer by hand. Context stands in for the running game, and Quest shows by its
 * finished flag which reply has reached it. Open asks for a configuration and answers it at once.
 * Where an answer has to come late, a test copies the recorded call, sends something else and then
 * fires the callback of the copy. Incomplete answers leave errors in the world, which those tests
 * take out with TakeErrors.
 */
#include <gmock/gmock.h>

#include "IDuels.h"
#include "SlotGameCommandsBackendInterface.h"
#include "SlotGameContext.h"
#include "app/connection/TestConnection.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"

namespace slot_machine {
namespace {

using framework::JsonObject;

// Both Apply methods overwrite finished with what the reply says, so a test can tell from that
// flag which quest a reply was applied to, and whether an older reply has undone a newer one.
struct Quest : app::ISlotXQuest {
  Quest(int id, bool finished) : id(id), finished(finished) {}
  int Id() const override { return id; }
  app::SlotXQuestTypes Type() const override { return app::SlotXQuestTypes::make_n_spins; }
  bool IsFinished() const override { return finished; }
  void ApplyQuest(const JsonObject& quest) override { finished = quest.GetBoolean("finished"); }
  void ApplyProgress(const JsonObject& progress) override { finished = progress.GetBoolean("finished"); }
  int id;
  bool finished;
};

// Amount is fixed at 500, so that a test can recognise this jackpot in a configuration.
struct Jackpot : app::IJackpotData {
  const std::string& SlotId() const override { return slot; }
  int64_t Amount() const override { return 500; }
  const std::optional<app::JackpotWinner>& Winner() const override { return winner; }

  std::string slot = "Starter";
  std::optional<app::JackpotWinner> winner;
};

// Answers from fields that a test sets freely and records what the commands hand over.
// OnceQuestIsChosen is not overridden, so it behaves as in ISlotGameContext.
struct Context : ISlotGameContext {
  std::shared_ptr<app::ISlotXQuest> quest;
  std::optional<std::string> lastPlayedSlot;
  IJackpotEvent::Bets eventBets;
  std::vector<std::shared_ptr<const app::IJackpotData>> eventJackpots;
  std::vector<int> duelBets;
  std::shared_ptr<const app::IJackpotData> jackpot;
  int firstSpins = 0;
  // Set by a call of SetupQuest even when that passes null, which the quest field alone could not
  // show. Nothing sets it back.
  bool isQuestChosen = false;  // or that there is none

  std::shared_ptr<app::ISlotXQuest> CurrentQuest() const override { return quest; }
  void SetupQuest(std::shared_ptr<app::ISlotXQuest> next) override {
    quest = std::move(next);
    isQuestChosen = true;
  }
  std::optional<std::string> LastPlayedSlot() const override { return lastPlayedSlot; }
  void FireFirstTutorialCompleteEvent() override { ++firstSpins; }
  void UpdateJackpotData(const JsonObject& data) override {
    // The amount of the reply only decides whether there is a jackpot. The one that is kept tells
    // 500, even for the 5 in the answer of Open.
    if (data.GetInt64("amount") > 0) jackpot = std::make_shared<Jackpot>();
  }
  std::shared_ptr<const app::IJackpotData> GetJackpot(const std::string&) const override { return jackpot; }
  IJackpotEvent::Bets GetEventBets() const override { return eventBets; }
  std::vector<std::shared_ptr<const app::IJackpotData>> GetEventJackpots(const std::string&) const override {
    return eventJackpots;
  }
  std::vector<int> GetDuelBets(const std::string&) const override { return duelBets; }
};

// The order of the members matters: commands takes connection and context in its constructor, so
// both have to be declared before it and are destroyed after it.
struct SlotGameCommandsTest : testing::Test {
  engine::TestWorld world;
  app::TestConnection connection;
  std::shared_ptr<Context> context = std::make_shared<Context>();
  SlotGameCommandsBackendInterface commands{connection, context};
  std::shared_ptr<app::SlotConfigurationResult> opened;
  std::string error;

  // The text in more goes behind the state, inside the outer object, so it has to begin with a
  // comma. Neither opened nor error is cleared here: after a failure, opened still holds the
  // result of an earlier call.
  void Open(std::shared_ptr<app::ISlotXQuest> quest, std::string_view more = "") {
    commands.GetSlotConfiguration(
        "Starter", std::move(quest), true, [this](bool, const auto& result) { opened = result; },
        [this](const std::string& text) { error = text; });
    connection.Answer(R"({"token": "t", "configuration": {
        "slot": "Starter", "paytable": [], "paylineMap": [[0]], "paylineMapFreeSpin": [[0]], "reelMap": [[1]],
        "reelMapFreeSpin": [[1]], "availableBets": [1, 2], "jackpotBets": [2], "specialIcons": {},
        "jackpotConfiguration": [{"amount": 5}]}, "state": {"offsets": [0], "map": [[1]]})" +
                      std::string(more) + "}");
  }
  // Reads the latest call only, so it has to be asked before another command is sent. A quest_id
  // of null comes out as the text "null".
  std::string SentQuest() { return connection.calls.back().args["quest_id"].ToString(); }
};

// It is on its way while the scene still loads.
TEST_F(SlotGameCommandsTest, AConfigurationAskedAheadServesItsSlotOnce) {
  const auto quest = std::make_shared<Quest>(7, false);
  // This sends the first call. Open then adds none, and its answer serves the call that is already
  // on its way. The second Open finds nothing asked ahead and sends call 2.
  commands.CacheSlotConfig("Starter", *quest);
  Open(quest);
  EXPECT_EQ(connection.calls.size(), 1u);
  EXPECT_TRUE(opened);
  Open(quest);
  EXPECT_EQ(connection.calls.size(), 2u);

  // From 2 calls to 4: one ahead for Aqua and one by Starter, which can't use the configuration of
  // another slot.
  commands.CacheSlotConfig("Aqua", *quest);
  Open(quest);
  EXPECT_EQ(connection.calls.size(), 4u) << "it was for another slot";

  opened = nullptr;
  // Call 5 is sent ahead and the slot waits for it without a call of its own. When that one fails,
  // the slot sends call 6.
  commands.CacheSlotConfig("Starter", *quest);
  commands.GetSlotConfiguration("Starter", quest, true, nullptr, nullptr);
  connection.Answer("it fails");
  EXPECT_EQ(connection.calls.size(), 6u) << "the slot asks itself then";
}

// The quest is named when the configuration is asked for. Choices and spins are not given one
// here, and still send the id of the quest that was opened last.
TEST_F(SlotGameCommandsTest, QuestGoesWithEveryCommand) {
  Open(nullptr);
  EXPECT_EQ(SentQuest(), "null");
  Open(std::make_shared<Quest>(7, true));
  EXPECT_EQ(SentQuest(), "null") << "it is over";

  const auto quest = std::make_shared<Quest>(7, false);
  Open(quest);
  EXPECT_EQ(SentQuest(), "7");
  EXPECT_EQ(opened->currentQuest, quest);
  EXPECT_EQ(context->quest, quest);
  commands.SlotChoose({.slotName = "Starter"}, nullptr, nullptr);
  EXPECT_EQ(SentQuest(), "7");
  commands.SlotMakeSpin({.slot = "Starter"}, [](const auto&) {}, nullptr);
  EXPECT_EQ(SentQuest(), "7");
  // The spin above was given no token, and the "t" from the configuration is not put in its place.
  EXPECT_TRUE(connection.calls.back().args["token"].IsNull()) << "it has none";
  connection.Answer(R"({"questProgress": {"finished": true}, "spins": [{"offsets": [0], "map": [[1]]}],
                        "user": {"lastActivityAt": "2026-05-01T12:00:00.0000000Z", "xExp": []}})");
  EXPECT_TRUE(quest->finished);

  // Clears the quest that the earlier Open has set. A reply that tells of a quest when the slot
  // was opened without one is then an error, not a new quest.
  context->quest = nullptr;
  Open(nullptr, R"(, "quest": {})");
  EXPECT_EQ(error, "Quest null in ParseSlotConfigurationResult");
  world.TakeErrors();
}

// The project type in the mounted settings changes both the names of the commands and the sign for
// no quest, which is 0 here and not null.
TEST_F(SlotGameCommandsTest, SiblingGamesNameAQuestInCommandsOfTheirOwn) {
  world.assets.Mount("", std::make_unique<engine::TestContent>(engine::TestContent::Files{
                             {"settings/projecttypeholder.json", R"({"projectType": "CobbletonSlots"})"}}));
  const auto last = [this] { return connection.calls.back().command + " " + SentQuest(); };
  Open(nullptr);
  EXPECT_EQ(last(), "x_slots.configuration 0");
  const auto quest = std::make_shared<Quest>(7, false);
  Open(quest);
  EXPECT_EQ(last(), "x_slots.configuration 7");
  // The quest ends after its configuration was read. From then on a choice names no quest, while a
  // spin goes on naming 7.
  quest->finished = true;
  commands.SlotChoose({.slotName = "Starter"}, nullptr, nullptr);
  EXPECT_EQ(last(), "x_slots.choose 0");
  commands.SlotMakeSpin({.slot = "Starter"}, [](const auto&) {}, nullptr);
  EXPECT_EQ(last(), "x_slots.spin 7") << "free spins may be left";
}

// Played takes over the id of a reply, so a late answer for quest 7 that was applied to the quest
// of the next slot would turn its id from 8 to 7.
TEST_F(SlotGameCommandsTest, AnAnswerForASlotThatWasLeftCountsNoMore) {
  struct Played : Quest {
    using Quest::Quest;
    void ApplyQuest(const JsonObject& quest) override { id = quest.GetInt("id"); }
  };
  const auto left = std::make_shared<Played>(7, false), next = std::make_shared<Played>(8, false);
  commands.GetSlotConfiguration("Starter", left, true, nullptr, nullptr);
  // Copied before Open sends its own call, which calls.back() would give from then on.
  const auto late = connection.calls.back();
  // The slot that is entered next has a quest in the first round and none in the second. The same
  // late answer arrives after each.
  for (const auto& quest : {next, std::shared_ptr<Played>()}) {
    context->quest = nullptr;
    Open(quest);
    engine::Fire(late.onRequest, JsonObject{{"quest", JsonObject{{"id", 7}}}});
    EXPECT_EQ(next->id, 8);
  }
}

// The spin belongs to quest 7, and quest 8 is open when its answer comes. The progress has to
// finish 7 and leave 8 alone.
TEST_F(SlotGameCommandsTest, ALateSpinMovesTheQuestOfItsOwnSlot) {
  const auto left = std::make_shared<Quest>(7, false), next = std::make_shared<Quest>(8, false);
  Open(left);
  commands.SlotMakeSpin({.slot = "Starter"}, [](const auto&) {}, nullptr);
  const auto late = connection.calls.back();
  Open(next);
  engine::Fire(late.onRequest, JsonObject{{"questProgress", JsonObject{{"finished", true}}}});
  world.TakeErrors();  // the answer has nothing else
  EXPECT_TRUE(left->finished);
  EXPECT_FALSE(next->finished);
}

// The rules are asked for first but answered last. Their finished = false is older than the spin's
// true, and applying it would undo the progress.
TEST_F(SlotGameCommandsTest, ASpinIsNewerThanRulesThatWereAskedForBeforeIt) {
  const auto quest = std::make_shared<Quest>(7, false);
  Open(quest);
  commands.GetSlotConfiguration("Starter", quest, false, [](bool, const auto&) {}, nullptr);
  const auto late = connection.calls.back();
  commands.SlotMakeSpin({.slot = "Starter"}, [](const auto&) {}, nullptr);
  connection.Answer(R"({"questProgress": {"finished": true}})");
  world.TakeErrors();  // the answer has nothing else
  engine::Fire(late.onRequest, JsonObject{{"quest", JsonObject{{"finished", false}}}});
  EXPECT_TRUE(quest->finished);
}

// No answer is given, so SetupQuest is called or left out while the request is made. The round
// that expects no call has to come first, as isQuestChosen stays true once it is set.
TEST_F(SlotGameCommandsTest, TestersChooseAQuestOnlyWhereASlotBeginsWithoutOne) {
  const auto done = std::make_shared<Quest>(7, true);
  for (const bool isBegin : {true, false}) {
    commands.GetSlotConfiguration("Starter", isBegin ? nullptr : done, isBegin, nullptr, nullptr);
    EXPECT_EQ(context->isQuestChosen, !isBegin);
  }
}

// It was done elsewhere. Some servers never tell of it here.
TEST_F(SlotGameCommandsTest, RulesThatKnowOfAQuestNoMoreHaveNone) {
  const auto quest = std::make_shared<Quest>(7, false);
  Open(quest);
  EXPECT_EQ(opened->currentQuest, quest);
  // The first reply named no quest, and the quest was kept. This one does name it, so the server
  // is known to tell of quests, and a later reply without one means that the quest is gone.
  Open(quest, R"(, "quest": {"id": 7})");
  EXPECT_EQ(opened->currentQuest, quest);
  int asked = 0;
  const auto late = connection.OnLateChange.Connect([&] { ++asked; });
  // Returns how often OnLateChange has fired so far, not how often it did for this spin.
  const auto spin = [&](const char* reply) {
    commands.SlotMakeSpin({.slot = "Starter"}, [](const auto&) {}, nullptr);
    connection.Answer(reply);
    return asked;
  };
  EXPECT_EQ(spin(R"({"questProgress": {}})"), 0);
  EXPECT_EQ(spin("{}"), 1) << "a spin counts no more";
  EXPECT_EQ(spin("{}"), 1) << "not again and again";
  world.TakeErrors();  // the answers have nothing else
  for (int i = 0; i < 2; ++i) {
    Open(quest);
    EXPECT_FALSE(opened->currentQuest);
  }
  // Another quest is doubted anew: by the end of its first Open the count has gone from 1 to 2,
  // and the second Open has no quest.
  const auto other = std::make_shared<Quest>(8, false);
  Open(other);
  EXPECT_EQ(asked, 2) << "it was over before the slot has opened";
  Open(other);
  EXPECT_FALSE(opened->currentQuest);
}

// Traces which bets win: the [1, 2] of the server give way to the 5 of a duel, and that to the 10
// of an event, but only once the event has a jackpot for this slot.
TEST_F(SlotGameCommandsTest, EventsReplaceBets) {
  using Bets = std::vector<int>;
  const auto bets = [this] {
    Open(nullptr);
    return opened->configuration->AvailableBets();
  };
  EXPECT_EQ(bets(), (Bets{1, 2}));
  context->duelBets = {5};
  EXPECT_EQ(bets(), Bets{5});
  context->eventBets = {.available = {10}, .jackpot = {}, .betsWindow = {}};
  EXPECT_EQ(bets(), Bets{5}) << "the event has no jackpots here";
  context->eventJackpots = {std::make_shared<Jackpot>()};
  EXPECT_EQ(bets(), Bets{10});
  EXPECT_EQ(opened->configuration->JackpotBets(), Bets{2}) << "an empty list changes nothing";

  // ASSERT ends the test here if the size is wrong, since the next line would read past the end of
  // an empty list.
  ASSERT_EQ(opened->configuration->jackpotData.size(), 1);
  EXPECT_EQ(opened->configuration->jackpotData[0]->Amount(), 500);
}

// Uses SlotGameContext itself and not Context. It finds the event and the duels through their
// Current(), so they are put in place with SetCurrent. The duels show that a broken feature
// doesn't take a working one with it.
TEST_F(SlotGameCommandsTest, AFeatureThatFailsCostsNoSlot) {
  struct BrokenEvent : IJackpotEvent {
    Bets GetBets() const override { throw std::runtime_error("no bets"); }
    std::vector<std::shared_ptr<const app::IJackpotData>> JackpotsOf(const std::string&) const override {
      throw std::runtime_error("no jackpots");
    }
  };
  struct Duels : IDuels {
    std::vector<int> BetsOf(const std::string& slot) const override {
      return slot == "Starter" ? std::vector{5} : std::vector<int>();
    }
  };
  IJackpotEvent::SetCurrent(std::make_shared<BrokenEvent>());
  IDuels::SetCurrent(std::make_shared<Duels>());
  const SlotGameContext game;
  EXPECT_TRUE(game.GetEventBets().available.empty());
  EXPECT_TRUE(game.GetEventJackpots("Starter").empty());
  EXPECT_THAT(world.TakeErrors(),
              testing::AllOf(testing::HasSubstr("no bets"), testing::HasSubstr("no jackpots")));
  EXPECT_EQ(game.GetDuelBets("Starter"), std::vector{5});
}

// An empty object lacks all that a configuration needs, so reading it would report an error. With
// a null onSuccess it is not read, and none comes.
TEST_F(SlotGameCommandsTest, WhatNobodyWaitsForIsNotRead) {
  commands.GetSlotConfiguration("Starter", nullptr, false, nullptr,
                                [this](const auto& text) { error = text; });
  connection.Answer("{}");
  EXPECT_EQ(error, "");
}

// The count runs over all three rounds, so 1 means that just one of these states is a first spin.
// SlotGameContext gives no value while there is no user data, which is another state than an empty
// name.
TEST_F(SlotGameCommandsTest, VeryFirstSpinIsAnnounced) {
  for (const auto& last : {std::optional<std::string>(), std::optional<std::string>(""),
                           std::optional<std::string>("Starter")}) {
    context->lastPlayedSlot = last;
    commands.SlotMakeSpin({.slot = "Starter"}, nullptr, nullptr);
    connection.Answer("{}");
  }
  EXPECT_EQ(context->firstSpins, 1);
}

}  // namespace
}  // namespace slot_machine
