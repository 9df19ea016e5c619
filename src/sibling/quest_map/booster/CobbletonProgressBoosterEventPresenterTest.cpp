/*
 * Tests how boosters are read from JSON, and how the presenter moves on to the next booster when
 * the first one's time is up. The second test runs against a simulated server and moves the game's
 * time by hand, in steps of a tenth of a second.
 */
#include <gtest/gtest.h>

#include "CobbletonProgressBoosterEventPresenter.h"
#include "app/services/TestGame.h"

namespace sibling::quest_map {
namespace {

using Presenter = CobbletonProgressBoosterEventPresenter;

TEST(CobbletonProgressBoosterEventPresenterTest, ReadsWhatItKnowsOfBoosters) {
  const engine::TestWorld world;
  // The null entry is dropped, so index 0 is the booster with id 4, whose xp is read into mode.
  const auto config = framework::JsonObject(R"({"active":[null,{"id":4,"xp":3,"type":"balloon"}]})")
                          .ToObject<CQProgressBoosterEventConfig>();
  ASSERT_EQ(config.activeList.size(), 1u);
  EXPECT_EQ(config.GetActiveBooster(0)->mode, 3);
  EXPECT_EQ(config.GetActiveBooster(0)->type, CQProgressBoosterType::Undefined);
  EXPECT_FALSE(config.GetActiveBooster(1));
  EXPECT_FALSE(config.payment);
}

// Icons and banners go with the time that is over, and the server is asked what is next.
TEST(CobbletonProgressBoosterEventPresenterTest, TheNextOneFollowsOnceTheFirstHasBurntOut) {
  backend::Server server{{.seed = 1, .project = backend::Project::Cobbleton}};
  app::TestGame game(server, "cobbleton");
  Presenter& boosters = Presenter::Current();
  const std::string end = std::to_string(int64_t(game.world.Now().utc) + 600);
  server.Switch(R"(set questBoosters {"last":2,"all":[{"id":1,"duration":600,"until":)" + end + R"(},{"id":2}]})");
  boosters.RequestConfig();
  for (int i = 0; i < 20; ++i) game.world.Step(0.1);
  ASSERT_TRUE(boosters.First());
  EXPECT_EQ(boosters.First()->id, 1);
  // The server changes first, so that the question asked after the end finds only the second
  // booster.
  server.Switch(R"(set questBoosters.all [{"id":2}])");
  auto over = std::make_shared<CQProgressBoosterEventConfig>(boosters.Now());
  // One second remains, and the presenter waits another before it asks. The 40 steps below make
  // four seconds, which leaves about two for the answer.
  over->activeList[0].endIn = 1;
  boosters.SetState(Presenter::State(std::shared_ptr<const CQProgressBoosterEventConfig>(over)));
  for (int i = 0; i < 40; ++i) game.world.Step(0.1);
  ASSERT_TRUE(boosters.First());
  EXPECT_EQ(boosters.First()->id, 2);
}

}  // namespace
}  // namespace sibling::quest_map
