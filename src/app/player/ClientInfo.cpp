/*
 * Keeps the player's identity in the preferences, the id as plain text and the token through
 * ProtectedPreferences, along with facts about the device. The constructor starts LoadUser, which
 * retries until the pair has been read; until then IsInited is false and a missing User proves
 * nothing. BeginAnew sets an unreadable pair aside under a second set of keys, and
 * BringBackLeftUser swaps it in again when it is readable and the current one is not. SetUser and
 * StoreUser write the pair and put a failure into trouble.
 */
#include "ClientInfo.h"

#include "app/reports/RunFacts.h"
#include "app/services/ServiceInitializer.h"
#include "app/services/SettingsPrefab.h"
#include "engine/World.h"
#include "engine/platform/Preferences.h"
#include "framework/analytics/AnalyticsServices.h"
#include "framework/analytics/GameAnalytics.h"
#include "framework/device/DeviceId.h"
#include "framework/device/Platform.h"
#include "framework/device/ProtectedPreferences.h"
#include "framework/log/Log.h"
#include "framework/texts/Locale.h"

namespace app {

using engine::Preferences;
using framework::ProtectedPreferences::GetText;
using framework::ProtectedPreferences::SetText;

static const ServiceInitializer clientInfoInitializer(
    ServiceProvider::clientInfo,
    Needs(ServiceProvider::projectType, ServiceProvider::appVersion, ServiceProvider::settings),
    [](ProjectType, const engine::Ref<AppVersion>& appVersion, const engine::Ref<SettingsPrefab>& settings) {
      // With ".x" the id is stored under "clientInfo.userId.x", and set aside under
      // "clientInfo.userId.x.left".
      const std::string product = ServiceProvider::ChooseForProject("", ".x", ".y");
      return std::make_shared<ClientInfo>(
          ClientInfo::Keys{"clientInfo.userId" + product, "clientInfo.token" + product}, *appVersion,
          &settings->locale->GetLocaleSettings());
    });

ClientInfo::ClientInfo(Keys keys, const framework::Version& appVersion,
                       engine::Ref<framework::ILocaleSettings> locale)
    : _keys(std::move(keys)),
      _appVersion(appVersion),
      _locale(std::move(locale)),
      _installReferrer(framework::AndroidInstallReferrer::Referrer()) {
  // The task uses the other members, so it starts once they are built; _tasks is declared last and
  // so is destroyed first.
  _tasks.Run(LoadUser());
}

std::string ClientInfo::DeviceId() const { return framework::DeviceId::GetDeviceId(); }
std::string ClientInfo::Os() const { return framework::Platform::Os(); }
std::string ClientInfo::OsVersion() const { return framework::Platform::OsVersion(); }
std::string ClientInfo::AppsflyerId() const {
  const auto& appsFlyer = framework::AnalyticsServices::Current().appsFlyer;
  return appsFlyer ? appsFlyer->Id() : "";
}

// A token that can't be read right now still belongs to a player. Without waiting for it, the game would make
// a new one in their place.
engine::Task<> ClientInfo::LoadUser() {
  constexpr double secondsToNextTry = 10;
  // BeginAnew can set _isInited during the pause below, and the loop then ends without reading
  // again.
  while (!_isInited) {
    try {
      _user = ReadUser(_keys);
      _isInited = true;
      trouble = {};
    } catch (const std::exception& error) {
      // After a swap the loop reads again at once, without the pause.
      if (BringBackLeftUser()) continue;
      trouble = {framework::Locale::GetText("player_unreadable"), true};
      framework::Log::Error("The stored player can't be read: {0}", error.what());
    }
    if (!_isInited) co_await engine::Seconds(secondsToNextTry);
  }
}

std::shared_ptr<UserInfo> ClientInfo::ReadUser(const Keys& keys) {
  const std::string userId = Preferences::GetText(keys.userId);
  // Without an id the token isn't read at all, so a leftover token can't raise an error.
  const std::string token = userId.empty() ? "" : GetText(keys.token);
  return token.empty() ? nullptr : std::make_shared<UserInfo>(userId, token);
}

static void Exchange(const std::string& key, const std::string& otherKey) {
  // Both are moved as raw stored text, not through ProtectedPreferences, so this works on a token
  // that can't be read.
  const std::string value = Preferences::GetText(key), other = Preferences::GetText(otherKey);
  Preferences::SetText(key, other);
  Preferences::SetText(otherKey, value);
}

void ClientInfo::ExchangeUsers() const {
  Exchange(_keys.userId, _leftKeys.userId);
  Exchange(_keys.token, _leftKeys.token);
}

// The key of the device is back, and fits the player from before.
bool ClientInfo::BringBackLeftUser() const {
  try {
    if (!ReadUser(_leftKeys)) return false;
  } catch (const std::exception&) {
    return false;
  }
  ExchangeUsers();
  return true;
}

void ClientInfo::BeginAnew() {
  // The place aside must be empty before the swap: the empty values then land under the main keys,
  // where ReadUser takes them for no player. Whoever was set aside earlier is gone for good.
  Preferences::Delete(_leftKeys.userId);
  Preferences::Delete(_leftKeys.token);
  ExchangeUsers();
  Preferences::Save();
  framework::Log::Trace("The player begins anew");
  _user = nullptr;
  _isInited = true;
  trouble = {};
}

bool ClientInfo::SetUser(std::shared_ptr<UserInfo> user) {
  // Must be asked before the move, which overwrites the old player.
  const bool isCreated = !_user && user;
  _user = std::move(user);
  const bool isStored = StoreUser();
  if (isCreated) engine::World::Current().Raise(OnUserCreate);
  return isStored;
}

bool ClientInfo::StoreUser() {
  // Stays false if TryToStoreUser throws, since the assignment is then skipped.
  bool isStored = false;
  engine::World::Current().Guard([&] { isStored = TryToStoreUser(); });
  trouble = {isStored ? "" : framework::Locale::GetText("player_not_stored")};
  return isStored;
}

bool ClientInfo::TryToStoreUser() const {
  if (_user) {
    SetText(_keys.token, _user->Token());  // may fail; id and token only change together
    Preferences::SetText(_keys.userId, _user->UserId());
  } else {
    framework::Log::Trace("Clean User Info");
    Preferences::Delete(_keys.userId);
    Preferences::Delete(_keys.token);
  }
  return Preferences::Save();
}

}  // namespace app
