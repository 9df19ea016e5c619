/*
 * Offers the platforms whose providers are available, in the order of the providers, and refuses
 * both account calls with an error.
 */
#include "LoginService.h"

namespace social {

using namespace app;

LoginService::LoginService(Providers providers, engine::Ref<IServerConnection> serverConnection)
    : _providers(std::move(providers)), _serverConnection(std::move(serverConnection)) {
  // Checks the member, because the parameter has already been moved from.
  if (!_serverConnection) throw framework::ArgumentNullError("serverConnection");
}

LoginService::Platforms LoginService::GetAvailablePlatforms() const {
  Platforms platforms;
  for (const auto& provider : _providers)
    if (provider->IsAvailable()) platforms.push_back(provider->GetPlatform());
  return platforms;
}

engine::Task<std::vector<ProgressInfo>> LoginService::QueryProgress(LoginResult) {
  // This is no coroutine, so the error is thrown by the call itself, before there is a task to
  // await.
  throw framework::NotSupportedError("Accounts can't be asked for");
}

engine::Task<> LoginService::ApplyProgress(ProgressInfo, LoginResult) {
  throw framework::NotSupportedError("Accounts can't be chosen");
}

}  // namespace social
