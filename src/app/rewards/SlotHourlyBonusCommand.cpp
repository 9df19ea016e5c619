/*
 * Sends the two requests of the hourly bonus. Both replies are read as the same record, so after a
 * claim the caller can renew its countdown without calling GetInfo.
 */
#include "SlotHourlyBonusCommand.h"

#include "app/connection/CommandReply.h"

namespace app {

void SlotHourlyBonusCommand::GetInfo(OnSuccess onSuccess, OnError onError) {
  CommandReply::Ask(_serverConnection, "hourlyBonus.configuration", {},
                    CommandReply::Read<SlotHourlyBonusInfo>, std::move(onSuccess), std::move(onError));
}
void SlotHourlyBonusCommand::Claim(OnSuccess onSuccess, OnError onError) {
  CommandReply::Ask(_serverConnection, Change("hourlyBonus.claim"), {},
                    CommandReply::Read<SlotHourlyBonusInfo>, std::move(onSuccess), std::move(onError));
}

}  // namespace app
