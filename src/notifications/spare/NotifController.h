#pragma once

#include <memory>
#include <vector>

#include "engine/Event.h"
#include "notifications/LocalNotification.h"
#include "notifications/Notification.h"

namespace notifications {

// What somebody wants to remind the player of, with texts to choose from.
struct NotifObject {
  struct Text {
    int id = 0;
    framework::StringTemplate title, message;
  };
  enum class EGenerationBehaviour { UseTimeCount, UseTextCount };  // texts repeat, or each serves once

  EGenerationBehaviour generationBehaviour = EGenerationBehaviour::UseTimeCount;
  std::vector<Text> texts = {};
  Notification::Context context = {};
  EventSchedule eventSchedule = {};
  std::optional<Moment> expirationTime = {};

  // One for each time, with the texts for which there are all values, in any order.
  std::vector<LocalNotification> GeneratePlatformNotifs() const;
};

class IBaseNotificationEmitter {
 public:
  virtual ~IBaseNotificationEmitter() = default;
  virtual std::vector<NotifObject> GetActualNotifs() = 0;
};

// Another way to reminders than the registry, for games that would rather be asked: whenever the player
// leaves, each emitter tells what it wants now. Their notifications are taken back when the player returns.
class NotifController : public engine::Object {
 public:
  using Filter = std::function<std::vector<NotifObject>(std::vector<NotifObject> all)>;

  // Nothing in the next seconds, nothing at night, and none close to another one.
  static IScheduler CreateScheduler();

  explicit NotifController(IScheduler scheduler = CreateScheduler(), Filter filter = nullptr);

  void RegisterEmitter(std::shared_ptr<IBaseNotificationEmitter> emitter);
  void UnregisterEmitter(const IBaseNotificationEmitter& emitter);
  void SetNotifications();
  int LaunchSavedStartReasonNotificationId() const { return _launchReason; }  // by which this run began

 private:
  const IScheduler _scheduler;
  const Filter _filter;
  const int _launchReason;
  std::vector<std::shared_ptr<IBaseNotificationEmitter>> _emitters;
  engine::Connection _pauses;
};

}  // namespace notifications
