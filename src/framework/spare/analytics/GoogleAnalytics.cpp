/*
 * Reports game events through a component on a cloned prefab. TryInit makes the clone and opens a
 * session with the app's version; LogEvent then maps each known event to a category and action, a
 * screen or a purchased item, and ignores the others.
 */
#include "GoogleAnalytics.h"

#include "engine/content/Settings.h"
#include "framework/analytics/AnalyticsServices.h"
#include "framework/frame/PersistentGameObject.h"
#include "framework/log/Log.h"

namespace framework {

REGISTER_SETTINGS(GoogleAnalytics)

bool GoogleAnalytics::TryInit() {
  // Both the prefab and its component are checked before cloning, so a failed attempt leaves no
  // object behind.
  if (!GoogleAnalyticsPrefab || !GoogleAnalyticsPrefab->Get<IGoogleAnalytics>()) return false;
  // The clone is placed under the persistent object, and events go to its component, not to the
  // prefab's.
  _instance = GoogleAnalyticsPrefab->Clone(PersistentGameObject::Instance()).Get<IGoogleAnalytics>();
  Log::Trace("[GoogleAnalytics] Initialize version: {0}", Context().AppVersion());
  _instance->StartSession(Context().AppVersion());
  return true;
}

void GoogleAnalytics::LogEvent(const std::string& eventName, const IParcel& parameters) {
  if (IsSkipped("GoogleAnalytics", eventName)) return;
  if (eventName == EventNames::TUTORIAL_COMPLETE)
    _instance->LogEvent("tutorial", "complete", 1);
  else if (eventName == EventNames::SHOW_SCREEN)
    _instance->LogScreen(parameters.GetString(ParameterNames::SCENE_NAME));
  else if (eventName == EventNames::LEVEL_UP)
    _instance->LogEvent("game", "level.up", parameters.GetInt64(ParameterNames::LEVEL));
  else if (eventName == EventNames::TARGET_LEVEL_REACHED)
    _instance->LogEvent("game", "target_level_reached", 1);
  else if (eventName == EventNames::ECOMMERCE_PURCHASE)
    OnPurchase(ParametersInAppPurchase::Read(parameters));
}

void GoogleAnalytics::OnPurchase(const ParametersInAppPurchase& purchase) {
  // An empty id is only logged; the item is sent regardless.
  if (purchase.transactionId.empty()) Log::Error("GoogleAnalytics transaction id is empty.");
  // Name and sku replace each other when one is empty: an item with the name "Sword" and no id is
  // sent with "Sword" as both.
  const std::string& name = purchase.itemName.empty() ? purchase.itemId : purchase.itemName;
  const std::string& sku = purchase.itemId.empty() ? purchase.itemName : purchase.itemId;
  _instance->LogItem(purchase.transactionId, name, sku, purchase.itemCategory, purchase.price,
                     purchase.quantity, purchase.currency);
  Log::Trace("[GoogleAnalytics] Track purchase {0}: {1}", name, purchase.transactionId);
}

}  // namespace framework
