/*
 * Declares the Firebase tracker and the interface through which it sends. The tracker chooses and
 * trims events, while the implementation behind IFirebaseAnalytics knows how to reach the
 * platform, so another platform can be added without touching the event rules.
 */
#pragma once

#include <memory>

#include "framework/analytics/AnalyticsManager.h"

namespace framework {

class IFirebaseAnalytics {
 public:
  virtual ~IFirebaseAnalytics() = default;
  virtual void LogEvent(const std::string& name, const IParcel& parameters) = 0;
  virtual void SetAnalyticsCollectionEnabled(bool enabled) = 0;
  virtual void SetUserId(const std::string& userId) = 0;
  virtual void SetUserProperty(const std::string& name, const std::string& property) = 0;
  virtual void LogScreen(const std::string& screen) = 0;
};

// Through the wrapper on the app's Android side.
class FirebaseAnalyticsAndroid : public IFirebaseAnalytics {
 public:
  void LogEvent(const std::string& name, const IParcel& parameters) override;
  void SetAnalyticsCollectionEnabled(bool enabled) override;
  void SetUserId(const std::string& userId) override;
  void SetUserProperty(const std::string& name, const std::string& property) override;
  void LogScreen(const std::string& screen) override;
};

class FirebaseAnalytics : public BaseEventsTracker {
 public:
  void LogEvent(const std::string& eventName, const IParcel& parameters) override;

  DESCRIBE(FirebaseAnalytics, (BaseEventsTracker))

 protected:
  bool TryInit() override;

 private:
  void TrySetUserId(const std::string& uid);
  void LogScreen(const std::string& screen);
  void OnPurchase(const ParametersInAppPurchase& purchase);

  // Null until TryInit succeeds; owned by the tracker.
  std::unique_ptr<IFirebaseAnalytics> _instance;
  // The id last passed to SetUserId. It prevents repeated calls and serves as the default for
  // events that carry no user id.
  std::string _lastUserId;
};

}  // namespace framework
