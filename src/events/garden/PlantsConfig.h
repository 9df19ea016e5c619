#pragma once

#include <functional>
#include <map>

#include "events/kit/TimedEvent.h"

namespace events::garden {

enum BoxType { FREE_BOX_ID = 1, BRONZE_BOX_ID, SILVER_BOX_ID, GOLD_BOX_ID, TUTOR_BOX_ID };

// Plants stand in cells, which count from 1, or wait in the inventory, for which the server says 0. They have
// levels: three of one make one of the next.
struct PlantsConfig : EventState {
  static constexpr int inventoryId = 0;

  app::Countdown nextBox;  // the next free one
  int64_t reward = 0;      // coins in the store when the server told
  int64_t maxReward = 0;
  int64_t minCoinsToCollect = 0;
  std::map<int, int> field;                  // the level in each cell; 0 in an empty one
  std::map<int, int> inventory;              // how many plants of each level wait; all levels are there
  std::map<int, int, std::greater<>> boxes;  // how many of each type wait to be opened, the best first
  std::vector<int> unknownPlants;            // levels that the player has never had
  int tutorStep = 0;
  std::vector<std::string> purchases;  // products that bring boxes
  app::Countdown age;                  // runs down from 0 since the server told
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(PlantsConfig, (EventState), (nextBox, endInFreeBox), (reward, currentMoney),
           (maxReward, limitMoney), (minCoinsToCollect, minCoins), (unknownPlants, notOpenPlants),
           (tutorStep, stepTutor), (purchases, specialOffer))

  int GetFieldCell(int cell) const;  // 0 also for an unknown one
  int CountPlants(int level) const;  // wherever they are
  bool CanUpgrade(int level) const;
  bool IsPlantKnown(int level) const;
  int CountBoxes() const;
  int GetBoxToOpen() const;  // the type of the best one; 0 when none waits

  // With a plant in another place. Who stood there makes room.
  PlantsConfig AfterMove(int level, int from, int to) const;
};

// What a plant of one level bears while it stands in a cell.
struct PlantInfo {
  int level = 0;
  int64_t coinsPerMin = 0;
  int64_t increaseMaxReward = 0;  // how much more the store holds
  DESCRIBE(PlantInfo, (), level, (coinsPerMin, increaseCoins), (increaseMaxReward, increaseCan))
};

// Three plants have become one.
struct MergePlantsConfig {
  int upgradeField = 0;           // where the new one stands
  std::vector<int> deleteFields;  // where each of the others was
  DESCRIBE(MergePlantsConfig, (), upgradeField, deleteFields)
};

struct OpenChestConfig {
  int plant = 0;       // the level of what came out
  bool first = false;  // the player never had one before
  DESCRIBE(OpenChestConfig, (), plant, first)
};

}  // namespace events::garden
