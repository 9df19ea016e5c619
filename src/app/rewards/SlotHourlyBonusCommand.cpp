#include "SlotHourlyBonusCommand.h"

#include "app/connection/CommandReply.h"

namespace app {

using framework::JsonObject;

SlotHourlyBonusInfo::SlotHourlyBonusInfo(const JsonObject& data)
    : timeLeft(data.GetInt("timeLeft")),
      coins(data.GetInt64("coins")),
      x2TimeLeft(data.GetInt("x2TimeLeft")) {}

void SlotHourlyBonusCommand::GetInfo(OnSuccess onSuccess, OnError onError) {
  CommandReply::Ask(_serverConnection, "hourlyBonus.configuration", {},
                    CommandReply::Read<SlotHourlyBonusInfo>, std::move(onSuccess), std::move(onError));
}
void SlotHourlyBonusCommand::Claim(OnSuccess onSuccess, OnError onError) {
  CommandReply::Ask(_serverConnection, "hourlyBonus.claim", {}, CommandReply::Read<SlotHourlyBonusInfo>,
                    std::move(onSuccess), std::move(onError));
}

}  // namespace app
