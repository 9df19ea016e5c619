/*
 * Tests the order in which tasks appear, are completed, are paid and make room for the next ones.
 * The fixture plays as a new player on a server of its own, and sets the mark for completion
 * directly in the record, so a test can walk through all stages without a quest. What comes next
 * is then read from the lists that the commands return.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>
#include <vector>

#include "../Commands.h"
#include "../TestClient.h"

namespace backend {
namespace {

struct ParkTasksTest : testing::Test {
  Server server{{.seed = 1, .project = Project::Duskwater}};
  TestClient client{server.Url()};

  ParkTasksTest() {
    client.CreateUser();
    client.StartSession();
    client.Ask("y_slots.slots");
  }
  Json Tasks() { return client.Ask("y_slots.task.all")["tasks"]; }
  int64_t Money() { return client.Ask("user.profile")["money"].Integer(); }
  static Json::Object Id(int id) { return {{"id", id}}; }
  // Just sets the mark: the player gets neither the item nor the slot that the task is about, and
  // the award has still to be fetched.
  void Complete(int id) { server.Switch("set park.tasks." + std::to_string(id) + ".isCompleted true"); }
};

TEST_F(ParkTasksTest, ATaskIsPaidOnceAndBringsTheNextOnes) {
  const Json first = Tasks();
  ASSERT_EQ(first.Items().size(), 1U);
  EXPECT_TRUE(first.Items()[0]["isNew"].Truth());
  EXPECT_FALSE(client.Ask("y_slots.task.track", Id(1))["tasks"].Items().at(0)["isNew"].Truth());
  EXPECT_EQ(client.CodeOf("y_slots.task.award", Id(1)), WrongRequest) << "it isn't done";
  EXPECT_EQ(client.CodeOf("y_slots.task.award", Id(2)), WrongRequest) << "nobody has asked for it yet";

  Complete(1);
  const int64_t money = Money();
  const Json next = client.Ask("y_slots.task.award", Id(1))["tasks"];
  EXPECT_EQ(Money(), money + first.Items()[0]["rewardInCoins"].Integer());
  EXPECT_EQ(client.CodeOf("y_slots.task.award", Id(1)), WrongRequest) << "it is paid";
  // Stage 2 has three tasks: 2, 3 and 4.
  EXPECT_EQ(next.Items().size(), 3U);
  EXPECT_EQ(next, Tasks());
}

TEST_F(ParkTasksTest, WhatIsDoneAlreadyComesCompleted) {
  server.Switch("set level 3");
  server.Switch("set keysSilver 1");
  client.Ask("y_slots.open", Id(2));  // before anybody asks for it
  Complete(1);
  client.Ask("y_slots.task.award", Id(1));
  // Of stage 2 just task 4 is about a slot. Find 41 and relic 51 aren't there yet, so the other
  // two must still be open.
  for (const Json& task : Tasks().Items()) EXPECT_EQ(task["isCompleted"].Truth(), task["type"] == "openSlot");
}

// There is always something to do, and all that is asked for can be had. What the player has already doesn't
// count for an errand.
TEST_F(ParkTasksTest, ErrandsBeginAnew) {
  server.Switch(R"(set park.finds {"13":5,"22":5,"35":5})");
  std::set<std::string> known;
  const Json all = client.Ask("y_slots.collection.all");
  for (const auto& [level, type] : {std::pair("collections", "item1"), {"collections2", "item2"}})
    for (const Json& collection : all[level].Items())
      for (const Json& item : collection["items"].Items()) known.insert(type + item["id"].Write());
  for (const Json& slot : client.Ask("y_slots.slots")["slots"].Items())
    known.insert("openSlot" + slot["id"].Write());
  std::vector<int> paid;
  // The first ten payments use up the stages before the errands, and the other twenty go through
  // the three errands six times and begin a seventh round.
  while (paid.size() < 30) {
    const Json::Array tasks = Tasks().Items();
    ASSERT_FALSE(tasks.empty());
    for (const Json& task : tasks)
      EXPECT_TRUE(known.contains(task["type"].Text() + task["value"].Write())) << task.Write();
    // Holds for stage 2 and for the start of a round of errands, when all three of them are
    // unpaid. The five of each find set above mustn't complete any.
    if (tasks.size() == 3)
      for (const Json& errand : tasks) EXPECT_FALSE(errand["isCompleted"].Truth());
    const int id = int(tasks[0]["id"].Integer());
    Complete(id);
    client.Ask("y_slots.task.award", Id(id));
    paid.push_back(id);
  }
  // Any three errands in a row are the same three, wherever in a round the count stops.
  EXPECT_EQ(std::set(paid.end() - 3, paid.end()), std::set(paid.end() - 6, paid.end() - 3));
  EXPECT_EQ(std::ranges::count(paid, 1), 1);
}

}  // namespace
}  // namespace backend
