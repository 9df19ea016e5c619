#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Schedule.h"
#include "framework/texts/StringTemplate.h"

namespace notifications {

// What the game would call the player back for, under a name that the server knows. Features write it down
// whenever their state changes. Nothing reaches the device before the player leaves: then
// NotificationRemindersInitializer finds a text for each time.
class Notification {
 public:
  using Context = framework::StringTemplate::Parameters;  // the values that texts may show
  using Filter = std::function<std::vector<Notification>(std::vector<Notification> all)>;
  using Setter = std::function<void(const Notification& notification, Moment when)>;

  std::string name;  // what follows a "#" only tells apart two that share their texts
  std::string_view TypeOfTexts() const { return std::string_view(name).substr(0, name.find('#')); }
  Context context = {};
  std::optional<Moment> expiresOn = {};  // later times are dropped
  std::optional<EventSchedule> eventSchedule = {};

  // New times replace the earlier ones; expiry and context stay. Exact times are never moved.
  static void UpdateNotificationTime(const std::string& name, std::vector<Moment> when,
                                     Moment latest = Moment::max());
  static void UpdateNotificationExactTime(const std::string& name, std::vector<Moment> when);
  static void UpdateNotificationExpireTime(const std::string& name, Moment expiresOn);
  static void UnscheduleNotification(const std::string& name);  // the context stays
  static void DeleteNotification(std::string_view name);
  static void UpdateNotificationContext(const std::string& name, const std::string& key,
                                        engine::Scalar value);
  static void DeleteNotificationContextKey(std::string_view name, std::string_view key);
  // For the texts of all. What a notification says itself comes first.
  static void UpdateGlobalContext(const std::string& key, engine::Scalar value);
  static void DeleteNotificationGlobalContextKey(std::string_view key);
  static void Clear();

  static void ApplyScheduler(const IScheduler& scheduler);
  // Hands on each time that is still wanted, with the whole context. The filter works on copies.
  static void SetNotifications(const Filter& filter, const Setter& setNotification);
};

}  // namespace notifications
