/*
 * Answers the daily missions, and builds the test description that other code can ask for through
 * the header. Configure takes that description with all missions complete and writes over it which
 * rewards were taken in this world. Claim is what records them, first by mission and then for the
 * day as a whole.
 */
#include "OfflineMissions.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "debug/OfflineServer.h"
#include "engine/World.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

namespace {

// Missions have the ids 10, 11 and 12; the id 0 stands for the day itself, both in its description
// and in a claim.
constexpr int missions = 3, firstId = 10, wholeDay = 0;

// All are complete. The toy slot gives what is left once each reward was taken.
struct Day {
  std::array<bool, missions> isTaken{};
  bool isClaimed = false;
};
const engine::PerWorld<Day> today;

JsonObject Configure(const JsonObject&) {
  JsonObject day = DescribeTestMissions(missions, 0);
  JsonArray marked;
  size_t number = 0;
  // The counter pairs the missions with their flags by position, which works because
  // DescribeTestMissions lists them by rising id, the same order that Claim uses for its index.
  for (const JsonObject& mission : day.GetArray("missions").AsObjects()) {
    JsonObject one = mission;
    one.SetBoolean("isClaimed", today->isTaken[number++]);
    marked.Add(one);
  }
  day.SetArray("missions", marked);
  day.SetBoolean("isClaimed", today->isClaimed);
  return day;
}

JsonObject Claim(const JsonObject& arguments) {
  const int id = arguments.GetInt("id", -1);
  if (id == wholeDay) {
    // The day counts as claimed once all three missions were taken; an earlier claim leaves it
    // open.
    today->isClaimed = std::ranges::all_of(today->isTaken, std::identity());
    return {{"rewards", JsonArray{JsonObject{{"type", "coins"}, {"amount", 10'000}},
                                  JsonObject{{"type", "exp"}, {"amount", 20'000}},
                                  JsonObject{{"type", "cards"}, {"amount", 3}}}}};
  }
  // A missing id arrives as -1 and is refused here too. For a valid one the distance from the
  // first id is the index: 11 marks the second flag.
  if (id < firstId || id >= firstId + missions) throw std::invalid_argument("No such mission");
  today->isTaken[size_t(id - firstId)] = true;
  return {};
}

const OfflineFeature feature("missions", {{"mission.configuration", Configure}, {"mission.claim", Claim}});

}  // namespace

// Both numbers count from the start of the list. With 2 complete and 1 done, the first mission is
// finished and claimed, the second is finished, the third is neither. The day is claimed when both
// numbers reach three.
JsonObject DescribeTestMissions(int complete, int done) {
  JsonArray list;
  for (int i = 0; i < missions; ++i)
    list.Add(JsonObject{{"id", firstId + i},
                        {"description", "Description " + std::to_string(i)},
                        {"isClaimed", i < complete && i < done},
                        {"objectiveCount", 10'000},
                        {"progress", 8002 + i},
                        {"rewardInCoins", 100'000},
                        {"rewardInExp", 1'000'000},
                        {"isFinished", i < complete},
                        {"slot", "Musketeers"},
                        {"icon", ""}});
  return {{"id", wholeDay},
          {"missions", list},
          {"rewardInCoins", 100'000},
          {"rewardInExp", 10'000'000},
          {"rewardInCollectionPacks", 1},
          {"isFinished", complete > 0},
          {"isClaimed", complete >= missions && done >= missions},
          {"timeToNextDay", 10}};
}

}  // namespace debug
