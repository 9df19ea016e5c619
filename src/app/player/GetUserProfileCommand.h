/*
 * Holds the server connection for GetUserProfile, which returns nothing itself and gives the
 * profile or the error to a callback.
 */
#pragma once

#include <functional>
#include <memory>

#include "SlotUserProfile.h"
#include "app/connection/CommandReply.h"
#include "app/connection/IServerConnection.h"

namespace app {

// Asks the server for the player's profile.
class GetUserProfileCommand : public engine::Object {
 public:
  explicit GetUserProfileCommand(engine::Ref<IServerConnection> connection)
      : _connection(std::move(connection)) {}

  void GetUserProfile(std::function<void(std::shared_ptr<SlotUserProfile>)> success,
                      CommandReply::OnError error) const;

 private:
  engine::Ref<IServerConnection> _connection;
};

}  // namespace app
