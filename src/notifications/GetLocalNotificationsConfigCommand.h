#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/connection/IServerConnection.h"
#include "framework/texts/StringTemplate.h"

namespace notifications {

// The texts with which a kind of reminder calls the player back.
struct LocalNotificationInfo {
  explicit LocalNotificationInfo(const framework::JsonObject& json);

  std::string type;
  int id = 0;
  std::optional<framework::StringTemplate> title;
  std::optional<framework::StringTemplate> message;
};
using ILocalNotificationInfo = const LocalNotificationInfo;

struct LocalNotificationConfig {
  explicit LocalNotificationConfig(const framework::JsonObject& data);

  std::vector<LocalNotificationInfo> notifications;
};
using ILocalNotificationConfig = const LocalNotificationConfig;

// A reminder that the device has shown, or is still to show.
struct NotificationShown {
  int id = 0;
  std::string tag;
  int64_t secondsFromNotificationShowed = 0;  // negative before its time
  std::string title = {}, message = {};
};
using INotificationInfo = const NotificationShown;

// What the server says and wants to know about reminders. The reports reach it some time.
class ILocalNotificationsServices {
 public:
  virtual ~ILocalNotificationsServices() = default;
  virtual void GetLocalNotificationsConfig(
      std::function<void(std::shared_ptr<ILocalNotificationConfig>)> onSuccess,
      std::function<void(const std::string& error)> onError) = 0;
  virtual void SendNotificationShown(const std::vector<NotificationShown>& allShownNotifs) = 0;
  virtual void SendRespondToLocalNotification(int id, int secondsFromNotificationShowed) = 0;
  virtual void SendRespondToServerNotification(int id) = 0;
  virtual void SendDidNotRespondOnNotification() = 0;
};

class GetLocalNotificationsConfigCommand : public engine::Object, public ILocalNotificationsServices {
 public:
  explicit GetLocalNotificationsConfigCommand(app::IServerConnection& serverConnection);
  void GetLocalNotificationsConfig(std::function<void(std::shared_ptr<ILocalNotificationConfig>)> onSuccess,
                                   std::function<void(const std::string& error)> onError) override;
  void SendNotificationShown(const std::vector<NotificationShown>& allShownNotifs) override;
  void SendRespondToLocalNotification(int id, int secondsFromNotificationShowed) override;
  void SendRespondToServerNotification(int id) override;
  void SendDidNotRespondOnNotification() override;

 private:
  app::IServerConnection& _serverConnection;
};

}  // namespace notifications
