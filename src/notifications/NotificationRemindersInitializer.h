#pragma once

#include <memory>
#include <vector>

#include "GetLocalNotificationsConfigCommand.h"
#include "Notification.h"
#include "NotificationServiceSender.h"
#include "app/services/ServiceProvider.h"
#include "reminders/GameReminders.h"

namespace notifications {

// Calls the player back. When they leave the game, each time in the registry (Notification) gets a text of
// the server and goes to the device. When they return, what is still to come is taken back, and the server
// hears what has been shown, and whether that was why they came.
class NotificationRemindersInitializer : public engine::Object {
 public:
  NotificationRemindersInitializer(ILocalNotificationsServices& server, app::UserServices& user,
                                   app::FeatureManagersContainer& features);

  engine::Event<> OnLeaving;  // the last moment for times in the registry

 private:
  engine::Task<> Begin();
  void RequestConfig();
  void OnPause(bool paused);
  void SetNotifications();
  void ClearNotificationsAndSendAnalytics();

  ILocalNotificationsServices& _server;
  std::shared_ptr<ILocalNotificationConfig> _config;  // the texts; none until the server has told them
  bool _isInited = false;
  bool _isAway = false;  // a phone may tell it twice, and end the game after that
  GameReminders _reminders;
  NotificationServiceSender _sender;
  engine::Connections _connections;
  engine::Tasks _tasks;
};

// Nobody wants to be called all day long: of the next 24 hours' times that may be moved, the first two stay.
std::vector<Notification> LimitNotificationsAtFirstDay(std::vector<Notification> all);

}  // namespace notifications

namespace app::ServiceProvider {
inline constexpr Service<notifications::NotificationRemindersInitializer> localNotifications{
    "localNotifications"};
}
