/*
 * Sends chosen game events to Facebook. LogEvent filters an event and passes it to Init as a
 * callback; from there Send picks the matching call, and purchases also depend on a switch for
 * each platform. All access goes through Service, which dereferences the pointer unchecked, so
 * TryInit has to find a service first.
 */
#include "FacebookAnalytics.h"

#include "engine/World.h"
#include "engine/content/Settings.h"
#include "engine/platform/Device.h"
#include "framework/analytics/AnalyticsServices.h"
#include "framework/log/Log.h"

namespace framework {

REGISTER_SETTINGS(FacebookAnalytics)

static IFacebook& Service() { return *AnalyticsServices::Current().facebook; }

bool FacebookAnalytics::IsEventCanBeLogged(const IAnalyticsContext& context) {
  const std::string network = context.DefaultSocialNetworkName();
  return network.empty() || network == NETWORK_ID;
}

bool FacebookAnalytics::InitializationInProgress() {
  return Service().GetState() == IFacebook::State::InitializationInProgress;
}

bool FacebookAnalytics::TryInit() {
  if (!AnalyticsServices::Current().facebook) return false;
  Service().Init([] { Log::Trace("[FacebookAnalytics] Facebook is initialized"); });
  // Success means that initialization was requested, not that it is finished;
  // InitializationInProgress tells whether it still runs.
  return true;
}

void FacebookAnalytics::LogEvent(const std::string& eventName, const IParcel& parameters) {
  Log::Trace("Facebook.LogEvent {0}", eventName);
  if (IsSkipped("Facebook", eventName)) return;
  // The callback may run after LogEvent has returned, so name and parameters are captured by
  // value, and IfAlive ties the call to the life of this tracker.
  Service().Init(engine::IfAlive(this, [this, eventName, parameters] {
    engine::World::Current().Guard([&] { Send(eventName, parameters); });
  }));
}

void FacebookAnalytics::Send(const std::string& eventName, const IParcel& parameters) {
  // Opening the app counts as an activation in any case, a login only if the default network is
  // this one.
  if (eventName == EventNames::APP_OPEN ||
      (eventName == EventNames::LOGIN && Context().DefaultSocialNetworkName() == NETWORK_ID))
    Service().ActivateApp();
  else if (eventName == EventNames::TUTORIAL_COMPLETE)
    Service().LogAppEvent("fb_mobile_tutorial_completion", {});
  else if (eventName == EventNames::TARGET_LEVEL_REACHED)
    Service().LogAppEvent("fb_mobile_level_achieved", 1);
  else if (eventName == EventNames::ECOMMERCE_PURCHASE && TracksPurchases())
    SendPurchase(ParametersInAppPurchase::Read(parameters));
}

void FacebookAnalytics::SendPurchase(const ParametersInAppPurchase& purchase) {
  Log::Trace("[FacebookAnalytics] OnPurchase");
  // An empty id is logged as an error but doesn't hold back the purchase.
  if (purchase.transactionId.empty()) Log::Error("FacebookAnalytics transaction id is empty.");
  Service().LogPurchase(purchase.price, purchase.currency);
}

bool FacebookAnalytics::TracksPurchases() const {
  switch (engine::Device::Facts().platform) {
    case engine::Platform::IPhone:
      return TrackPurchasesInIOS;
    case engine::Platform::Android:
      return TrackPurchasesInAndroid;
    // On other platforms purchases are tracked whatever the two settings say.
    default:
      return true;
  }
}

}  // namespace framework
