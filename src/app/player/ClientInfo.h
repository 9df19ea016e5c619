#pragma once

#include <memory>
#include <string>

#include "UserInfo.h"
#include "engine/Event.h"
#include "engine/Task.h"
#include "framework/texts/ILocale.h"
#include "framework/values/VersionExtension.h"

namespace app {

// What the server must know about this installation, and the player whose device it is.
class ClientInfo : public engine::Object {
 public:
  // Under which names the player is stored.
  struct Keys {
    std::string userId = "clientInfo.userId";
    std::string token = "clientInfo.token";
  };
  ClientInfo(Keys keys, const framework::Version& appVersion, engine::Ref<framework::ILocaleSettings> locale);

  std::string DeviceId() const;
  const framework::Version& AppVersion() const { return _appVersion; }
  static constexpr int contentVersion = 1;
  std::string Os() const;
  std::string OsVersion() const;
  const std::string& InstallReferrer() const { return _installReferrer; }
  std::string Lang() const { return _locale->CurrentLocale(); }
  std::string AppsflyerId() const;  // empty until it is known

  // The stored player is known from here on.
  bool IsInited() const { return _isInited; }
  const std::shared_ptr<UserInfo>& User() const { return _user; }  // none before the server has made one
  // Both are false while the disk takes nothing.
  bool SetUser(std::shared_ptr<UserInfo> user);
  bool StoreUser();

  // What keeps the player out.
  struct Trouble {
    std::string why = {};       // in words for them; empty when nothing is known
    bool isPlayerLost = false;  // it may never end, and only a new player would get in
  } trouble;
  // Makes room for a new player. The stored one is kept, and is back once the device can read them again.
  void BeginAnew();
  engine::Event<> OnUserCreate;  // where there was none before

 private:
  engine::Task<> LoadUser();
  static std::shared_ptr<UserInfo> ReadUser(const Keys& keys);
  void ExchangeUsers() const;  // the stored one and the one who was left behind
  bool BringBackLeftUser() const;
  bool TryToStoreUser() const;

  const Keys _keys, _leftKeys{_keys.userId + ".left", _keys.token + ".left"};
  const framework::Version _appVersion;
  engine::Ref<framework::ILocaleSettings> _locale;
  const std::string _installReferrer;
  std::shared_ptr<UserInfo> _user;
  bool _isInited = false;
  engine::Tasks _tasks;
};
using IClientInfo = ClientInfo;

}  // namespace app
