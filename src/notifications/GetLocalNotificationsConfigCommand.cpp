/*
 * Asks the server for the reminders' texts and reports to it which reminders were shown, answered
 * or ignored. The config is read from the reply's JSON into a LocalNotificationConfig and handed
 * to the caller's callback. The reports are one-way calls, so a caller learns nothing of their
 * outcome.
 */
#include "GetLocalNotificationsConfigCommand.h"

#include "app/connection/CommandReply.h"
#include "app/services/ISlotGameInterface.h"
#include "framework/backend/BackEndRequest.h"
#include "framework/texts/StringUtils.h"
#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

namespace notifications {

using namespace app;
using framework::BackEndRequest;
using framework::JsonArray;
using framework::JsonObject;
using framework::StringTemplate;

static const SharedCommands<ILocalNotificationsServices> localNotificationsServices(
    MakeCommands<GetLocalNotificationsConfigCommand>);

// The type is trimmed because TakeText compares it exactly with the start of a notification's
// name; a stray space would keep the text from being chosen.
LocalNotificationInfo::LocalNotificationInfo(const JsonObject& json)
    : type(framework::StringUtils::Trim(json.GetString("type"))),
      id(json.GetInt("id")),
      title(StringTemplate::From(json.GetString("title"))),
      message(StringTemplate::From(json.GetString("message"))) {
  if (!json.ContainsNonNullValue("type")) throw framework::InvalidOperationError("type");
}

LocalNotificationConfig::LocalNotificationConfig(const JsonObject& data) {
  const JsonArray list = data.GetArray("notifications");
  if (!list) throw framework::InvalidOperationError("notifications");
  // An entry without a type throws out of this constructor, so the whole config is refused, not
  // just that entry.
  for (const JsonObject& json : list.AsObjects()) notifications.emplace_back(json);
}

GetLocalNotificationsConfigCommand::GetLocalNotificationsConfigCommand(IServerConnection& serverConnection)
    : _serverConnection(serverConnection) {
  // This must be the same command name that GetLocalNotificationsConfig asks for.
  serverConnection.Cache().GetOrCreateEntryForCommand("notification.configuration");
}

void GetLocalNotificationsConfigCommand::GetLocalNotificationsConfig(
    std::function<void(std::shared_ptr<ILocalNotificationConfig>)> onSuccess,
    std::function<void(const std::string& error)> onError) {
  CommandReply::Ask(_serverConnection, "notification.configuration", {},
                    CommandReply::Read<LocalNotificationConfig>, std::move(onSuccess), std::move(onError));
}

// Turns an age in seconds back into a UTC time: at 12:00:00 an age of 90 gives 11:58:30. A
// negative age gives a time still to come. The server gets a space between date and time.
static std::string WhenShown(const NotificationShown& notification) {
  framework::DateTime time = framework::DateTime::UtcNow();
  time.time -= std::chrono::seconds(notification.secondsFromNotificationShowed);
  std::string text = framework::StringConverter::ToString(time);
  text[text.find('T')] = ' ';
  return text;
}

void GetLocalNotificationsConfigCommand::SendNotificationShown(
    const std::vector<NotificationShown>& allShownNotifs) {
  // An empty list is still reported, as an empty array.
  JsonArray data;
  for (const NotificationShown& notification : allShownNotifs)
    data.Add(
        JsonObject{{"id", notification.id}, {"type", notification.tag}, {"time", WhenShown(notification)}});
  BackEndRequest::CallOneWay("notification.stat.created", JsonObject{{"data", data}});
}

// Both kinds of response share one command; the scope tells whether the id belongs to a local
// reminder or to a server notification.
static void SendResponse(int id, int seconds, std::string_view scope) {
  BackEndRequest::CallOneWay("notification.stat.accepted",
                             JsonObject{{"id", id}, {"duration", seconds}, {"scope", scope}});
}
void GetLocalNotificationsConfigCommand::SendRespondToLocalNotification(int id,
                                                                        int secondsFromNotificationShowed) {
  SendResponse(id, secondsFromNotificationShowed, "client");
}
void GetLocalNotificationsConfigCommand::SendRespondToServerNotification(int id) {
  // The caller gives no age for a server notification, so the duration is sent as 0.
  SendResponse(id, 0, "server");
}
void GetLocalNotificationsConfigCommand::SendDidNotRespondOnNotification() {
  BackEndRequest::CallOneWay("notification.stat.viewed", JsonObject());
}

}  // namespace notifications
