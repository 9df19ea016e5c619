/*
 * Sends the action to the server as it is given, under the key "action", and passes both callbacks
 * on; no text is checked here against the known ones.
 */
#include "SupportRateUsCommand.h"

#include "app/connection/CommandReply.h"
#include "app/services/ISlotGameInterface.h"

namespace app {

static const SharedCommands<ISupportRateUs> supportRateUs(MakeCommands<SupportRateUsCommand>);

void SupportRateUsCommand::SupportRateUs(const std::string& action, std::function<void()> onSuccess,
                                         std::function<void(const std::string& error)> onError) {
  CommandReply::Tell(_serverConnection, "support.rateUs", {{"action", action}}, std::move(onSuccess),
                     std::move(onError));
}

}  // namespace app
