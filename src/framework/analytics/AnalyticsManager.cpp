/*
 * Brings the configured trackers into the event front once they are ready. Init hands the context
 * to the trackers, and each then runs a coroutine that waits for the player to be known, starts
 * its service, waits for that to finish and registers.
 */
#include "AnalyticsManager.h"

#include "AnalyticsServices.h"
#include "engine/World.h"
#include "engine/content/Settings.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace framework {

REGISTER_SETTINGS(BaseEventsTracker)
REGISTER_SETTINGS(AnalyticsManager)

AnalyticsServices& AnalyticsServices::Current() {
  static const engine::PerWorld<AnalyticsServices> services;
  return *services;
}

void BaseEventsTracker::Setup(std::shared_ptr<const IAnalyticsContext> context) {
  if (!context) throw ArgumentNullError("ctx");
  _context = std::move(context);
  CoroutineHelper::Start(InitializeRoutine());
}

engine::Task<> BaseEventsTracker::InitializeRoutine() {
  co_await engine::Until([this] { return _context->IsReady(); });
  if (!TryInit()) co_return;
  co_await engine::Until([this] { return !InitializationInProgress(); });
  // Setup may have run twice; the routine that gets here second must not register the tracker
  // again.
  if (TrackGameEvent::ContainsTracker(this)) co_return;
  Log::Trace("Register tracker {0}", engine::TypeOfObject(*this).name);
  TrackGameEvent::AddTracker(this, true);
}

bool BaseEventsTracker::IsSkipped(std::string_view service, const std::string& eventName) const {
  // Reads the context, so it must not be called before Setup.
  if (!_context->IsTester()) return false;
  Log::Trace("{0}.LogEvent {1} - SKIPPED because user is tester!", service, eventName);
  return true;
}

void AnalyticsManager::Init(const std::shared_ptr<const IAnalyticsContext>& context) {
  Log::Trace("AnalyticsManager.Init");
  // An empty entry in the settings is passed over.
  for (const auto& tracker : trackers)
    if (tracker) tracker->Setup(context);
}

}  // namespace framework
