#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/connection/IServerConnection.h"

namespace notifications {

// Tells the server where to send this device's push messages.
class ISetDevicePushToken {
 public:
  virtual ~ISetDevicePushToken() = default;
  // A token that the server already has for this player isn't sent again.
  virtual void SetDevicePushToken(const std::string& token, std::function<void()> onSuccess,
                                  std::function<void(const std::string& error)> onError) = 0;
  virtual void ForgetPlayer() = 0;  // for the next one the server has none
};

class SetDevicePushTokenCommand : public engine::Object, public ISetDevicePushToken {
 public:
  explicit SetDevicePushTokenCommand(app::IServerConnection& serverConnection)
      : _serverConnection(serverConnection) {}
  void SetDevicePushToken(const std::string& token, std::function<void()> onSuccess,
                          std::function<void(const std::string& error)> onError) override;
  void ForgetPlayer() override { Forget(_waiting); }

 private:
  struct Caller {
    std::function<void()> onSuccess;
    std::function<void(const std::string& error)> onError;
  };
  using Callers = std::shared_ptr<std::vector<Caller>>;
  void Send(const Callers& callers);
  void Forget(const Callers& callers);

  app::IServerConnection& _serverConnection;
  std::string _lastToken;
  Callers _waiting;  // for the last token to arrive; none once it has
};

}  // namespace notifications
