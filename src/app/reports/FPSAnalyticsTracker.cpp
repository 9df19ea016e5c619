/*
 * Writes frame-rate reports to the log. The shared tracker is a filter that owns the one that
 * writes, so a repeated report is dropped before its text is made.
 */
#include "FPSAnalyticsTracker.h"

#include "app/services/ISlotGameInterface.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace app {

static const SharedCommands<IFPSAnalyticsTracker> trackFPS([](IServerConnection&) {
  return std::make_shared<FPSAnalyticsTrackerOnlyOnce>(std::make_unique<FPSAnalyticsTracker>());
});

void FPSAnalyticsTracker::TrackFPS(const FPSReport& report) {
  framework::Log::Trace("[FPS] Scene:{0} Tag:{1} Min:{2:.2f} Max:{3:.2f} Avg:{4:.2f} Megian:{5:.2f}",
                        report.scene, report.tag, report.min, report.max, report.avg, report.median);
}

FPSAnalyticsTrackerOnlyOnce::FPSAnalyticsTrackerOnlyOnce(std::unique_ptr<IFPSAnalyticsTracker> wrapped)
    : _wrapped(std::move(wrapped)) {
  if (!_wrapped) throw framework::ArgumentNullError("wrapped");
}

void FPSAnalyticsTrackerOnlyOnce::TrackFPS(const FPSReport& report) {
  // The insert tells whether the key is new. Scene "Lobby" with an empty tag has the key "Lobby.",
  // with the tag "spin" it is "Lobby.spin".
  if (_reported.insert(report.scene + "." + report.tag).second) _wrapped->TrackFPS(report);
}

}  // namespace app
