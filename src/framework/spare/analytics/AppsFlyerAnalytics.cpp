/*
 * Translates the game's event names into those of AppsFlyer and sends them through the platform's
 * service. TryInit configures and starts that service and then follows token refreshes; LogEvent
 * relies on the service being present. Only purchases carry values, which PurchaseValues reads
 * from the parcel.
 */
#include "AppsFlyerAnalytics.h"

#include "engine/content/Settings.h"
#include "framework/analytics/AnalyticsServices.h"
#include "framework/log/Log.h"
#include "framework/values/StringConverter.h"

namespace framework {

REGISTER_SETTINGS(AppsFlyerAnalytics)

bool AppsFlyerAnalytics::TryInit() {
  const auto service = AnalyticsServices::Current().appsFlyer;
  // Without the service the tracker reports that it can't be initialized, and nothing is
  // subscribed.
  if (!service) return false;
  // Debug mode and key are handed over before Start.
  service->SetIsDebug(isDebug);
  service->Init(developerKey);
  service->Start();
  // The lambda holds its own copy of the service pointer, so it doesn't look the service up again
  // on each refresh.
  _tokenRefresh = AnalyticsServices::Current().TokenRefresh.Connect(
      [service](const std::string& token) { service->UpdateServerUninstallToken(token); });
  return true;
}

static std::map<std::string, std::string> PurchaseValues(const IParcel& parameters) {
  Log::Trace("[AppsFlyerAnalytics] OnPurchase");
  const auto purchase = ParametersInAppPurchase::Read(parameters);
  // A missing id is only logged; the purchase is sent all the same, and the id isn't among its
  // values.
  if (purchase.transactionId.empty()) Log::Error("AppsFlyer transaction id is empty.");
  return {{"af_currency", purchase.currency},
          {"af_revenue", StringConverter::ToString(purchase.price)},
          {"af_quantity", StringConverter::ToString(purchase.quantity)}};
}

void AppsFlyerAnalytics::LogEvent(const std::string& eventName, const IParcel& parameters) {
  static const std::map<std::string, std::string> names{
      {EventNames::TUTORIAL_COMPLETE, "af_tutorial_completion"},
      {EventNames::TARGET_LEVEL_REACHED, "af_level_achieved"},
      {EventNames::SECOND_SESSION, "af_second_session"},
      {EventNames::FIRST_USERS_REWARD, "af_first_battle_session"},
      {EventNames::ADDITIONAL_TUTORIAL_START, "af_additional_tutorial_start"},
      {EventNames::ADDITIONAL_TUTORIAL_FINISH, "af_additional_tutorial_finish"},
      {EventNames::ECOMMERCE_PURCHASE, "af_purchase"},
  };
  Log::Trace("AppsFlyer.LogEvent {0}", eventName);
  if (IsSkipped("AppsFlyer", eventName)) return;
  const auto name = names.find(eventName);
  // Events without an entry in the table are dropped here.
  if (name == names.end()) return;
  const bool isPurchase = eventName == EventNames::ECOMMERCE_PURCHASE;
  AnalyticsServices::Current().appsFlyer->SendEvent(
      name->second, isPurchase ? PurchaseValues(parameters) : std::map<std::string, std::string>());
}

}  // namespace framework
