/*
 * Writes the build's version once the user service is ready, and adds the user's ID when the
 * client has a user. Outside debug builds the whole object may remove itself.
 */
#include "VersionLabel.h"

#include "app/player/ClientInfo.h"
#include "app/player/User.h"
#include "app/services/SettingsPrefab.h"
#include "framework/device/Platform.h"

namespace lobby {

REGISTER(VersionLabel)

void VersionLabel::OnCreate() {
  if (showOnlyInDebugBuild && !framework::Platform::IsDebug()) Owner().Destroy();
}

engine::Task<> VersionLabel::Write() {
  co_await app::User::WaitForInitialization();
  const std::string version = "VER: " + app::ServiceProvider::settings->GetBuildVersion();
  label->SetText(version);
  const app::ClientInfo& client = *app::ServiceProvider::clientInfo;
  // Until then the version stands alone, so it can be read even where no user ever comes.
  co_await engine::Until([&] { return bool(client.User()); });
  label->SetText(version + " / USER ID: " + client.User()->UserId());
}

}  // namespace lobby
