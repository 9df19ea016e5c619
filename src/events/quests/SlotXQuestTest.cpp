/*
 * Checks quests built from JSON: their filled-in text, the share done at each stop of a spin, the
 * call back to a nearly done quest, and a list with unknown kinds in it. Tests that make quests
 * set up a TestWorld first, which also hands out the errors logged meanwhile. The last one only
 * turns winning lines into cells.
 */
#include <gtest/gtest.h>

#include "CellCovers.h"
#include "SlotXQuest.h"
#include "engine/TestWorld.h"
#include "notifications/Notification.h"

namespace events::quests {
namespace {

using framework::JsonObject;

TEST(SlotXQuestTest, FillsItsNumbersIn) {
  const engine::TestWorld world;
  const SlotXQuest quest(JsonObject(
      R"({"type": "win_n_coins_for_m_spins", "goal": 5000, "state": {"spinsLimit": 20, "spinsLeft": 3},
          "description": "Win {objective_count:N0}|in {spins_limit} {@spins_limit:spin,spins}"})"));
  // The bar in the text becomes a line break, and the number picks the word: 20 takes the second,
  // "spins".
  EXPECT_EQ(quest.Description(), "Win 5,000\nin 20 spins");
  EXPECT_EQ(quest.Now().state.spinsLeft, 3);
}

TEST(SlotXQuestTest, EachStopOfASpinHasItsProgress) {
  const engine::TestWorld world;
  SlotXQuest quest(JsonObject(R"({"type": "win_n_coins", "goal": 100, "progress": 5})"));
  EXPECT_FLOAT_EQ(quest.Part(2), 0.05f);
  quest.ApplyProgress(JsonObject(R"({"goal": 100, "progress": [10, 20, 130], "finished": true})"));
  EXPECT_FLOAT_EQ(quest.Part(0), 0.1f);
  EXPECT_FLOAT_EQ(quest.Part(1), 0.2f);
  // The list has three stops, so stop 7 takes the last one: 130 of 100, held down to 1.
  EXPECT_FLOAT_EQ(quest.Part(7), 1);
  EXPECT_FLOAT_EQ(quest.Part(), 1);
  EXPECT_TRUE(quest.IsFinished());
  quest.ApplyQuest(JsonObject(R"({"type": "win_n_coins", "goal": 0, "progress": 3})"));
  EXPECT_FLOAT_EQ(quest.Part(0), 0) << "a goal of nothing is no number";
}

TEST(SlotXQuestTest, CallsThePlayerBackToWhatIsNearlyDone) {
  const engine::TestWorld world;
  SlotXQuest quest(JsonObject(R"({"type": "win_n_coins_for_m_spins", "goal": 100})"));
  // 84 of 100 is too little, 85 is enough. At 90 a quest with no spins left stays silent, while
  // one without a limit calls.
  const std::pair<const char*, bool> cases[] = {
      {R"({"goal": 100, "progress": [84], "state": {"spinsLimit": 20, "spinsLeft": 2}})", false},
      {R"({"goal": 100, "progress": [85], "state": {"spinsLimit": 20, "spinsLeft": 1}})", true},
      {R"({"goal": 100, "progress": [90], "state": {"spinsLimit": 20, "spinsLeft": 0}})", false},
      {R"({"goal": 100, "progress": [90], "state": {}})", true},
      {R"({"goal": 100, "progress": [100], "finished": true})", false}};
  for (const auto& [progress, isNearlyDone] : cases) {
    quest.ApplyProgress(JsonObject(progress));
    bool calls = false;
    notifications::Notification::SetNotifications(nullptr, [&](const auto&...) { calls = true; });
    EXPECT_EQ(calls, isNearlyDone) << progress;
  }
}

TEST(SlotXQuestTest, WhatTheGameDoesNotKnowCostsOnlyThatQuest) {
  engine::TestWorld world;
  const auto quests = SlotXQuest::ParseArray(framework::JsonArray{JsonObject{{"type", "fly_to_the_moon"}},
                                                                  JsonObject{{"type", "Make_N_Spins"}},
                                                                  JsonObject{{"type", "make_n_spins"}}});
  // Names are matched with their capitals, so only the third entry is kept.
  EXPECT_EQ(quests.size(), 1u);
  EXPECT_NE(world.TakeErrors().find("Unknown type: fly_to_the_moon"), std::string::npos);
}

TEST(SlotXQuestTest, LinesAreCountedFromTheirSide) {
  const std::vector<app::SlotWinningPayLine> lines{
      {.leftToRight = true, .line = {0, 1, 2, 1, 0}, .matchIcons = 2},
      {.leftToRight = false, .line = {1, 1, 1, 1, 1}, .matchIcons = 4}};
  // The first line gives columns 0 and 1, the second counts four from the right, columns 4 to 1.
  // Both hold {1, 1}, which is listed once: 2 + 4 matches make 5 cells.
  const std::vector<app::ItemLocation> cells{{0, 0}, {1, 1}, {2, 1}, {3, 1}, {4, 1}};
  EXPECT_EQ(MatchedCells(lines), cells);
}

}  // namespace
}  // namespace events::quests
