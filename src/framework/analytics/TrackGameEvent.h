/*
 * Declares how the game reports events and how analytics services receive them. An event is a name
 * and a parcel of parameters; the constants give both sides the same spelling. The game calls the
 * functions of TrackGameEvent, and each service joins through AddTracker with its own
 * IGameEventsTracker. Global parameters should be set before the events that are to carry them.
 */
#pragma once

#include <string>

#include "engine/Ref.h"
#include "framework/values/Parcel.h"

namespace framework {

namespace EventNames {

// Its parameters are laid out by ParametersInAppPurchase, which a tracker can use to read them
// back.
inline constexpr auto ECOMMERCE_PURCHASE = "ecommerce_purchase";
inline constexpr auto LEVEL_UP = "level_up";
inline constexpr auto LOGIN = "login";
inline constexpr auto TUTORIAL_COMPLETE = "tutorial_complete";
// Carries the screen under SCENE_NAME, whereas SHOW_WINDOW carries the scene there and the window
// under VALUE.
inline constexpr auto SHOW_SCREEN = "show_screen";
inline constexpr auto SHOW_WINDOW = "show_window";
inline constexpr auto APP_OPEN = "app_open";
inline constexpr auto TARGET_LEVEL_REACHED = "target_level_reached";
inline constexpr auto EARN_VIRTUAL_CURRENCY = "earn_virtual_currency";
inline constexpr auto SPEND_VIRTUAL_CURRENCY = "spend_virtual_currency";
inline constexpr auto JOIN_GROUP = "join_group";
inline constexpr auto POST_SCORE = "post_score";
inline constexpr auto PRESENT_OFFER = "present_offer";
inline constexpr auto SHARE = "share";
inline constexpr auto TUTORIAL_BEGIN = "tutorial_begin";
inline constexpr auto UNLOCK_ACHIEVEMENT = "unlock_achievement";
inline constexpr auto SECOND_SESSION = "second_session";
inline constexpr auto FIRST_USERS_REWARD = "first_users_reward";
inline constexpr auto ADDITIONAL_TUTORIAL_START = "additional_tutorial_start";
inline constexpr auto ADDITIONAL_TUTORIAL_FINISH = "additional_tutorial_finish";

}  // namespace EventNames

namespace ParameterNames {

// These keys are shared by events and global parameters. A global one with the name of an event's
// own parameter meets it in the same parcel.
inline constexpr auto ACHIEVEMENT_ID = "achievement_id";
inline constexpr auto CURRENCY = "currency";
inline constexpr auto GROUP_ID = "group_id";
inline constexpr auto ITEM_CATEGORY = "item_category";
inline constexpr auto ITEM_ID = "item_id";
inline constexpr auto ITEM_NAME = "item_name";
inline constexpr auto LEVEL = "level";
inline constexpr auto LOCATION = "location";
// Holds the revenue that was given to LogInAppPurchase.
inline constexpr auto PRICE = "price";
inline constexpr auto QUANTITY = "quantity";
inline constexpr auto SCORE = "score";
inline constexpr auto TRANSACTION_ID = "transaction_id";
inline constexpr auto VALUE = "value";
inline constexpr auto VIRTUAL_CURRENCY_NAME = "virtual_currency_name";
inline constexpr auto SCENE_NAME = "scene_name";
// Kept among the global parameters by SetUserId.
inline constexpr auto USER_ID = "user_id";

}  // namespace ParameterNames

// What a purchase event tells; a text that is empty is left out.
struct ParametersInAppPurchase {
  std::string itemId;
  std::string itemName;
  std::string itemCategory;
  std::string transactionId;
  std::string currency;
  // Unlike the texts, the numbers are written in any case, so a 0 here does reach the trackers.
  int64_t quantity = 0;
  double price = 0;

  // Meant for a tracker that has got a purchase event and needs its fields.
  static ParametersInAppPurchase Read(const IParcel& bundle);
  // Adds to the bundle and doesn't clear it, so global parameters that were copied in before
  // remain.
  void Write(IParcel& bundle) const;
};

// Hands the game's events to one analytics service.
class IGameEventsTracker {
 public:
  virtual ~IGameEventsTracker() = default;
  // May throw: the exception is logged and the other trackers still get the event. With a replay
  // it is called from within AddTracker, before that returns.
  virtual void LogEvent(const std::string& name, const IParcel& parameters) = 0;
};

// The game reports here what the player does, for analytics. The last 99 events are kept for trackers that
// join later.
namespace TrackGameEvent {

// This and the named functions below add the global parameters as they are at the time of the
// call.
void LogAppOpen();
void LogShowScreen(const std::string& screenName);
void LogShowWindow(const std::string& sceneName, const std::string& windowName);
// An empty transactionId is left out of the event and not refused here.
void LogInAppPurchase(const std::string& itemId, int64_t quantity, double revenue,
                      const std::string& currency, const std::string& transactionId);
void LogLevelUp(int64_t level);
void LogTargetLevelReached();
void LogTutorialComplete();
void LogLogin();
void LogSecondSession();
void LogFirstUsersReward();
void LogAdditionalTutorialStart();
void LogAdditionalTutorialFinish();

// Any other event, with just these parameters.
void LogEvent(const std::string& name, IParcel parameters);

// Throws ArgumentNullError for an empty tracker. Without playHistory the tracker gets only the
// events that follow.
void AddTracker(engine::Ref<IGameEventsTracker> tracker, bool playHistory);
bool ContainsTracker(const engine::Ref<IGameEventsTracker>& tracker);

// Parameters that go with each of the events above.
void PutGlobalString(const std::string& key, const std::string& value);
// Changes only events that are logged afterwards; those in the history keep what they had.
void PutGlobalInteger(const std::string& key, int64_t value);
void PutGlobalReal(const std::string& key, double value);
void SetUserId(const std::string& userId);  // an empty one takes it away

}  // namespace TrackGameEvent

}  // namespace framework
