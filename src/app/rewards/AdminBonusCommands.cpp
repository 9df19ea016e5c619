/*
 * Asks the server for the waiting gift and claims it, both over the connection that the command
 * holds. The query turns the reply's adminBonus object into a Bonus::Link, while a claim succeeds
 * without any data.
 */
#include "AdminBonusCommands.h"

#include "app/connection/CommandReply.h"
#include "app/services/ISlotGameInterface.h"

namespace app {

using framework::JsonObject;

static const SharedCommands<IClaimAdminBonus> claimAdminBonus(MakeCommands<ClaimAdminBonusCommand>);

void GetAdminBonusConfigurationCommand::GetAdminBonusConfiguration(
    std::function<void(Bonus::Link)> onSuccess, std::function<void(const std::string& error)> onError) {
  // A reply without adminBonus gives a null link, and that still counts as success.
  const auto read = [](const JsonObject& data) {
    return Bonus::ParseAdminBonus(data.GetObject("adminBonus"));
  };
  CommandReply::Ask(_serverConnection, "adminBonus.configuration", {}, read, std::move(onSuccess),
                    std::move(onError));
}

void ClaimAdminBonusCommand::ClaimAdminBonus(std::function<void()> onSuccess,
                                             std::function<void(const std::string& error)> onError) {
  CommandReply::Tell(_serverConnection, Change("adminBonus.claim"), {}, std::move(onSuccess),
                     std::move(onError));
}

}  // namespace app
