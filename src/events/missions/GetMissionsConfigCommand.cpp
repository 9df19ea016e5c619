/*
 * Asks the server for the missions of the day and claims their rewards through "mission.claim". A
 * reply is read into a MissionsConfigResult, each mission gets the slotInfo of its slot, and the
 * caller receives the whole as a shared constant.
 */
#include "GetMissionsConfigCommand.h"

#include "app/connection/RequireMembers.h"

namespace events {

using namespace app;
using framework::Json;
using framework::JsonObject;

void MissionsConfigResult::OnRead(const JsonObject& reply) { RequireMembers(reply, {"missions"}); }

void GetMissionsConfigCommand::GetMissionsConfig(const UserSlots* userSlots, OnConfig onSuccess,
                                                 CommandReply::OnError onError) {
  // Thrown before anything is requested, so a null never reaches onError.
  if (!userSlots) throw framework::ArgumentNullError("userSlots");
  // The slots are copied into the reader, since it runs on the reply, when the caller's pointer
  // may no longer hold.
  const auto read = [slots = *userSlots](const JsonObject& data) {
    auto config = data.ToObject<MissionsConfigResult>();
    for (MissionData& mission : config.missions)
      if (const SlotAvailabilityInfo* slot = slots.GetSlotInfo(mission.slotId)) mission.slotInfo = *slot;
    return std::make_shared<IMissionsConfigResult>(std::move(config));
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
  // With no known slots a null is sent, not an empty list.
  return {{"colored", true}, {"slots", slots.empty() ? Json() : Json(slots)}};
}

}  // namespace events
