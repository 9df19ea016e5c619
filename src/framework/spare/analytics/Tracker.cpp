/*
 * Passes each analytics call to the registered trackers and keeps it as an action that can be
 * replayed. The public functions wrap their arguments in a closure for Track, which records it and
 * then runs it on the trackers; Add can replay the record for a tracker that comes late. Trackers
 * and history live together in one Front per world.
 */
#include "Tracker.h"

#include <algorithm>
#include <functional>
#include <vector>

#include "engine/World.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace framework {

namespace {

struct Front {
  std::vector<engine::Ref<ITracker>> trackers;
  std::vector<std::function<void(ITracker&)>> history;
};

}  // namespace

static const engine::PerWorld<Front> front;

static void Track(std::string_view call, std::function<void(ITracker&)> action) {
  // The history length is the one before this call is recorded.
  Log::Trace("Tracker:track count:{0}, history:{1}. {2}", front->trackers.size(), front->history.size(),
             call);
  // Recorded even while no tracker is registered, which is what lets Add deliver early calls
  // later.
  front->history.push_back(action);
  // Walks a copy, since an action may lead to Add, and growth of the live vector would invalidate
  // the iterators.
  for (const auto& tracker : std::vector(front->trackers))
    if (tracker) action(*tracker);
}

void Tracker::SetUserId(const std::string& userId) {
  // Captures by value, because the closure stays in the history after the caller's string is gone.
  Track("SetUserId", [=](ITracker& tracker) { tracker.SetUserId(userId); });
}
void Tracker::SocialLogin(const std::string& socialNetworkShortName, const std::string& socialNetworkUserId,
                          const std::string& socialNetworkUserName) {
  Track("SocialLogin", [=](ITracker& tracker) {
    tracker.SocialLogin(socialNetworkShortName, socialNetworkUserId, socialNetworkUserName);
  });
}
void Tracker::LevelUp(int level) {
  Track("LevelUp", [=](ITracker& tracker) { tracker.LevelUp(level); });
}
void Tracker::PlayerReachGoal() { Track("PlayerReachGoal", std::mem_fn(&ITracker::PlayerReachGoal)); }
void Tracker::TutorialComplete() { Track("TutorialComplete", std::mem_fn(&ITracker::TutorialComplete)); }
void Tracker::ShowScreen(const std::string& screen) {
  Track("ShowScreen", [=](ITracker& tracker) { tracker.ShowScreen(screen); });
}

void Tracker::InAppPurchase(const std::string& name, int quantity, float revenue, const std::string& currency,
                            const std::string& transactionId) {
  Log::Trace("Track.InAppPurchase name:{0} quantity:{1} revenue:{2} currency{3}", name, quantity, revenue,
             currency);
  Track("InAppPurchase", [=](ITracker& tracker) {
    const std::string_view type = typeid(tracker).name();
    Log::Trace("Track inapp: {0}", type);
    // Caught inside the action, so that a std::exception from one tracker doesn't keep the
    // purchase from those after it.
    try {
      tracker.InAppPurchase(name, quantity, revenue, currency, transactionId);
    } catch (const std::exception& error) {
      Log::Trace("Track inapp: {1} exception\n{0}", error.what(), type);
    }
  });
}

void Tracker::Add(const engine::Ref<ITracker>& tracker, bool playHistory) {
  if (!tracker) throw ArgumentNullError("tracker");
  if (HasTracker(tracker)) throw InvalidOperationError("Tracker already added.");
  front->trackers.push_back(tracker);
  if (!playHistory) return;
  // Replays oldest first. The copy keeps the loop valid if an action calls Track, which appends to
  // the history.
  for (const auto& action : std::vector(front->history)) action(*tracker);
}

bool Tracker::HasTracker(const engine::Ref<ITracker>& tracker) {
  return std::ranges::count(front->trackers, tracker) > 0;
}

// Registered trackers stay; only trackers added later miss the dropped calls.
void Tracker::ClearHistory() { front->history.clear(); }

}  // namespace framework
