/*
 * Takes the game's events, adds the global parameters and hands them to the trackers that have
 * joined. The named functions copy the globals, put in their own values and end in LogEvent, which
 * delivers to each tracker and then stores the event. AddTracker can replay that history to a
 * newcomer. Trackers, history and globals belong to the current world, and an exception from a
 * tracker goes to the log instead of the caller.
 */
#include "TrackGameEvent.h"

#include <algorithm>
#include <deque>
#include <utility>
#include <vector>

#include "engine/World.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace framework {

// Reads by the same names that Write uses, so a change to one of them must be made in both.
ParametersInAppPurchase ParametersInAppPurchase::Read(const IParcel& bundle) {
  return {.itemId = bundle.GetString(ParameterNames::ITEM_ID),
          .itemName = bundle.GetString(ParameterNames::ITEM_NAME),
          .itemCategory = bundle.GetString(ParameterNames::ITEM_CATEGORY),
          .transactionId = bundle.GetString(ParameterNames::TRANSACTION_ID),
          .currency = bundle.GetString(ParameterNames::CURRENCY),
          .quantity = bundle.GetInt64(ParameterNames::QUANTITY),
          .price = bundle.GetReal(ParameterNames::PRICE)};
}

// An empty text leaves alone what the bundle already holds under that name, for example a global
// parameter.
void ParametersInAppPurchase::Write(IParcel& bundle) const {
  // The pairs refer to the members without copying them, which is fine as they are used only
  // within this call.
  const std::pair<const char*, const std::string&> texts[] = {{ParameterNames::ITEM_ID, itemId},
                                                              {ParameterNames::ITEM_NAME, itemName},
                                                              {ParameterNames::ITEM_CATEGORY, itemCategory},
                                                              {ParameterNames::TRANSACTION_ID, transactionId},
                                                              {ParameterNames::CURRENCY, currency}};
  for (const auto& [name, text] : texts)
    if (!text.empty()) bundle.PutString(name, text);
  // Both numbers are written even when they are 0.
  bundle.PutInteger(ParameterNames::QUANTITY, quantity);
  bundle.PutReal(ParameterNames::PRICE, price);
}

namespace {

// The hundredth event makes the oldest one go, so 99 remain.
constexpr size_t MAX_HISTORY_SIZE = 100;  // which it stays below

// An event as it was logged, with the global parameters of that moment already among its own. A
// replay therefore shows the old values.
struct LoggedEvent {
  std::string name;
  IParcel parameters;
};

struct Front {
  std::vector<engine::Ref<IGameEventsTracker>> trackers;
  std::deque<LoggedEvent> history;
  // Copied into an event by the named functions; LogEvent itself doesn't add them.
  Parcel globalParameters;
};

}  // namespace

// One record per world, so neither trackers nor history pass from one world to the next.
static const engine::PerWorld<Front> front;

// An error of one service is nothing to the others, nor to the game.
static void LogEventSafe(const engine::Ref<IGameEventsTracker>& tracker, const LoggedEvent& event) {
  // Catches everything, whatever its type, so that the loops in LogEvent and AddTracker go on to
  // the next tracker or event.
  try {
    if (tracker) tracker->LogEvent(event.name, event.parameters);
  } catch (...) {
    Log::WriteException();
  }
}

void TrackGameEvent::LogEvent(const std::string& name, IParcel parameters) {
  LoggedEvent event{name, std::move(parameters)};
  // Goes through a copy of the list, because a tracker may add another one while it handles the
  // event, and that would invalidate the iteration.
  for (const auto& tracker : std::vector(front->trackers)) LogEventSafe(tracker, event);
  // The event is moved into the history, so this has to come after the loop that still reads it.
  front->history.push_back(std::move(event));
  if (front->history.size() >= MAX_HISTORY_SIZE) front->history.pop_front();
}

void TrackGameEvent::AddTracker(engine::Ref<IGameEventsTracker> tracker, bool playHistory) {
  // Refused before anything is changed, so the list gets no empty entry from here.
  if (!tracker) throw ArgumentNullError("tracker");
  // Nothing looks for duplicates here: a tracker added twice gets each event twice.
  // ContainsTracker lets the caller ask first.
  front->trackers.push_back(tracker);
  if (!playHistory) return;
  // Replays from the oldest event to the newest, over a copy, as a tracker that logs an event of
  // its own changes the history.
  for (const LoggedEvent& event : std::deque(front->history)) LogEventSafe(tracker, event);
}

