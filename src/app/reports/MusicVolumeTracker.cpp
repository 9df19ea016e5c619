/*
 * Sends the volume to the server when it changes. The shared tracker is a filter around the one
 * that sends, and the analytics of the framework use the same filter.
 */
#include "MusicVolumeTracker.h"

#include <algorithm>

#include "app/connection/CommandReply.h"
#include "app/services/ISlotGameInterface.h"
#include "framework/values/Errors.h"

namespace app {

static const SharedCommands<framework::IMusicVolumeTracker> trackMusicVolume(
    [](IServerConnection& connection) {
      const auto tracker =
          std::make_shared<MusicVolumeTrackerCached>(std::make_unique<MusicVolumeTracker>(connection));
      // Gets a bare pointer; the returned one owns the tracker.
      framework::MusicVolumeAnalytics::UseTracker(tracker.get());
      return tracker;
    });

void MusicVolumeTracker::TrackVolume(int volume) {
  CommandReply::Send(_serverConnection, "systemCommands.trackVolume",
                     {{"volume", std::clamp(volume, 0, 100)}}, nullptr, nullptr);
}

MusicVolumeTrackerCached::MusicVolumeTrackerCached(std::unique_ptr<framework::IMusicVolumeTracker> wrapped)
    : _wrapped(std::move(wrapped)) {
  if (!_wrapped) throw framework::ArgumentNullError("wrapped");
}

void MusicVolumeTrackerCached::TrackVolume(int volume) {
  // Compares volumes before they are clamped: 150 and then 100 sends 100 twice.
  if (std::exchange(_volume, volume) != volume) _wrapped->TrackVolume(volume);
}

}  // namespace app
