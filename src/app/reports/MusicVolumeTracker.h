/*
 * Two trackers behind one interface: one sends each volume to the server, the other owns a tracker
 * and holds back a volume equal to the last.
 */
#pragma once

#include <memory>
#include <optional>

#include "app/connection/IServerConnection.h"
#include "framework/analytics/GameAnalytics.h"

namespace app {

// Tells the server how loud the player's device is.
class MusicVolumeTracker : public framework::IMusicVolumeTracker {
 public:
  explicit MusicVolumeTracker(IServerConnection& serverConnection) : _serverConnection(serverConnection) {}
  void TrackVolume(int volume) override;

 private:
  // Not owned: the connection must outlive the tracker.
  IServerConnection& _serverConnection;
};

// Passes on only changes.
class MusicVolumeTrackerCached : public engine::Object, public framework::IMusicVolumeTracker {
 public:
  explicit MusicVolumeTrackerCached(std::unique_ptr<framework::IMusicVolumeTracker> wrapped);
  void TrackVolume(int volume) override;

 private:
  std::unique_ptr<framework::IMusicVolumeTracker> _wrapped;
  // Empty before the first call, so the first volume always counts as a change.
  std::optional<int> _volume;
};

}  // namespace app
