/*
 * Decides when the player sees the game's own question about notifications, and starts the
 * permission request once they agree. TryToAsk finds or adds the component on the persistent
 * object, and TryAskNow checks the conditions there. Two dates in the preferences keep the pace
 * from one run to the next.
 */
#include "AskNotifications.h"

#include "NotificationToken.h"
#include "app/player/User.h"
#include "engine/platform/Preferences.h"
#include "framework/frame/PersistentGameObject.h"
#include "framework/log/Log.h"
#include "framework/values/StringConverter.h"
#include "ui/dialogs/AskNotificationsWindow.h"

namespace notifications {

REGISTER(AskNotifications)

using namespace engine;
using namespace std::chrono_literals;
using framework::DateTime;
using framework::StringConverter::ToDateTime;

static constexpr auto LAST_DATE_KEY = "AskNotifLastDate";
static constexpr auto SECOND_DATE_KEY = "AskNotifSecondDate";

void AskNotifications::TryToAsk() {
  framework::PersistentGameObject::GetOrAddComponent<AskNotifications>().TryAskNow();
}

static void SaveNow(std::string_view key) {
  Preferences::SetText(key, framework::StringConverter::ToString(DateTime::UtcNow()));
}

// The second time comes after two days, all others after three. The device's clock may have been far ahead.
static bool IsTimeToAsk() {
  framework::TimeSpan passed;
  try {
    passed = DateTime::UtcNow().time - ToDateTime(Preferences::GetText(LAST_DATE_KEY)).time;
  } catch (const framework::FormatError&) {
    return true;  // for the first time
  }
  const bool isSecond = Preferences::GetText(SECOND_DATE_KEY).empty();
  // After 50 hours the second question is due, but a later one is not. A last date 80 hours ahead
  // of the clock also counts as long ago.
  if (std::chrono::abs(passed) <= (isSecond ? 48h : 72h)) return false;
  if (isSecond) SaveNow(SECOND_DATE_KEY);
  return true;
}

void AskNotifications::TryAskNow() {
  constexpr int firstLevel = 2;
  const auto* player = app::User::UserData();
  // IsTimeToAsk has to stay last: it may store the second date, and a failed check after it would
  // use up the short wait without a window.
  if (!player || player->level < firstLevel || NotificationToken::CheckPermission() ||
      !NotificationToken::CanAsk() || !IsTimeToAsk())
    return;
  // Stored before the window opens, so a question left unanswered counts as asked.
  SaveNow(LAST_DATE_KEY);
  const auto ask = IfAlive(this, [this] { Run(NotificationToken::AskForPermissions()); });
  ui::AskNotificationsWindow::Show(
      {.onOk = ask, .onDeny = [] { framework::Log::Trace("The player wants no notifications now"); }});
}

}  // namespace notifications
