/*
 * Tells the server when the player switches the sound, as 1 for on and 0 for off. The shared
 * tracker is a filter that owns the one that sends.
 */
#include "SoundSwitchTracker.h"

#include "app/connection/CommandReply.h"
#include "app/services/ISlotGameInterface.h"
#include "framework/values/Errors.h"

namespace app {

static const SharedCommands<ISoundSwitchTracker> trackSoundSwitch([](IServerConnection& connection) {
  return std::make_shared<SoundSwitchTrackerCached>(std::make_unique<SoundSwitchTracker>(connection));
});

void SoundSwitchTracker::TrackSoundSwitch(bool on) {
  CommandReply::Send(_serverConnection, "systemCommands.trackSoundSwitch", {{"action", on ? 1 : 0}}, nullptr,
                     nullptr);
}

SoundSwitchTrackerCached::SoundSwitchTrackerCached(std::unique_ptr<ISoundSwitchTracker> tracker)
    : _tracker(std::move(tracker)) {
  if (!_tracker) throw framework::ArgumentError("SoundSwitchTrackerCached, tracker=null");
}

void SoundSwitchTrackerCached::TrackSoundSwitch(bool on) {
  const auto before = std::exchange(_isOn, on);
  // The first call finds no earlier state and is only remembered: on, on, off sends a single 0.
  if (before && before != on) _tracker->TrackSoundSwitch(on);
}

}  // namespace app
