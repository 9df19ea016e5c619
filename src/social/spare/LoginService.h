#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/connection/IServerConnection.h"
#include "app/slot/ProgressInfo.h"
#include "framework/values/Errors.h"
#include "social/networks/ISocialNetwork.h"

namespace social {

// A place where players have an account of their own. What its log-in gives is up to who uses it.
template <class TLoginResult>
class ISocialPlatform : public engine::Object {
 public:
  virtual bool IsLoggedIn() const = 0;
  virtual engine::Task<std::optional<TLoginResult>> Login() = 0;  // nothing when it was cancelled
};

// Finds the accounts that belong to a log-in, and goes on with one of them.
template <class TLoginResult, class TProgressInfo>
class ILoginService : public engine::Object {
 public:
  using Platforms = std::vector<std::shared_ptr<ISocialPlatform<TLoginResult>>>;

  virtual Platforms GetAvailablePlatforms() const = 0;
  virtual engine::Task<std::vector<TProgressInfo>> QueryProgress(TLoginResult credentials) = 0;
  virtual engine::Task<> ApplyProgress(TProgressInfo progressInfo, TLoginResult loginResult) = 0;
};

struct LoginResult {
  std::string token;

  bool operator==(const LoginResult&) const = default;
};

class ISocialPlatformProvider {
 public:
  virtual ~ISocialPlatformProvider() = default;
  virtual bool IsAvailable() const = 0;
  virtual std::shared_ptr<ISocialPlatform<LoginResult>> GetPlatform() const = 0;
};

// A social network as such a platform.
class SocialPlatform : public ISocialPlatform<LoginResult> {
 public:
  explicit SocialPlatform(std::shared_ptr<ISocialNetwork> socialNetwork) : network(std::move(socialNetwork)) {
    if (!network) throw framework::ArgumentNullError("socialNetwork");
  }

  bool IsLoggedIn() const override { return network->IsSessionValid(); }
  engine::Task<std::optional<LoginResult>> Login() override {
    const std::optional<std::string> token = co_await network->Login();
    if (!token || token->empty()) co_return std::nullopt;
    co_return LoginResult{*token};
  }

  const std::shared_ptr<ISocialNetwork> network;
};

// The server has no commands yet to ask for accounts or to choose one.
class LoginService : public ILoginService<LoginResult, app::ProgressInfo> {
 public:
  using Providers = std::vector<std::shared_ptr<ISocialPlatformProvider>>;

  LoginService(Providers providers, engine::Ref<app::IServerConnection> serverConnection);

  Platforms GetAvailablePlatforms() const override;
  engine::Task<std::vector<app::ProgressInfo>> QueryProgress(LoginResult credentials) override;
  engine::Task<> ApplyProgress(app::ProgressInfo progressInfo, LoginResult loginResult) override;

 private:
  const Providers _providers;
  engine::Ref<app::IServerConnection> _serverConnection;
};

}  // namespace social
