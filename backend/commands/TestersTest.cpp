/*
 * Checks that the testers' commands are refused to ordinary players, and that they do their work
 * for testers. Whether a server has testers is an option at its start, so each test builds its own
 * through Played. The first test goes through the commands of several projects, and the others
 * look at what some of them change.
 */
#include <gtest/gtest.h>

#include "../Commands.h"
#include "../TestClient.h"

namespace backend {
namespace {

// The server must stay declared before the client: members are initialised in this order, and the
// client needs the server's address.
struct Played {
  explicit Played(const Options& options) : server(options), client(server.Url()) {
    client.CreateUser();
    client.StartSession();
  }
  Server server;
  TestClient client;
};

struct Case {
  Project project;
  const char* command;
  Json::Object arguments;
};

// The arguments have to be valid for a fresh player, since each command must also succeed for a
// tester, with code 0.
TEST(TestersTest, OnlyTheyMayDoThis) {
  const Case cases[] = {{Project::Velmora, "test.availableSplits", {}},
                        {Project::Velmora, "test.updateProfile", {{"split_id", 1}}},
                        {Project::Velmora, "test.updateMissions", {{"easy", true}}},
                        {Project::Velmora, "hourlyBonus.debugAddX2", {{"secondsX2", 10}}},
                        {Project::Cobbleton, "x_slots.debug.quests", {{"slot", "Starter"}}},
                        {Project::Cobbleton, "x_slots.debug.set", {{"quest_id", 1'000'000}}},
                        {Project::Duskwater, "x_slots.debug.quests", {{"slot", "Indians"}}},
                        {Project::Duskwater, "x_slots.debug.set", {{"quest_id", 1003}, {"replace", true}}},
                        {Project::Duskwater, "y_slots.debug.openSlot", {{"slotId", 2}}},
                        {Project::Duskwater, "y_slots.debug.finishTask", {{"taskId", 1}}},
                        {Project::Duskwater, "y_slots.debug.addItems", {{"itemId", 11}, {"addCount", 1}}},
                        {Project::Duskwater, "y_slots.debug.changeTokens", {{"token", -1}, {"amount", 5}}},
                        {Project::Duskwater, "y_slots.debug.changePredictions", {{"seconds", 60}}},
                        {Project::Duskwater, "calendar.changeDay", {{"seconds", 5}}},
                        {Project::Duskwater, "calendar.resetDay", {}}};
  for (const auto& [project, command, arguments] : cases) {
    SCOPED_TRACE(command);
    // Both servers are new for each case, so no command finds what an earlier one has changed.
    Played players({.project = project}), testers({.project = project, .hasTesters = true});
    // Send returns the whole reply, in which the text of the refusal can be looked for; CodeOf
    // would give the number alone.
    const Json refused = players.client.Send(command, arguments);
    EXPECT_NE(refused.Write().find("Only testers may do this"), std::string::npos) << refused.Write();
    EXPECT_EQ(testers.client.CodeOf(command, arguments), 0);
  }
}

TEST(TestersTest, TheyChangeTheirDay) {
  Played game({.hasTesters = true});
  game.server.Switch("set level 5");
  game.client.Ask("test.updateMissions", Json::Object{{"easy", true}});
  const Json missions = game.client.Ask("mission.configuration");
  // Easy missions are one step short of done: one with an objective of 20 stands at 19.
  for (const Json& mission : missions["missions"].Items())
    EXPECT_EQ(mission["progress"].Integer(), mission["objectiveCount"].Integer() - 1);
  game.client.Ask("hourlyBonus.debugAddX2", Json::Object{{"secondsX2", 10}});
  // The seconds add up, 10 and 30, instead of the second call replacing the first.
  EXPECT_EQ(game.client.Ask("hourlyBonus.debugAddX2", Json::Object{{"secondsX2", 30}})["x2TimeLeft"], 40);
}

TEST(TestersTest, TheyOpenAnySlotOfTheParkAndPlayAnyQuest) {
  Played game({.project = Project::Duskwater, .hasTesters = true});
  game.client.Ask("y_slots.debug.openSlot", Json::Object{{"slotId", 3}});
  game.client.Ask("x_slots.debug.set", Json::Object{{"quest_id", 3004}, {"replace", true}});
  // Slots are numbered from 1 but listed from 0, so slot 3 is at 2.
  const Json slot = game.client.Ask("y_slots.slots")["slots"].Items().at(2);
  EXPECT_TRUE(slot["isAvailable"].Truth());
  EXPECT_EQ(slot["quest"]["id"], 3004);
  // Ids that belong to no quest, among them both ends of the thousand in which 1003 is a quest.
  for (const int wrong : {0, 1000, 1999, 9001})
    EXPECT_EQ(game.client.CodeOf("x_slots.debug.set", Json::Object{{"quest_id", wrong}}), WrongRequest)
        << wrong;
}

}  // namespace
}  // namespace backend
