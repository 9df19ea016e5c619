/*
 * Asks the server for the support page at the start and again whenever the user is initialized or
 * changes, and keeps the latest answer for those who read the configuration.
 */
#include "SupportPageService.h"

#include "app/connection/CommandReply.h"
#include "app/player/UserServices.h"
#include "app/services/ServiceInitializer.h"
#include "framework/log/Log.h"

namespace app {

using engine::Ref;
using framework::JsonObject;

void SupportPageService::FollowUser(UserServices& userServices) {
  // Both events bring the profile, but it isn't needed: the question names no player.
  const auto ask = [this](const SlotUserProfile&) { RequestNewState(); };
  _connections += userServices.OnUserChanged.Connect(ask);
  _connections += userServices.OnUserInitialized.Connect(ask);
}

void SupportPageService::RequestNewState() {
  const CommandsInOnePack pack(_serverConnection);
  RequestConfig();
}

void SupportPageService::RequestConfig() {
  const auto onConfig = [this](const JsonObject& data) {
    // Link and promo are replaced together, so an answer with an empty link ends an earlier page.
    _config = {data.GetString("link"), data.GetBoolean("promo")};
  };
  // A failure is only logged, and the configuration stays as it was.
  const auto onError = [](const JsonObject& error) { framework::Log::Error(error.ToString()); };
  // The reply may come after the service is gone, and onConfig writes to its fields, hence
  // IfAlive.
  CommandReply::Send(_serverConnection, "support.page", {}, engine::IfAlive(this, onConfig), onError);
}

// The start doesn't wait for its page.
static const ServiceInitializer supportPageInitializer(
    ServiceProvider::supportPage, Needs(ServiceProvider::serverConnection, ServiceProvider::userServices),
    [](Ref<IServerConnection> connection, Ref<UserServices> userServices) {
      const auto service = std::make_shared<SupportPageService>(*connection);
      service->Initialize();
      service->FollowUser(*userServices);
      return service;
    });

}  // namespace app
