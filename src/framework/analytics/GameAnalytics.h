#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "AnalyticsManager.h"
#include "engine/Ref.h"

// What joins the analytics to the game and its server's own statistics.
namespace framework {

// Tells the trackers of the player as far as the game's services know him by now.
class SlotsAnalyticsContext : public IAnalyticsContext {
 public:
  struct User {
    bool isInitialized = false;
    std::string id;
    std::optional<bool> isTester;  // known with the profile; until then he counts as one
    std::string defaultSocialNetworkName;
  };
  SlotsAnalyticsContext(std::string appVersion, std::function<User()> getUser)
      : _appVersion(std::move(appVersion)), _getUser(std::move(getUser)) {}

  std::string AppVersion() const override { return _appVersion; }
  bool IsReady() const override { return _getUser().isInitialized; }
  std::string UserId() const override { return _getUser().id; }
  bool IsTester() const override { return _getUser().isTester.value_or(true); }
  std::string DefaultSocialNetworkName() const override { return _getUser().defaultSocialNetworkName; }

 private:
  std::string _appVersion;
  std::function<User()> _getUser;
};

// The game's connection to its server answers these two.
class IMusicVolumeTracker {
 public:
  virtual ~IMusicVolumeTracker() = default;
  virtual void TrackVolume(int volume) = 0;  // percent
};
class IWindowActionTracker {
 public:
  virtual ~IWindowActionTracker() = default;
  virtual void TrackWindowAction(const std::string& windowName, const std::string& action,
                                 std::function<void()> onSuccess, std::function<void()> onError) = 0;
};

// The device's own volume, from 0 to 1.
class IMusicVolumeService {
 public:
  virtual ~IMusicVolumeService() = default;
  virtual float GetMusicVolume() const = 0;
  virtual void SetMusicVolume(float volume) = 0;
};

namespace MusicVolume {

std::unique_ptr<IMusicVolumeService> TryCreateAndroidMusicVolumeService();  // none on other systems

}  // namespace MusicVolume

// Reports the device's volume once in a run, with the third spin.
namespace MusicVolumeAnalytics {

void UseTracker(engine::Ref<IMusicVolumeTracker> tracker);
void OnSpin();
void SendSpin(const IMusicVolumeService& service, const engine::Ref<IMusicVolumeTracker>& tracker);

}  // namespace MusicVolumeAnalytics

namespace WindowActionAnalytics {

void UseTracker(engine::Ref<IWindowActionTracker> tracker);
void TrackWindowAction(const std::string& windowName, const std::string& action,
                       std::function<void()> onSuccess = nullptr, std::function<void()> onError = nullptr);

}  // namespace WindowActionAnalytics

namespace AndroidInstallReferrer {

std::string Referrer();  // what led to the app's installation

}  // namespace AndroidInstallReferrer

}  // namespace framework
