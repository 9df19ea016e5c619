#include "SocialNetworkInitializer.h"

#include "LoginState.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"
#include "networks/Within.h"

namespace social {

using namespace engine;
using framework::Log::Trace;

// Seconds.
constexpr double initializationTimeout = 25, apiCallTimeout = 5;
constexpr double loginTimeout = 300;  // the player may have to look for their password

Task<> SocialNetworkInitializer::Initialize() {
  if (_state != State::New)
    throw framework::InvalidOperationError(_state == State::Initializing
                                               ? "Initialization is already started"
                                               : "Initialization has tried already");
  Trace("[SocialNetworkInitializer] Initialize: {0}", NameOf(name));
  _state = State::Initializing;
  const std::optional<bool> isReady = co_await Within(initializationTimeout, network->Init());
  if (!isReady) network->Reset();
  if (isReady.value_or(false) && LoginState::IsStarted(name)) {
    Trace("[SocialNetworkInitializer] {0} has not finished its log-in. Logging out.", NameOf(name));
    if (IsLoggedIn()) co_await LogOut();
    LoginState::MarkAsFinished(name);
  }
  _state = isReady.value_or(false) ? State::Ready : State::Failed;
  if (IsInitialized() && IsLoggedIn()) co_await LoadUserData();
}

Task<std::optional<std::string>> SocialNetworkInitializer::LogIn() {
  Trace("[SocialNetworkInitializer] LogIn: {0}", NameOf(name));
  co_await Until([this] { return _state != State::Initializing; });
  if (!IsInitialized()) co_return std::nullopt;
  const auto token = (co_await Within(loginTimeout, network->Login())).value_or(std::nullopt);
  if (!token || token->empty()) co_return std::nullopt;
  co_await LoadUserData();
  co_return token;
}

Task<> SocialNetworkInitializer::LoadUserData() {
  const auto answer = co_await Within(apiCallTimeout, network->LoadUserData());
  if (!answer) network->Reset();  // later questions don't have to wait for this one
  _userData = answer.value_or(std::nullopt);
}

Task<> SocialNetworkInitializer::LogOut() {
  Trace("[SocialNetworkInitializer] LogOut: {0}", NameOf(name));
  network->Reset();
  if (!co_await Within(apiCallTimeout, network->Logout())) network->Reset();
  _userData.reset();
}

}  // namespace social
