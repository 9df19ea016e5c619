#pragma once

#include <optional>

#include "app/connection/CommandReply.h"
#include "app/connection/ConstantCommandReccurring.h"
#include "app/player/UserSlots.h"

namespace events {

// A task of the day in one slot machine.
struct MissionData {
  int id = 0;
  std::string name;     // what to do, with a place for "objective_count"
  bool isDone = false;  // and its reward was taken
  int64_t task = 0;
  int64_t progress = 0;
  int64_t coinsReward = 0;
  int64_t expReward = 0;
  bool isComplete = false;  // the reward can be taken
  std::string slotId;
  std::string itemIcon;
  std::optional<app::SlotAvailabilityInfo> slotInfo;  // none when the lobby doesn't have that slot
  DESCRIBE(MissionData, (), id, (name, description), (isDone, isClaimed), (task, objectiveCount), progress,
           (coinsReward, rewardInCoins), (expReward, rewardInExp), (isComplete, isFinished), (slotId, slot),
           (itemIcon, icon))
};
using IMissionData = const MissionData;

// The missions of the day, and what doing them all gives.
struct MissionsConfigResult {
  int id = 0;
  std::vector<MissionData> missions;
  int64_t coinsReward = 0;
  int64_t expReward = 0;
  int rewardInCollectionPacks = 0;
  bool isComplete = false;
  bool isClaimed = false;
  int endIn = 0;  // seconds from the reply on
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(MissionsConfigResult, (), id, missions, (coinsReward, rewardInCoins), (expReward, rewardInExp),
           rewardInCollectionPacks, (isComplete, isFinished), isClaimed, (endIn, timeToNextDay))
};
using IMissionsConfigResult = const MissionsConfigResult;

class IMissionsFeature {
 public:
  using OnConfig = std::function<void(std::shared_ptr<IMissionsConfigResult>)>;

  virtual ~IMissionsFeature() = default;
  virtual void GetMissionsConfig(const app::UserSlots* userSlots, OnConfig onSuccess,
                                 app::CommandReply::OnError onError) = 0;
  // Of a mission, or of the whole day by the id of the day's missions.
  virtual void TakeMissionReward(int id, std::function<void()> onSuccess,
                                 app::CommandReply::OnError onError) = 0;
};

class GetMissionsConfigCommand : public app::ConstantCommandReccurring, public IMissionsFeature {
 public:
  explicit GetMissionsConfigCommand(app::IServerConnection& serverConnection)
      : ConstantCommandReccurring("mission.configuration", serverConnection) {}

  void GetMissionsConfig(const app::UserSlots* userSlots, OnConfig onSuccess,
                         app::CommandReply::OnError onError) override;
  void TakeMissionReward(int id, std::function<void()> onSuccess,
                         app::CommandReply::OnError onError) override;

 private:
  framework::JsonObject GetArgs() const override;
};

// Missions for a game without a server: there are none, and any reward is taken.
class GetMissionsConfigCommandStub : public IMissionsFeature {
 public:
  void GetMissionsConfig(const app::UserSlots*, OnConfig onSuccess, app::CommandReply::OnError) override {
    engine::Fire(onSuccess, nullptr);
  }
  void TakeMissionReward(int, std::function<void()> onSuccess, app::CommandReply::OnError) override {
    engine::Fire(onSuccess);
  }
};

}  // namespace events
