/*
 * Turns the notifications and the start reason into two accounts: a JSON pack, which includes
 * those still planned, and calls to the game's server, which lists only those shown. The reason
 * may be missing, and one that isn't in the list is told as the server's own. Nothing is kept
 * between calls.
 */
#include "NotificationServiceAnalytics.h"

#include <algorithm>

namespace notifications {

using framework::JsonArray;
using framework::JsonObject;

NotificationServiceAnalytics::Status NotificationServiceAnalytics::CalcStatus(
    const NotificationShown& notification, std::optional<int> startReason) {
  // Seconds count from the showing, so -60 means that it is due in a minute. Zero counts as shown.
  if (notification.secondsFromNotificationShowed < 0) return Planned;
  // Without a start reason the comparison is false for whatever id, which leaves Showed.
  return notification.id == startReason ? StartReason : Showed;
}

JsonArray NotificationServiceAnalytics::MakePack(const std::vector<NotificationShown>& notifications,
                                                 std::optional<int> startReason) {
  JsonArray pack;
  bool isReasonKnown = false;
  for (const NotificationShown& notification : notifications) {
    const Status status = CalcStatus(notification, startReason);
    isReasonKnown |= status == StartReason;
    pack.Add(JsonObject{{"type", "client"},
                        {"title", notification.title},
                        {"message", notification.message},
                        {"status", int(status)},
                        {"timeFromShowed", notification.secondsFromNotificationShowed},
                        {"id_external", std::to_string(notification.id)}});
  }
  // A reason that no entry took gets its own. Its id is a number, as in 42, while client entries
  // write theirs as text, as in "5".
  if (startReason && !isReasonKnown)
    pack.Add(JsonObject{{"type", "server"},
                        {"status", int(StartReason)},
                        {"timeFromShowed", 0},
                        {"id_external", *startReason}});
  return pack;
}

void NotificationServiceAnalytics::Report(ILocalNotificationsServices& services,
                                          const std::vector<NotificationShown>& notifications,
                                          std::optional<int> startReason) {
  std::vector<NotificationShown> shown = notifications;
  std::erase_if(shown, [](const auto& one) { return one.secondsFromNotificationShowed < 0; });
  // The call is made for an empty list too.
  services.SendNotificationShown(shown);
  if (!startReason) return services.SendDidNotRespondOnNotification();
  const auto reason = std::ranges::find(notifications, *startReason, &NotificationShown::id);
  if (reason != notifications.end())
    services.SendRespondToLocalNotification(reason->id, int(reason->secondsFromNotificationShowed));
  else
    services.SendRespondToServerNotification(*startReason);
}

}  // namespace notifications
