/*
 * Tells the server which action was taken on which window, unless it repeats the last one. The
 * shared tracker is the filter, which passes the callbacks on to the sender it owns; the
 * framework's analytics use the same filter.
 */
#include "WindowActionTracker.h"

#include "app/connection/CommandReply.h"
#include "app/services/ISlotGameInterface.h"

namespace app {

static const SharedCommands<framework::IWindowActionTracker> trackWindowAction(
    [](IServerConnection& connection) {
      const auto tracker =
          std::make_shared<WindowActionTrackerCached>(std::make_unique<WindowActionTracker>(connection));
      // A bare pointer: the returned one keeps the tracker alive.
      framework::WindowActionAnalytics::UseTracker(tracker.get());
      return tracker;
    });

void WindowActionTracker::TrackWindowAction(const std::string& windowName, const std::string& action,
                                            std::function<void()> onSuccess, std::function<void()> onError) {
  CommandReply::Tell(_serverConnection, "systemCommands.trackWindowAction",
                     {{"window", windowName}, {"action", action}}, std::move(onSuccess),
                     [onError = std::move(onError)](const std::string&) { engine::Fire(onError); });
}

void WindowActionTrackerCached::TrackWindowAction(const std::string& windowName, const std::string& action,
                                                  std::function<void()> onSuccess,
                                                  std::function<void()> onError) {
  // Both must be equal: "open" for another window passes.
  if (windowName == _windowName && action == _action) return;
  // Stored before the send, so a repeat is held back while the first is still on its way.
  _windowName = windowName;
  _action = action;
  _tracker->TrackWindowAction(windowName, action, std::move(onSuccess), std::move(onError));
}

}  // namespace app
