/*
 * Declares the tracker that reports events to Facebook, with a setting for purchases on each
 * mobile platform.
 */
#pragma once

#include "framework/analytics/AnalyticsManager.h"

namespace framework {

class FacebookAnalytics : public BaseEventsTracker {
 public:
  static constexpr auto NETWORK_ID = "fb";

  // Whether the player logs in with this network, or with none.
  static bool IsEventCanBeLogged(const IAnalyticsContext& context);

  bool InitializationInProgress() override;
  void LogEvent(const std::string& eventName, const IParcel& parameters) override;

  // These two are read by TracksPurchases when a purchase is sent. By default purchases are
  // reported on Android and left out on iOS.
  bool TrackPurchasesInAndroid = true;
  bool TrackPurchasesInIOS = false;
  DESCRIBE(FacebookAnalytics, (BaseEventsTracker), TrackPurchasesInAndroid, TrackPurchasesInIOS)

 protected:
  bool TryInit() override;

 private:
  void Send(const std::string& eventName, const IParcel& parameters);
  void SendPurchase(const ParametersInAppPurchase& purchase);
  bool TracksPurchases() const;
};

}  // namespace framework
