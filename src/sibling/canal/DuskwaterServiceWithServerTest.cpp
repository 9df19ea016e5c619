/*
 * Reads lists with some entries the game can't use, to see that only those are lost, and counts
 * how often a failing question is asked.
 */
#include <gtest/gtest.h>

#include "DwSlots.h"
#include "app/services/TestGame.h"
#include "sibling/canal/collections/DwCollections.h"
#include "sibling/canal/quests/DwBoosters.h"
#include "sibling/canal/tasks/DwTasks.h"

namespace sibling::canal {
namespace {

template <class List>
List Read(const char* reply) {
  return framework::JsonObject(reply).ToObject<List>();
}

TEST(DuskwaterServiceWithServerTest, WhatIsNewerThanTheGameCostsNothingElse) {
  engine::TestWorld world;
  // The game knows no task of type "photo", so only the second is left.
  const auto tasks = Read<DwTaskList>(
      R"({"tasks":[{"id":1,"heroId":1,"type":"photo"},{"id":2,"heroId":1,"type":"item1"}]})");
  ASSERT_EQ(tasks.tasks.size(), 1u);
  EXPECT_EQ(tasks.tasks[0].id, 2);

  // The first slot is available but has no quest, and the second has one of an unknown type. The
  // third is closed and needs none.
  const auto slots = Read<DwSlotList>(
      R"({"slots":[{"id":1,"isAvailable":true},{"id":2,"isAvailable":true,"quest":{"type":"sing"}},{"id":3}]})");
  ASSERT_EQ(slots.slots.size(), 1u);
  EXPECT_EQ(slots.slots[0].id, 3);

  const auto collections = Read<DwCollectionList>(
      R"({"collections":[{"id":1,"items":[]},{"id":2,"items":[{"id":3}]}],"collections2":[]})");
  ASSERT_EQ(collections.collections.size(), 1u);
  EXPECT_EQ(collections.collections[0].id, 2);
  // What was left out still has to show in the log.
  EXPECT_FALSE(world.TakeErrors().empty());
}

// As any feature's: at once, and after 3, 6, 12, 24 and 30 seconds.
TEST(DuskwaterServiceWithServerTest, AQuestionThatAlwaysFailsCostsLittle) {
  backend::Server server{{.project = backend::Project::Duskwater}};
  app::TestGame game{server, "duskwater"};
  server.Switch("fail booster.config 500");
  DwBoosters::Current().RequestConfig();
  // Even one after the other the waits add up to 75 seconds, so 100 cover all six tries.
  game.world.Pass(100);
  const std::string errors = game.world.TakeErrors();
  int asked = 0;
  // Each failed try names the command once in the errors. Moving on by one keeps the search from
  // finding the same place forever.
  for (size_t at = 0; (at = errors.find("booster.config", at)) != errors.npos; ++at) ++asked;
  EXPECT_EQ(asked, 6);
}

}  // namespace
}  // namespace sibling::canal
