#pragma once

#include <functional>
#include <memory>
#include <string>

#include "app/connection/IServerConnection.h"
#include "framework/analytics/GameAnalytics.h"

namespace app {

// Tells the server what the player does with the game's windows.
class WindowActionTracker : public framework::IWindowActionTracker {
 public:
  explicit WindowActionTracker(IServerConnection& serverConnection) : _serverConnection(serverConnection) {}
  void TrackWindowAction(const std::string& windowName, const std::string& action,
                         std::function<void()> onSuccess, std::function<void()> onError) override;

 private:
  IServerConnection& _serverConnection;
};

// Drops an action that is the same as the last one. Its callbacks aren't called then.
class WindowActionTrackerCached : public engine::Object, public framework::IWindowActionTracker {
 public:
  explicit WindowActionTrackerCached(std::unique_ptr<framework::IWindowActionTracker> tracker)
      : _tracker(std::move(tracker)) {}
  void TrackWindowAction(const std::string& windowName, const std::string& action,
                         std::function<void()> onSuccess, std::function<void()> onError) override;

 private:
  std::unique_ptr<framework::IWindowActionTracker> _tracker;
  std::string _windowName;
  std::string _action;
};

}  // namespace app
