/*
 * Reports game events to Firebase through static calls to a Java wrapper, so it initializes only
 * where AndroidJava is available. LogEvent first brings the user id up to date, then filters the
 * event and cuts its parameters down to what that event needs. The Android class turns the
 * resulting parcel into a JSON object and passes it on. TryInit must have created the instance
 * before any event is logged.
 */
#include "FirebaseAnalytics.h"

#include "engine/content/Settings.h"
#include "framework/device/AndroidJava.h"
#include "framework/log/Log.h"

namespace framework {

REGISTER_SETTINGS(FirebaseAnalytics)

static void Call(const std::string& method, const JsonArray& arguments) {
  AndroidJava::CallStatic("FirebaseAnalyticsWrapper", method, arguments);
}

template <class T>
static void Put(JsonObject& bundle, char kind, const Parcel::Values<T>& values) {
  for (const auto& [name, value] : values) {
    // The kind only marks the trace: l for integers, r for reals, s for strings. A "+" line
    // without its "-" line shows the value at which Set broke off.
    Log::Trace("Firebase android data.{0}+: {1}: {2}", kind, name, value);
    bundle.Set(name, value);
    Log::Trace("Firebase android data.{0}-: {1}: {2}", kind, name, value);
  }
}

static JsonObject GetAndroidOsBundle(const std::string& event, const IParcel& parameters) {
  Log::Trace("Firebase android GetAndroidOsBundle+: {0}", event);
  JsonObject bundle;
  Put(bundle, 'l', parameters.integers);
  Put(bundle, 'r', parameters.reals);
  Put(bundle, 's', parameters.strings);
  Log::Trace("Firebase android GetAndroidOsBundle-: {0}", event);
  return bundle;
}

void FirebaseAnalyticsAndroid::LogEvent(const std::string& name, const IParcel& parameters) {
  const JsonObject bundle = GetAndroidOsBundle(name, parameters);
  // An event without parameters is sent with null in place of an empty object.
  if (bundle.Count() == 0) {
    Log::Trace("Firebase android: no data");
    Log::Trace("Firebase android logEvent: {0}", name);
    return Call("logEvent", {name, nullptr});
  }
  Log::Trace("Firebase android logEvent: {0} bundle: {1}", name, bundle.ToString());
  Call("logEvent", {name, bundle});
}
void FirebaseAnalyticsAndroid::SetAnalyticsCollectionEnabled(bool enabled) {
  Call("setAnalyticsCollectionEnabled", {enabled});
}
void FirebaseAnalyticsAndroid::SetUserId(const std::string& userId) { Call("setUserId", {userId}); }
void FirebaseAnalyticsAndroid::SetUserProperty(const std::string& name, const std::string& property) {
  Call("setUserProperty", {name, property});
}
void FirebaseAnalyticsAndroid::LogScreen(const std::string& screen) { Call("setCurrentScreen", {screen}); }

bool FirebaseAnalytics::TryInit() {
  if (!AndroidJava::IsAvailable()) return false;
  Log::Trace("Firebase try initialize. {0}", Context().AppVersion());
  Log::Trace("Firebase: initialize android.");
  // Has to exist before the calls below, as TrySetUserId uses it without a check.
  _instance = std::make_unique<FirebaseAnalyticsAndroid>();
  Log::Trace("Firebase.InitializeFirebase");
  _instance->SetAnalyticsCollectionEnabled(true);
  TrySetUserId(Context().UserId());
  return true;
}

void FirebaseAnalytics::TrySetUserId(const std::string& uid) {
  // Repeated ids are not sent again. As the last id starts out empty, an empty id at
  // initialization isn't sent either.
  if (uid == _lastUserId) return;
  _lastUserId = uid;
  _instance->SetUserId(uid);
  Log::Trace("Firebase.SetUserId {0}", uid);
}

void FirebaseAnalytics::LogEvent(const std::string& eventName, const IParcel& parameters) {
  Log::Trace("Firebase.LogEvent {0}", eventName);
  // Done before the skip check, so even a skipped event can change the user. If the parcel has no
  // user id, the last one is used as the default and TrySetUserId returns at once.
  TrySetUserId(parameters.GetString(ParameterNames::USER_ID, _lastUserId));
  if (IsSkipped("Firebase", eventName)) return;

  if (eventName == EventNames::SHOW_SCREEN) {
    LogScreen(parameters.GetString(ParameterNames::SCENE_NAME));
  } else if (eventName == EventNames::TUTORIAL_COMPLETE || eventName == EventNames::APP_OPEN ||
             eventName == EventNames::TARGET_LEVEL_REACHED) {
    // These events go out bare; whatever the caller put into the parcel is left behind.
    _instance->LogEvent(eventName, {});
  } else if (eventName == EventNames::LEVEL_UP) {
    // Only the level is copied into a new parcel, so other parameters of the event don't reach
    // Firebase.
    Parcel level;
    level.PutInteger(ParameterNames::LEVEL, parameters.GetInt64(ParameterNames::LEVEL));
    _instance->LogEvent(eventName, level);
  } else if (eventName == EventNames::ECOMMERCE_PURCHASE) {
    OnPurchase(ParametersInAppPurchase::Read(parameters));
  }
}

void FirebaseAnalytics::LogScreen(const std::string& screen) {
  // An empty name gives a warning and no call.
  if (screen.empty())
    Log::Warning("Screen name is not set.");
  else
    _instance->LogScreen(screen);
}

void FirebaseAnalytics::OnPurchase(const ParametersInAppPurchase& purchase) {
  Log::Trace("[FirenaseAnalytics] OnPurchase");
  // The purchase is still sent, with the empty id among its parameters.
  if (purchase.transactionId.empty()) Log::Error("Firebase transaction id is empty.");
  // Name and id stand in for each other: with the id "gems" and no name, both parameters become
  // "gems". They are empty only if both were.
  const std::string& name = purchase.itemName.empty() ? purchase.itemId : purchase.itemName;
  Parcel parameters;
  parameters.PutString(ParameterNames::ITEM_ID,
                       purchase.itemId.empty() ? purchase.itemName : purchase.itemId);
  parameters.PutString(ParameterNames::ITEM_NAME, name);
  // The category has no substitute, so the parameter is left out when empty.
  if (!purchase.itemCategory.empty())
    parameters.PutString(ParameterNames::ITEM_CATEGORY, purchase.itemCategory);
  parameters.PutString(ParameterNames::TRANSACTION_ID, purchase.transactionId);
  parameters.PutInteger(ParameterNames::QUANTITY, purchase.quantity);
  parameters.PutString(ParameterNames::CURRENCY, purchase.currency);
  parameters.PutReal(ParameterNames::VALUE, purchase.price);
  _instance->LogEvent(EventNames::ECOMMERCE_PURCHASE, parameters);
  Log::Trace("[FirenaseAnalytics] Track purchase {0}: {1}", name, purchase.transactionId);
}

}  // namespace framework
