/*
 * Declares the tracker that reports events to AppsFlyer, with its settings as described fields;
 * TryInit reads developerKey and isDebug.
 */
#pragma once

#include "engine/Event.h"
#include "framework/analytics/AnalyticsManager.h"

namespace framework {

class AppsFlyerAnalytics : public BaseEventsTracker {
 public:
  void LogEvent(const std::string& eventName, const IParcel& parameters) override;

  std::string appleAppId;
  std::string developerKey;
  std::string googleProjectNumber;
  bool isDebug = true;
  DESCRIBE(AppsFlyerAnalytics, (BaseEventsTracker), appleAppId, developerKey, googleProjectNumber, isDebug)

 protected:
  bool TryInit() override;

 private:
  // Set by TryInit once the service has started; it holds the subscription to token refreshes.
  engine::Connection _tokenRefresh;
};

}  // namespace framework
