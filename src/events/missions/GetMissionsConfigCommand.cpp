#include "GetMissionsConfigCommand.h"

#include "app/connection/RequireMembers.h"

namespace app {

using framework::Json;
using framework::JsonObject;

MissionData::MissionData(const JsonObject& data, const UserSlots& userSlots)
    : id(data.GetInt("id")),
      name(data.GetString("description")),
      isDone(data.GetBoolean("isClaimed")),
      task(data.GetInt64("objectiveCount")),
      progress(data.GetInt64("progress")),
      coinsReward(data.GetInt64("rewardInCoins")),
      expReward(data.GetInt64("rewardInExp")),
      isComplete(data.GetBoolean("isFinished")),
      slotId(data.GetString("slot")),
      itemIcon(data.GetString("icon")) {
  if (const SlotAvailabilityInfo* slot = userSlots.GetSlotInfo(slotId)) slotInfo = *slot;
}

MissionsConfigResult::MissionsConfigResult(const JsonObject& data, const UserSlots& userSlots)
    : id(data.GetInt("id")),
      coinsReward(data.GetInt64("rewardInCoins")),
      expReward(data.GetInt64("rewardInExp")),
      rewardInCollectionPacks(data.GetInt("rewardInCollectionPacks")),
      isComplete(data.GetBoolean("isFinished")),
      isClaimed(data.GetBoolean("isClaimed")),
      endIn(data.GetInt("timeToNextDay")) {
  RequireMembers(data, {"missions"});
  for (const JsonObject& mission : data.GetArray("missions").AsObjects())
    missions.emplace_back(mission, userSlots);
}

void GetMissionsConfigCommand::GetMissionsConfig(const UserSlots* userSlots, OnConfig onSuccess,
                                                 CommandReply::OnError onError) {
  if (!userSlots) throw framework::ArgumentNullError("userSlots");
  const auto read = [slots = *userSlots](const JsonObject& data) {
    return std::make_shared<IMissionsConfigResult>(data, slots);
  };
  GetConstantData(CommandReply::Success(read, std::move(onSuccess), onError), CommandReply::Failure(onError));
}

void GetMissionsConfigCommand::TakeMissionReward(int id, std::function<void()> onSuccess,
                                                 CommandReply::OnError onError) {
  CommandReply::Tell(_serverConnection, "mission.claim", {{"id", id}, {"noExp", true}}, std::move(onSuccess),
                     std::move(onError));
}

JsonObject GetMissionsConfigCommand::GetArgs() const {
  const std::vector<std::string> slots = SlotGameSlotsInfo::Current().GetKnownSlots();
  return {{"colored", true}, {"slots", slots.empty() ? Json() : Json(slots)}};
}

}  // namespace app
