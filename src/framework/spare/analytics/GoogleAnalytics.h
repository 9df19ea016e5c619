/*
 * Declares a BaseEventsTracker with its own handling of events, start-up and purchases. The
 * service's interface is only forward-declared, so that whoever includes this needs no more of it.
 */
#pragma once

#include "engine/SceneObject.h"
#include "framework/analytics/AnalyticsManager.h"

namespace framework {

class IGoogleAnalytics;

class GoogleAnalytics : public BaseEventsTracker {
 public:
  void LogEvent(const std::string& eventName, const IParcel& parameters) override;

  engine::Ref<engine::SceneObject> GoogleAnalyticsPrefab;  // carries the service's own component
  DESCRIBE(GoogleAnalytics, (BaseEventsTracker), GoogleAnalyticsPrefab)

 protected:
  bool TryInit() override;

 private:
  void OnPurchase(const ParametersInAppPurchase& purchase);

  engine::Ref<IGoogleAnalytics> _instance;
};

}  // namespace framework
