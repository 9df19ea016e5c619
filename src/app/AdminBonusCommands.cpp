/*
 * Sends the two commands of the admin bonus and turns their replies into callbacks. The
 * configuration is parsed into a Bonus::Link, while a claim just reports that it succeeded and
 * ignores what the reply contains.
 */
#include "AdminBonusCommands.h"

#include "CommandReply.h"
#include "ISlotGameInterface.h"

namespace app {

using framework::JsonObject;

static const SharedCommands<IClaimAdminBonus> claimAdminBonus(MakeCommands<ClaimAdminBonusCommand>);

void GetAdminBonusConfigurationCommand::GetAdminBonusConfiguration(
    std::function<void(Bonus::Link)> onSuccess, std::function<void(const std::string& error)> onError) {
  const auto read = [](const JsonObject& data) {
    return Bonus::ParseAdminBonus(data.GetObject("adminBonus"));
  };
  // Both handlers need their own copy of onError: an unreadable reply fails through the first, a
  // refused command through the second.
  _serverConnection.CallWithSession("adminBonus.configuration", JsonObject(),
                                    CommandReply::Success(read, std::move(onSuccess), onError),
                                    CommandReply::Failure(onError));
}

void ClaimAdminBonusCommand::ClaimAdminBonus(std::function<void()> onSuccess,
                                             std::function<void(const std::string& error)> onError) {
  _serverConnection.CallWithSession(
      "adminBonus.claim", JsonObject(), [=](const JsonObject&) { CommandReply::Deliver(onSuccess); },
      CommandReply::Failure(std::move(onError)));
}

}  // namespace app
