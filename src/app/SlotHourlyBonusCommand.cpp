/*
 * Asks for the hourly bonus and claims it. Both commands answer with the same record, so GetInfo
 * and Claim differ just in the command name they give to Call.
 */
#include "SlotHourlyBonusCommand.h"

#include "CommandReply.h"

namespace app {

using framework::JsonObject;

SlotHourlyBonusInfo::SlotHourlyBonusInfo(const JsonObject& data)
    : timeLeft(data.GetInt("timeLeft")),
      coins(data.GetInt64("coins")),
      x2TimeLeft(data.GetInt("x2TimeLeft")) {}

void SlotHourlyBonusCommand::GetInfo(OnSuccess onSuccess, OnError onError) {
  Call("hourlyBonus.configuration", std::move(onSuccess), std::move(onError));
}
void SlotHourlyBonusCommand::Claim(OnSuccess onSuccess, OnError onError) {
  Call("hourlyBonus.claim", std::move(onSuccess), std::move(onError));
}

void SlotHourlyBonusCommand::Call(std::string_view command, OnSuccess onSuccess, OnError onError) {
  const auto read = [](const JsonObject& data) { return std::make_shared<ISlotHourlyBonusInfo>(data); };
  // An exception while reading the reply ends in onError too, which is why it is copied into the
  // first handler and not moved.
  _serverConnection.CallWithSession(command, JsonObject(),
                                    CommandReply::Success(read, std::move(onSuccess), onError),
                                    CommandReply::Failure(onError));
}

}  // namespace app
