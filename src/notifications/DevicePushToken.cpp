/*
 * Sends the push token to the server at construction, after each refresh of the token and after
 * each change of account. All three ways end in Send, which drops an empty token.
 */
#include "DevicePushToken.h"

#include "app/player/UserInfo.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/ServiceInitializer.h"
#include "framework/analytics/AnalyticsServices.h"
#include "framework/log/Log.h"

namespace notifications {

using namespace app;
using engine::Ref;

DevicePushToken::DevicePushToken(ISetDevicePushToken& setDevicePushToken, UserInfo& user)
    : _setDevicePushToken(setDevicePushToken) {
  auto& device = framework::AnalyticsServices::Current();
  _connections += device.TokenRefresh.Connect([this](const std::string& token) { Send(token); });
  _connections += user.OnAccountChanged.Connect([this, &device](const auto&) {
    // The token is the same as before, but it has to go out again for the new account.
    _setDevicePushToken.ForgetPlayer();
    Send(device.pushToken);
  });
  // The token may still be empty here; the refresh connected above then brings it.
  Send(device.pushToken);
}

void DevicePushToken::Send(const std::string& token) {
  if (!token.empty())
    _setDevicePushToken.SetDevicePushToken(token, nullptr,
                                           [](const std::string& error) { framework::Log::Error(error); });
}

static const ServiceInitializer devicePushTokenInitializer(
    ServiceProvider::devicePushToken, Needs(ServiceProvider::slotGameInterface, ServiceProvider::userInfo),
    [](const Ref<ISlotGameInterface>& game, const Ref<UserInfo>& user) {
      // The service keeps only a reference to the command object, which must therefore outlive it.
      return std::make_shared<DevicePushToken>(game->Get<ISetDevicePushToken>(), *user);
    });

}  // namespace notifications
