/*
 * Links the game to the device's music volume and to the server's trackers of volume and window
 * actions. The trackers and the spin count live in one record per world, so a new world starts
 * counting afresh. A spin reads the volume through a call into Java, and the third one hands it
 * on. Window actions go straight to their tracker.
 */
#include "GameAnalytics.h"

#include <cmath>

#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/device/AndroidJava.h"
#include "framework/log/Log.h"

namespace framework {

namespace {

class AndroidMusicVolumeService : public IMusicVolumeService {
 public:
  float GetMusicVolume() const override {
    // The answer is put into an object so that GetFloat can turn the Json value into a float.
    return JsonObject{{"volume", AndroidJava::CallStatic(application, "getMusicVolume")}}.GetFloat("volume");
  }
  void SetMusicVolume(float volume) override {
    AndroidJava::CallStatic(application, "setMusicVolume", {volume});
  }

 private:
  static constexpr auto application = "Application";
};

struct Statistics {
  // Stays null where there is no Android service; OnSpin then does nothing, not even count.
  std::unique_ptr<IMusicVolumeService> volume = MusicVolume::TryCreateAndroidMusicVolumeService();
  engine::Ref<IMusicVolumeTracker> volumeTracker;
  engine::Ref<IWindowActionTracker> windowTracker;
  int spinNumber = 0;
};

}  // namespace

static const engine::PerWorld<Statistics> statistics;

std::unique_ptr<IMusicVolumeService> MusicVolume::TryCreateAndroidMusicVolumeService() {
  // The platform is asked first, so Java is looked for on Android only.
  if (engine::Device::Facts().platform != engine::Platform::Android || !AndroidJava::IsAvailable()) return {};
  return std::make_unique<AndroidMusicVolumeService>();
}

void MusicVolumeAnalytics::UseTracker(engine::Ref<IMusicVolumeTracker> tracker) {
  statistics->volumeTracker = std::move(tracker);
}

void MusicVolumeAnalytics::OnSpin() {
  if (statistics->volume) SendSpin(*statistics->volume, statistics->volumeTracker);
}

void MusicVolumeAnalytics::SendSpin(const IMusicVolumeService& service,
                                    const engine::Ref<IMusicVolumeTracker>& tracker) {
  constexpr int SEND_AT_SPIN = 3;
  // Halves go to the even number in the default rounding mode: 0.125 gives 12, 0.375 gives 38.
  const int volume = int(std::nearbyint(service.GetMusicVolume() * 100));
  Log::Trace("[MusicVolume] Volume: {0}", volume);
  // The spin counts even when there is no tracker yet. One that joins after the third spin gets no
  // report in this world.
  if (++statistics->spinNumber == SEND_AT_SPIN && tracker) tracker->TrackVolume(volume);
}

void WindowActionAnalytics::UseTracker(engine::Ref<IWindowActionTracker> tracker) {
  statistics->windowTracker = std::move(tracker);
}

void WindowActionAnalytics::TrackWindowAction(const std::string& windowName, const std::string& action,
                                              std::function<void()> onSuccess,
                                              std::function<void()> onError) {
  // With no tracker set, neither callback is called.
  if (const auto tracker = statistics->windowTracker)
    tracker->TrackWindowAction(windowName, action, std::move(onSuccess), std::move(onError));
}

std::string AndroidInstallReferrer::Referrer() {
  return JsonObject{{"referrer", AndroidJava::CallStatic("InstallReceiver", "getInstallReferrer")}}.GetString(
      "referrer");
}

}  // namespace framework
