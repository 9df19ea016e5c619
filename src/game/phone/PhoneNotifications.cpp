/*
 * Keeps the planned notifications in the phone's memory and offers the newest as a card when the
 * player comes back. Planning stamps each with a moment in UTC, which FindNewest later compares
 * with the clock, so nothing needs to run in between. "Open" stores the id that
 * GetStartReasonNotificationId reads until it is cleared.
 */
#include "PhoneNotifications.h"

#include "Phone.h"
#include "engine/World.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/json/Json.h"
#include "framework/texts/Locale.h"

namespace game {

using namespace engine;
using framework::JsonArray;
using framework::JsonObject;

static constexpr auto planned = "notifications.planned";  // each with the moment "at" which it appears
static constexpr auto permission = "notifications.permission";
static constexpr auto tapped = "tap";

void PhoneNotifications::SetAlarmNotificationsFromJsonArr(const std::string& batch) {
  const double now = World::Current().Now().utc;
  const JsonArray texts = framework::Json::Parse(batch)->AsArray();
  JsonArray list;
  for (int i = 0; i < texts.Count(); ++i) {
    // Each entry of the batch is a string that holds JSON of its own.
    JsonObject notification(texts.GetString(i));
    const double delay = notification.GetDouble("delay");
    // A negative delay plans nothing, while 0 is due at once.
    if (delay < 0) continue;
    notification.SetDouble("at", now + delay);
    list.Add(notification);
  }
  // Replaces the whole earlier plan, also when the new list is empty.
  Phone::Set(planned, list.ToString());
}
void PhoneNotifications::CancelAlarmNotificationsAll() { Phone::Set(planned, "[]"); }

int PhoneNotifications::GetStartReasonNotificationId() {
  // Text that is no number, as after clearing, gives noReason.
  return int(ToInteger(Phone::Get(tapped)).value_or(noReason));
}
void PhoneNotifications::ClearStartReasonNotificationId() { Phone::Set(tapped, ""); }

bool PhoneNotifications::CheckPermission() { return Phone::Get(permission) == "Allow"; }

// What is allowed needs no question.
Task<bool> PhoneNotifications::AskForPermissions() {
  if (CheckPermission()) co_return true;
  // The answer is kept, but only "Allow" ends the asking: after "Deny" the next call shows the
  // card again.
  Phone::Set(permission, co_await Phone::Show({.title = framework::Locale::GetText("phone_notifications"),
                                               .buttons = {"Allow", "Deny"},
                                               .pausesGame = true}));
  co_return CheckPermission();
}

// None when nothing has appeared, or all of it has gone stale.
static JsonObject FindNewest() {
  const double now = World::Current().Now().utc;
  JsonObject newest = nullptr;
  const JsonArray list = framework::Json::Parse(Phone::Get(planned)).value_or(framework::Json()).AsArray();
  for (const JsonObject& one : list.AsObjects()) {
    const double at = one.GetDouble("at"), freshFor = one.GetDouble("expire_time");
    // With "at" 1060 and "expire_time" 100 it shows from 1060 until just before 1160; an
    // "expire_time" of 0 never goes stale.
    const bool isShown = at <= now && (freshFor == 0 || now < at + freshFor);
    // Of two with the same moment the earlier in the list stays.
    if (isShown && (!newest || newest.GetDouble("at") < at)) newest = one;
  }
  return newest;
}

static Task<> GreetPlayer() {
  if (const JsonObject newest = FindNewest()) {
    const std::string answer = co_await Phone::Show({.title = newest.GetString("title"),
                                                     .text = newest.GetString("message"),
                                                     .buttons = {"Open", "Dismiss"}});
    if (answer == "Open") Phone::Set(tapped, newest.GetString("notify_id"));
  }
  // Comes after the card, so the game stays paused until the player has answered, or goes on at
  // once when there is nothing to show.
  World::Current().Pause(false);
}

void PhoneNotifications::BringPlayerBack() {
  static const PerWorld<TaskHandle> greeting;
  // A call while a greeting still runs changes nothing, so there is one card and one end of the
  // pause.
  if (!greeting->IsRunning()) *greeting = framework::CoroutineHelper::Start(GreetPlayer());
}

PlayScript::Word PhoneNotifications::AwayWord() {
  return [](PlayScript::Arguments arguments) static->Task<> {
    const double seconds = ToNumber(arguments.at(0)).value();
    co_await EndOfFrame();
    World::Current().Pause(true);
    // The time must pass before the greeting looks at the clock: `away 3600` lets a notification
    // with a delay of 60 appear.
    World::Current().Skip(seconds);
    BringPlayerBack();
  };
}

}  // namespace game
