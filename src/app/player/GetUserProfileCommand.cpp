#include "GetUserProfileCommand.h"

#include "framework/log/Log.h"

namespace app {

void GetUserProfileCommand::GetUserProfile(std::function<void(std::shared_ptr<SlotUserProfile>)> success,
                                           CommandReply::OnError error) const {
  framework::Log::Trace("User profile requested.");
  const auto read = [](const framework::JsonObject& data) { return std::make_shared<SlotUserProfile>(data); };
  _connection->CallWithSession("user.profile", framework::JsonObject(),
                               CommandReply::Success(read, std::move(success), error),
                               CommandReply::Failure(error));
}

}  // namespace app
