/*
 * Tests the presenter's rules on states written as JSON, with no window opened and no duel
 * started. Read turns the text into a state, and Tell also hands it to the presenter, replacing
 * the one before. The cases cover the chosen fee, the bet of the next duel, duels that outlast the
 * offer, and news that arrive late.
 */
#include <gtest/gtest.h>

#include "OneVsOnePresenter.h"
#include "app/features/LateNews.h"
#include "engine/TestWorld.h"

namespace events::duel {
namespace {

struct OneVsOnePresenterTest : testing::Test {
  // Stands before duels, so that the world is made first and outlives the presenter, which raises
  // its events there.
  engine::TestWorld world;
  OneVsOnePresenter duels{{.configuration = "event121.config"}};

  static OneVSOneConfig Read(const std::string& config) {
    const framework::JsonObject record(config), reply("{}");
    auto state = record.ToObject<OneVSOneConfig>();
    // Comes after ToObject, because it looks for active duels among the tourneys read there.
    state.ReadAround(record, reply);
    return state;
  }
  void Tell(const std::string& config) {
    duels.SetState(std::make_shared<const OneVSOneConfig>(Read(config)));
  }
};

TEST_F(OneVsOnePresenterTest, TheChosenFeeStaysWithinThoseThatAreOffered) {
  // No state has been told yet, so there is no fee to point at.
  EXPECT_EQ(-1, duels.CurrentFeeIndex());
  EXPECT_EQ(0, duels.WillWinCoins());
  Tell(R"({"endInEvent": 100, "entryFees": [1000, 5000, 20000], "winMultiplier": 2})");
  EXPECT_EQ(2000, duels.WillWinCoins());
  duels.ChooseFee(-1);
  EXPECT_EQ(0, duels.CurrentFeeIndex());
  duels.ChooseFee(5);
  // 5 is cut to the last index, 2, and 20,000 * 2 is the prize.
  EXPECT_EQ(40000, duels.WillWinCoins());
  Tell(R"({"endInEvent": 100, "entryFees": [1000, 5000], "winMultiplier": 2})");
  // Index 2 is still chosen, but the list now ends at 1.
  EXPECT_EQ(5000, duels.CurrentFee());
  Tell(R"({"endInEvent": 100})");
  EXPECT_EQ(0, duels.CurrentFee());
  EXPECT_FALSE(duels.IsOffered());
}

TEST_F(OneVsOnePresenterTest, TellsTheBetOfTheNextDuel) {
  Tell(R"({"endInEvent": 100, "entryFees": [1000, 20000], "betsOfFees": [[1, 2, 5], [20, 40, 100]]})");
  // 300 coins are left; 3 a line is nearest to 2, and 2 * 10 lines make 20.
  EXPECT_EQ(20, duels.TotalBetOfNext(1300, 10));    // a tenth of what the fee leaves is 3 a line
  EXPECT_EQ(50, duels.TotalBetOfNext(100000, 10));  // the highest there is
  duels.ChooseFee(1);
  // 4,000 left give exactly 40 a line.
  EXPECT_EQ(400, duels.TotalBetOfNext(24000, 10));
  // The stake is -195 a line, so the lowest bet, 20, is taken.
  EXPECT_EQ(200, duels.TotalBetOfNext(500, 10));  // who can't pay the fee
  Tell(R"({"endInEvent": 100, "entryFees": [1000, 20000]})");
  EXPECT_EQ(0, duels.TotalBetOfNext(24000, 10));
}

TEST_F(OneVsOnePresenterTest, ADuelOutlivesItsEvent) {
  Tell(R"({"endInEvent": 0, "entryFees": [1000], "availableBets": [10], "tourneys": [
           {"id": 7, "slot": "Starter", "isActive": true, "endInTourney": 90000}, {"id": 8, "slot": "Aqua"}]})");
  EXPECT_FALSE(duels.IsOffered());
  ASSERT_TRUE(duels.ActiveIn("Starter"));
  EXPECT_FALSE(duels.ActiveIn("Starter")->IsOver());
  EXPECT_NEAR(90, duels.ActiveIn("Starter")->endIn.Left(), 0.1);
  EXPECT_FALSE(duels.ActiveIn("Aqua"));  // only offered
}

TEST_F(OneVsOnePresenterTest, OldNewsAreAged) {
  const auto readAfter = [&](double seconds) {
    // Has to live while Read runs, as it makes the news count as that many seconds old.
    const app::LateNews late(world.Now().real - seconds);
    return Read(R"({"endInEvent": 100, "tourneys": [
                    {"slot": "Starter", "isActive": true, "endInTourney": 10000}, {"slot": "Aqua", "isActive": true}]})");
  };
  const auto state = readAfter(2.5);
  EXPECT_NEAR(97.5, state.offeredFor.Left(), 0.1);
  EXPECT_NEAR(7.5, state.GetTourney("Starter")->endIn.Left(), 0.1);
  const auto old = readAfter(30);
  // 10 s less 30 s would be below zero, but a positive time is held at 0.1. Aqua has no end at
  // all, which reads as 0 and so as over.
  EXPECT_FALSE(old.GetTourney("Starter")->IsOver());  // that is the server's word
  EXPECT_TRUE(old.GetTourney("Aqua")->IsOver());
}

}  // namespace
}  // namespace events::duel
