#pragma once

#include <memory>
#include <optional>

#include "app/connection/IServerConnection.h"

namespace app {

class ISoundSwitchTracker {
 public:
  virtual ~ISoundSwitchTracker() = default;
  virtual void TrackSoundSwitch(bool on) = 0;
};

// Tells the server whether the player wants to hear the game.
class SoundSwitchTracker : public ISoundSwitchTracker {
 public:
  explicit SoundSwitchTracker(IServerConnection& serverConnection) : _serverConnection(serverConnection) {}
  void TrackSoundSwitch(bool on) override;

 private:
  IServerConnection& _serverConnection;
};

// Passes on only changes. The first call tells how the sound is switched at the start.
class SoundSwitchTrackerCached : public engine::Object, public ISoundSwitchTracker {
 public:
  explicit SoundSwitchTrackerCached(std::unique_ptr<ISoundSwitchTracker> tracker);
  void TrackSoundSwitch(bool on) override;

 private:
  std::unique_ptr<ISoundSwitchTracker> _tracker;
  std::optional<bool> _isOn;
};

}  // namespace app
