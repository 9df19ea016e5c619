#pragma once

#include <string>

#include "SetDevicePushTokenCommand.h"
#include "app/services/ServiceProvider.h"
#include "engine/Event.h"

namespace app {

// Keeps the server informed of where to send this device's push messages.
class DevicePushToken : public engine::Object {
 public:
  DevicePushToken(ISetDevicePushToken& setDevicePushToken, UserInfo& user);

 private:
  void Send(const std::string& token);

  ISetDevicePushToken& _setDevicePushToken;
  engine::Connections _connections;
};

namespace ServiceProvider {
inline constexpr Service<DevicePushToken> devicePushToken{"devicePushToken"};
}

}  // namespace app
