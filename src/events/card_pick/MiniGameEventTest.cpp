/*
 * Checks on hand-written JSON states which rewards a game still has to give out, and in which
 * order.
 */
#include <gtest/gtest.h>

#include "MiniGameEvent.h"
#include "engine/TestWorld.h"

namespace events::card_pick {
namespace {

using enum app::ResourceType;

MiniGameEventConfig Read(const std::string& state) {
  return framework::JsonObject(state).ToObject<MiniGameEventConfig>();
}

TEST(MiniGameEventTest, CoinsComeFirstAndThenBoostersByTheirType) {
  engine::TestWorld world;
  const auto state = Read(
      R"({"rewards": [{"booster": {"type": 4, "duration": 9}}, {"coins": 500}, {"booster": {"type": 2, "duration": 8}}]})");
  EXPECT_EQ(state.RewardsToCollect(), (ui::Rewards{{Coins, 500}, {X2Exp, 8, 2}, {X2Exp, 9, 4}}));
}

TEST(MiniGameEventTest, NothingIsLeftOfALostGameNorOfOneThatIsWon) {
  engine::TestWorld world;
  EXPECT_TRUE(
      Read(R"({"level": 3, "needPurchase": true, "rewards": [{"coins": 5}]})").RewardsToCollect().empty());
  // Left open so that both cases share level and rewards and differ only in the card picked: a
  // repeat of the 5 coins leaves nothing to collect, an end card leaves them.
  const std::string won = R"({"level": 1, "rewards": [{"coins": 5}], "choiceResult": {"reward": )";
  EXPECT_TRUE(Read(won + R"({"coins": 5}}})").RewardsToCollect().empty());
  EXPECT_FALSE(Read(won + R"({"end": true}}})").RewardsToCollect().empty());
}

}  // namespace
}  // namespace events::card_pick
