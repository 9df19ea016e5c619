/*
 * Hands reminders to the device as JSON and remembers what was handed over. Schedule replaces
 * everything at once: it cancels the old reminders, sends the new batch, then keeps the list in
 * memory and in a file. Scheduled reads that file when it is created, so Notifications can tell
 * after a restart what an earlier run had planned.
 */
#include "LocalNotification.h"

#include <algorithm>

#include "IDeviceNotifications.h"
#include "NotificationToken.h"
#include "engine/World.h"
#include "engine/platform/Files.h"
#include "framework/json/Json.h"
#include "framework/log/Log.h"
#include "framework/texts/Emoji.h"

namespace notifications {

using namespace framework;
using std::chrono::days;

static constexpr auto listName = "localNotifications";
static constexpr auto fileName = "localNotifications.txt";

bool LocalNotification::IsSilent() const {
  constexpr std::chrono::hours dayStart{7}, dayEnd{21};
  const auto local = ToLocalTime(when);
  // This is the time since local midnight: 07:00 has sound, while 06:59 and 21:00 are silent.
  const auto time = local - std::chrono::floor<days>(local);
  return time < dayStart || time >= dayEnd;
}

bool LocalNotification::CanShow() {
  return !NotificationToken::NeedsPermission() || NotificationToken::CheckPermission();
}

// The members that the device's scheduler knows; what is 0 or empty is left out.
static std::string DescribeForDevice(const LocalNotification& notification) {
  JsonObject description;
  const auto addNumber = [&](std::string_view key, int64_t number) {
    if (number != 0) description.SetInt64(key, number);
  };
  const auto addText = [&](std::string_view key, const std::string& text) {
    if (!text.empty()) description.SetString(key, text);
  };
  addNumber("notify_id", notification.id);
  addText("message", notification.message);
  addText("title", notification.title);
  // The delay counts in seconds from this moment, so the description has to reach the device at
  // once.
  addNumber("delay", (notification.when - Now()).count());
  // Gives 1 by day; at night the value is 0, so the member is left out.
  addNumber("use_sound", !notification.IsSilent());
  // Expiry counts from the time of showing, not from now: shown at 10:00 and expiring at 12:00
  // gives 7200.
  if (notification.expirationTime)
    addNumber("expire_time", (*notification.expirationTime - notification.when).count());
  return description.ToString();
}

namespace {

// What the device was given, also by an earlier run.
struct Scheduled {
  std::vector<LocalNotification> list = Read();

  static std::vector<LocalNotification> Read() {
    std::vector<LocalNotification> list;
    const std::string text = engine::Files::Read(fileName).value_or("");
    // A missing file and an empty one both mean that nothing was scheduled.
    if (text.empty()) return list;
    try {
      InfoStorage::Data data;
      const JsonObject values(text);
      for (const std::string& key : values.Keys()) data[key] = values.GetString(key);
      InfoStorageExtension::Restore(list, listName, InfoStorage(&std::as_const(data)));
    } catch (const std::exception&) {
      Log::WriteException();
      // Entries restored before the failure go too, so the list is either complete or empty.
      list.clear();
    }
    return list;
  }
  void Save() const {
    engine::World::Current().Guard([this] {
      // The list goes through a flat map of texts, the same form from which Read restores it.
      InfoStorage::Data data;
      InfoStorage storage(&data);
      InfoStorageExtension::Store(list, listName, storage);
      JsonObject values;
      for (const auto& [key, value] : data) values.SetString(key, value);
      engine::Files::Write(fileName, values.ToString(true));
    });
  }
};

}  // namespace

static const engine::PerWorld<Scheduled> scheduled;

const std::vector<LocalNotification>& LocalNotification::Notifications() { return scheduled->list; }

void LocalNotification::Schedule(std::vector<LocalNotification> notifications) {
  IDeviceNotifications& device = IDeviceNotifications::Current();
  // Cancelling comes first and also happens for an empty list; this is how UnscheduleAll takes
  // everything back.
  device.CancelAlarmNotificationsAll();
  JsonArray batch;
  for (const LocalNotification& notification : notifications) {
    Log::Write("LocalNotification", "Schedule: #{0} {1} after {2} s: '{3}' silent: {4}", notification.id,
               notification.tag, (notification.when - Now()).count(), Emoji::UnProcess(notification.message),
               notification.IsSilent());
    batch.Add(DescribeForDevice(notification));
  }
  if (batch.Count() > 0) device.SetAlarmNotificationsFromJsonArr(batch.ToString());
  // Nothing was stored and nothing is new, so the file needn't be written.
  if (notifications.empty() && scheduled->list.empty()) return;
  scheduled->list = std::move(notifications);
  scheduled->Save();
}

void LocalNotification::UnscheduleAll() {
  // Once cleared, the same start reason isn't reported again at the next return.
  IDeviceNotifications::Current().ClearStartReasonNotificationId();
  Schedule({});
}

// Only the type changes, without any shift of hours: the seconds already count in UTC.
static DateTime ToDateTime(Moment moment) {
  return {std::chrono::local_time<TimeSpan>(moment.time_since_epoch()), DateTime::Kind::Utc};
}

// The expiry isn't stored: the device has been given it, and the report after a restart needs only
// the id, tag, time and texts. Restore reads the same keys, so the two must change together.
void LocalNotification::Store(InfoStorage& storage) const {
  using InfoStorageExtension::SetNotDefaultValue;
  SetNotDefaultValue(storage, "Id", int32_t(id));
  SetNotDefaultValue(storage, "Title", title);
  SetNotDefaultValue(storage, "Message", message);
  storage.SetValue("When", ToDateTime(when));
  SetNotDefaultValue(storage, "LocalizationKey", tag);
}

void LocalNotification::Restore(const InfoStorage& storage) {
  id = storage.GetInt32("Id");
  title = storage.GetString("Title");
  message = storage.GetString("Message");
  // DateTime is finer than Moment, so the fraction of a second is cut off.
  when =
      Moment(std::chrono::floor<std::chrono::seconds>(storage.GetDateTime("When").time.time_since_epoch()));
  tag = storage.GetString("LocalizationKey");
}

}  // namespace notifications