bool TrackGameEvent::ContainsTracker(const engine::Ref<IGameEventsTracker>& tracker) {
  return std::ranges::count(front->trackers, tracker) > 0;
}

void TrackGameEvent::PutGlobalString(const std::string& key, const std::string& value) {
  front->globalParameters.PutString(key, value);
}
void TrackGameEvent::PutGlobalInteger(const std::string& key, int64_t value) {
  front->globalParameters.PutInteger(key, value);
}
void TrackGameEvent::PutGlobalReal(const std::string& key, double value) {
  front->globalParameters.PutReal(key, value);
}
void TrackGameEvent::SetUserId(const std::string& userId) {
  // The key is erased instead of set to an empty text, so that later events carry no user_id at
  // all.
  if (userId.empty())
    front->globalParameters.strings.erase(ParameterNames::USER_ID);
  else
    PutGlobalString(ParameterNames::USER_ID, userId);
}

// For events that have nothing to tell beyond the globals.
static void LogWithGlobals(const char* name) {
  TrackGameEvent::LogEvent(name, front->globalParameters.Clone());
}

void TrackGameEvent::LogAppOpen() { LogWithGlobals(EventNames::APP_OPEN); }
void TrackGameEvent::LogTargetLevelReached() { LogWithGlobals(EventNames::TARGET_LEVEL_REACHED); }
void TrackGameEvent::LogTutorialComplete() { LogWithGlobals(EventNames::TUTORIAL_COMPLETE); }
void TrackGameEvent::LogLogin() { LogWithGlobals(EventNames::LOGIN); }
void TrackGameEvent::LogSecondSession() { LogWithGlobals(EventNames::SECOND_SESSION); }
void TrackGameEvent::LogFirstUsersReward() { LogWithGlobals(EventNames::FIRST_USERS_REWARD); }
void TrackGameEvent::LogAdditionalTutorialStart() { LogWithGlobals(EventNames::ADDITIONAL_TUTORIAL_START); }
void TrackGameEvent::LogAdditionalTutorialFinish() { LogWithGlobals(EventNames::ADDITIONAL_TUTORIAL_FINISH); }

void TrackGameEvent::LogShowScreen(const std::string& screenName) {
  // Works on a clone, so the screen's name goes with this event and doesn't stay among the
  // globals.
  Parcel parameters = front->globalParameters.Clone();
  parameters.PutString(ParameterNames::SCENE_NAME, screenName);
  LogEvent(EventNames::SHOW_SCREEN, std::move(parameters));
}

void TrackGameEvent::LogShowWindow(const std::string& sceneName, const std::string& windowName) {
  Parcel parameters = front->globalParameters.Clone();
  parameters.PutString(ParameterNames::SCENE_NAME, sceneName);
  // The window goes under the general name VALUE, since SCENE_NAME already holds the scene it
  // belongs to.
  parameters.PutString(ParameterNames::VALUE, windowName);
  LogEvent(EventNames::SHOW_WINDOW, std::move(parameters));
}

void TrackGameEvent::LogInAppPurchase(const std::string& itemId, int64_t quantity, double revenue,
                                      const std::string& currency, const std::string& transactionId) {
  Parcel parameters = front->globalParameters.Clone();
  // Name and category stay empty here, so Write leaves them out. A purchase of "coins" in "USD"
  // with the id "t1" adds three texts and two numbers.
  ParametersInAppPurchase purchase;
  purchase.itemId = itemId;
  purchase.quantity = quantity;
  // The revenue is passed on as given and isn't multiplied by the quantity.
  purchase.price = revenue;
  purchase.currency = currency;
  purchase.transactionId = transactionId;
  purchase.Write(parameters);
  LogEvent(EventNames::ECOMMERCE_PURCHASE, std::move(parameters));
}

void TrackGameEvent::LogLevelUp(int64_t level) {
  Parcel parameters = front->globalParameters.Clone();
  parameters.PutInteger(ParameterNames::LEVEL, level);
  LogEvent(EventNames::LEVEL_UP, std::move(parameters));
}

}  // namespace framework
