#pragma once

#include <string>

#include "SetDevicePushTokenCommand.h"
#include "app/services/ServiceProvider.h"
#include "engine/Event.h"

namespace notifications {

// Keeps the server informed of where to send this device's push messages.
class DevicePushToken : public engine::Object {
 public:
  DevicePushToken(ISetDevicePushToken& setDevicePushToken, app::UserInfo& user);

 private:
  void Send(const std::string& token);

  ISetDevicePushToken& _setDevicePushToken;
  engine::Connections _connections;
};

}  // namespace notifications

namespace app::ServiceProvider {
inline constexpr Service<notifications::DevicePushToken> devicePushToken{"devicePushToken"};
}
