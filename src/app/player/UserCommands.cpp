/*
 * Sends the calls that come before play, creating a user and starting a session, and then makes a
 * granted session the current one. Both calls take their common arguments from one helper and
 * differ in what they sign. Callers get either a value that has been read from the reply or an
 * error. Starting a session changes nothing here by itself: the caller has to pass the id on to
 * EnterSession.
 */
#include "UserCommands.h"

#include <fmt/format.h>

#include "app/reports/InitializationFunnel.h"
#include "app/services/DeploymentSettings.h"
#include "engine/platform/Device.h"
#include "framework/analytics/TrackGameEvent.h"
#include "framework/device/Platform.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace app {

using framework::JsonObject;

// The sign is sent just as it is given: joining its parts, in the right order, is up to the
// caller.
JsonObject UserCommands::ArgumentsWith(const std::string& sign) const {
  const framework::Version& version = _client->AppVersion();
  // Only major and minor go into this text, as in 1.2; the number below is made from the whole
  // version object.
  return {{"sign", sign},
          {"device_id", _client->DeviceId()},
          {"app_version", fmt::format("{}.{}", version.major, version.minor)},
          {"app_version_int", framework::VersionExtension::ToInt32(version)},
          {"content_version", ClientInfo::contentVersion},
          {"os", _client->Os()},
          {"os_version", _client->OsVersion()},
          {"lang", _client->Lang()},
          {"device_model", engine::Device::Facts().model},
          {"install_referrer", _client->InstallReferrer()},
          {"appsflyer_id", _client->AppsflyerId()},
          {"device_phone", framework::Platform::IsDevicePhone()}};
}

// A reply without the user's id or token counts as a failure.
void UserCommands::CreateUser(std::function<void(std::shared_ptr<UserInfo>)> onSuccess,
                              CommandReply::OnError onError) const {
  const auto read = [](const JsonObject& data) {
    return std::make_shared<UserInfo>(data.GetString("uid"), data.GetString("token"));
  };
  // There is no user yet, so the sign is made of the client key and the device.
  const JsonObject arguments = ArgumentsWith(DeploymentSettings::Current().clientKey + _client->DeviceId());
  _connection->Call("user.create", arguments, CommandReply::Success(read, std::move(onSuccess), onError),
                    CommandReply::Failure(onError));
}

void UserCommands::StartSession(const UserInfo& user, std::function<void(std::string)> onSuccess,
                                CommandReply::OnError onError) const {
  const auto read = [](const JsonObject& data) {
    const std::string sid = data.GetString("sid");
    // An empty id would otherwise pass for a session and could reach EnterSession.
    if (sid.empty()) throw framework::FormatError("The server gave no session");
    return sid;
  };
  // The order differs from the other call: the player's secret comes first, then the id.
  JsonObject arguments = ArgumentsWith(user.Token() + user.UserId());
  arguments.SetString("uid", user.UserId());
  arguments.SetString("device_lang", engine::Device::LanguageName());
  _connection->Call("session.start", arguments, CommandReply::Success(read, std::move(onSuccess), onError),
                    CommandReply::Failure(onError));
}

void UserCommands::EnterSession(const UserInfo& user, const std::string& sid) const {
  _connection->SetupSessionIdentifier(sid);
  framework::Log::Trace("Session of user {0} started", user.UserId());
  InitializationFunnel::SetUserId(user.UserId());
  InitializationFunnel::PostBreadcrumb("user.done");
  framework::TrackGameEvent::SetUserId(user.UserId());
}

}  // namespace app
