/*
 * Tests when an answer makes an event of the open slot, and which quests count as its own. The
 * first test only reads records against a small list of slots; the second plays the event through
 * on the test server, from one quest to the next and to the end.
 */
#include <gtest/gtest.h>

#include "OpenToAllXPresenter.h"
#include "app/services/TestGame.h"
#include "engine/content/TestContent.h"

namespace sibling::quest_map {
namespace {

using framework::JsonObject;

TEST(OpenToAllXTest, WithoutASlotAndAQuestThatTheGameKnowsThereIsNoEvent) {
  engine::TestWorld world;
  // Aqua is the only slot known here, so any other name has to fail.
  world.assets.Mount("", std::make_unique<engine::TestContent>(engine::TestContent::Files{
                             {"settings/slotgameslotsinfo.json", R"({"slotsInfo": [{"slotId": "Aqua"}]})"}}));
  const auto isRunning = [](const std::string& quest, const std::string& slot = "Aqua") {
    return JsonObject(R"({"slotId":")" + slot + R"(","endIn":60)" + quest + "}")
               .ToObject<OpenToAllXConfig>()
               .endIn.Left() > 0;
  };
  // Left open after the type: each check below adds a type with its closing brace, or leaves out
  // the quest altogether.
  const std::string quest =
      R"(,"quest":{"id":7,"slot":"Aqua","goal":1,"progress":0,"description":"","reward":{},"type":")";
  EXPECT_TRUE(isRunning(quest + "make_n_spins\"}"));
  EXPECT_FALSE(isRunning(quest + "make_n_spins\"}", "Unknown"));
  EXPECT_FALSE(isRunning(quest + "sleep\"}"));
  EXPECT_FALSE(isRunning(""));
  EXPECT_NE(world.TakeErrors(), "") << "the log tells of it";
}

// A purchase in the slot brings another state with another quest.
TEST(OpenToAllXTest, AQuestBelongsToTheEventWhateverCameAfterIt) {
  backend::Server server{{.seed = 1, .project = backend::Project::Cobbleton}};
  app::TestGame game(server, "cobbleton");
  auto& event = app::PresenterOf<OpenToAllXPresenter>();
  const auto ask = [&] {
    event.RequestConfig();
    // Twenty steps of 0.1 give the answer time to arrive.
    for (int i = 0; i < 20; ++i) game.world.Step(0.1);
  };
  server.Switch("set events.openSlot 3600");
  ask();
  // Kept on its own, since Now() moves on to other states.
  const auto first = event.Now().quest;
  server.Switch("set openQuests." + std::to_string(first->Id()) + ".finished true");
  ask();
  EXPECT_NE(event.Now().quest->Id(), first->Id());
  server.Switch("set events.openSlot 0");
  ask();
  EXPECT_FALSE(event.Running());
  // Neither a later quest nor the end of the event takes the first one out of it.
  EXPECT_TRUE(event.IsQuestOfEvent(*first));
}

}  // namespace
}  // namespace sibling::quest_map
