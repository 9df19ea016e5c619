/*
 * Sends "user.profile" without arguments and turns the JSON answer into a new SlotUserProfile for
 * success; error is handed on for the failures.
 */
#include "GetUserProfileCommand.h"

#include "framework/log/Log.h"

namespace app {

void GetUserProfileCommand::GetUserProfile(std::function<void(std::shared_ptr<SlotUserProfile>)> success,
                                           CommandReply::OnError error) const {
  framework::Log::Trace("User profile requested.");
  const auto read = [](const framework::JsonObject& data) {
    return std::make_shared<SlotUserProfile>(data.ToObject<SlotUserProfile>());
  };
  CommandReply::Ask(*_connection, "user.profile", {}, read, std::move(success), std::move(error));
}

}  // namespace app
