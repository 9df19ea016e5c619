#pragma once

#include "app/connection/CommandReply.h"

namespace social {

// Apple's log-in on this device. It calls back on the main thread.
class IAppleBehaviour {
 public:
  virtual ~IAppleBehaviour() = default;
  virtual bool IsSessionValid() const = 0;
  virtual std::string AppleUserId() const = 0;
  virtual void Init(std::function<void(bool isSignedIn)> initCompleted) = 0;
  virtual void Login(
      std::function<void(const std::string& identityToken)> loginCompleted) = 0;  // empty: refused
};

// Links the player's account with their Apple account.
class SignInWithAppleService : public engine::Object {
 public:
  // Without Apple on this device there is no behaviour.
  SignInWithAppleService(engine::Ref<app::IServerConnection> connection,
                         std::shared_ptr<IAppleBehaviour> apple)
      : _connection(std::move(connection)), _apple(std::move(apple)) {}

  bool IsAvailable() const { return _apple != nullptr; }
  bool IsLogined() const { return _apple && _apple->IsSessionValid(); }
  bool CanLogin() const { return _apple && !_apple->IsSessionValid(); }

  // Calls back once the server knows how things stand, or can't be told.
  void Init(std::function<void()> onComplete);
  // Calls back with the coins for linking the accounts, and not at all when that fails.
  void Login(std::function<void(int64_t reward)> onComplete);

 private:
  void SendStatus(bool isSignedIn, const std::function<void()>& onComplete) const;
  void SendLogin(const std::string& identityToken, std::function<void(int64_t reward)> onComplete) const;

  engine::Ref<app::IServerConnection> _connection;
  std::shared_ptr<IAppleBehaviour> _apple;
};

}  // namespace social
