/*
 * Plans the reminders on the device when the player leaves, and takes them back at the next return
 * or start, reporting what became of them. Leaving lets the features write down their last state,
 * adjusts the registered times, then pairs each time with a text from the server's config.
 * Returning copies the planned list before clearing it, because the reports are made from it.
 * Pauses count only after Begin has seen all services initialized.
 */
#include "NotificationRemindersInitializer.h"

#include <algorithm>

#include "AskNotifications.h"
#include "IDeviceNotifications.h"
#include "LocalNotification.h"
#include "NotificationServiceAnalytics.h"
#include "NotificationServiceConfig.h"
#include "app/connection/NetworkProblemByResponse.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/ServiceInitializer.h"
#include "engine/World.h"
#include "framework/frame/PersistentGameObject.h"
#include "framework/log/Log.h"
#include "framework/texts/Emoji.h"

namespace notifications {

using namespace app;
using namespace engine;
using namespace std::chrono_literals;
namespace Log = framework::Log;

static const ServiceInitializer localNotificationInitializer(
    ServiceProvider::localNotifications,
    Needs(ServiceProvider::slotGameInterface, ServiceProvider::userServices,
          ServiceProvider::featureManagersContainer),
    [](const Ref<ISlotGameInterface>& game, const Ref<UserServices>& user,
       const Ref<FeatureManagersContainer>& features) {
      return std::make_shared<NotificationRemindersInitializer>(game->Get<ILocalNotificationsServices>(),
                                                                *user, *features);
    });

NotificationRemindersInitializer::NotificationRemindersInitializer(ILocalNotificationsServices& server,
                                                                   UserServices& user,
                                                                   FeatureManagersContainer& features)
    : _server(server), _reminders(user, features) {
  World& world = World::Current();
  _connections += world.Paused.Connect([this](bool paused) { OnPause(paused); });
  // Quitting counts as leaving, so reminders are also set when no pause came before it.
  _connections += world.Quitting.Connect([this] { OnPause(true); });
  _tasks.Run(Begin());
}

Task<> NotificationRemindersInitializer::Begin() {
  co_await ServiceProvider::WaitForInitialization();
  framework::PersistentGameObject::GetOrAddComponent<AskNotifications>();
  // Before this point OnPause does nothing, so a pause during loading can't replace an earlier
  // run's reminders before they are reported.
  _isInited = true;
  ClearNotificationsAndSendAnalytics();
  RequestConfig();
}

void NotificationRemindersInitializer::RequestConfig() {
  // The reply may come after this object is gone, hence IfAlive around this callback.
  const auto keep = [this](std::shared_ptr<ILocalNotificationConfig> config) { _config = std::move(config); };
  _server.GetLocalNotificationsConfig(IfAlive(this, keep), NetworkProblemByResponse::LogError);
}

void NotificationRemindersInitializer::OnPause(bool paused) {
  // Repeated signals are dropped: a pause followed by quitting plans the reminders only once.
  if (!_isInited || std::exchange(_isAway, paused) == paused) return;
  if (paused) {
    _reminders.OnLeave();
    // Listeners may still change their notifications here, so this has to come before
    // SetNotifications.
    World::Current().Raise(OnLeaving);
    SetNotifications();
  } else {
    _reminders.OnReturn();
    ClearNotificationsAndSendAnalytics();
    // A config once received serves for the rest of the run; only a missing one is asked for
    // again.
    if (!_config) RequestConfig();
  }
}

// Each text serves once, so that nobody reads the same twice.
static const LocalNotificationInfo* TakeText(std::vector<const LocalNotificationInfo*>& texts,
                                             const Notification& notification) {
  // A text fits if its type matches and both its title and its message can be filled from the
  // context. One that needs a value the notification lacks is passed over.
  std::vector<const LocalNotificationInfo*> fitting;
  for (const auto* text : texts)
    if (text->type == notification.TypeOfTexts() && text->title &&
        text->title->IsValid(notification.context) && text->message &&
        text->message->IsValid(notification.context))
      fitting.push_back(text);
  if (fitting.empty()) return nullptr;
  const auto* chosen = fitting[size_t(World::Current().random.Range(0, int(fitting.size())))];
  // Only the pointer leaves the list. The config keeps the text, so it can be chosen again at the
  // next leave.
  std::erase(texts, chosen);
  return chosen;
}

void NotificationRemindersInitializer::SetNotifications() {
  // This changes the registered times, so it has to run before SetNotifications copies them.
  Notification::ApplyScheduler(
      CompositionOfSchedulers({NightScheduler(23, 7, 45), SplitSameTimeNotifScheduler(15min)}));
  // Without texts or permission the empty list still cancels whatever the device had.
  if (!_config || !LocalNotification::CanShow()) return LocalNotification::Schedule({});

  std::vector<const LocalNotificationInfo*> texts;
  for (const auto& text : _config->notifications) texts.push_back(&text);
  std::vector<LocalNotification> scheduled;
  // Times arrive in the order of the registry, so when texts run short, the notifications
  // mentioned first get them.
  Notification::SetNotifications(
      LimitNotificationsAtFirstDay, [&](const Notification& notification, Moment when) {
        const auto* text = TakeText(texts, notification);
        // With three fitting texts and four times, the fourth time ends here and gets no reminder.
        if (!text) return Log::Trace("Notification not found for: {0}", notification.name);
        LocalNotification& reminder = scheduled.emplace_back();
        // The id is the text's, not the notification's. As each text serves once, two reminders
        // share an id only if the config repeats it.
        reminder.id = text->id;
        reminder.title = framework::Emoji::Process(text->title->ToString(notification.context));
        reminder.message = framework::Emoji::Process(text->message->ToString(notification.context));
        reminder.when = when;
        // Without the part after "#": a name such as "gift#2" is reported as "gift".
        reminder.tag = notification.TypeOfTexts();
        reminder.expirationTime = notification.expiresOn;
      });
  LocalNotification::Schedule(std::move(scheduled));
}

void NotificationRemindersInitializer::ClearNotificationsAndSendAnalytics() {
  // The reason and the list are both read before UnscheduleAll, which clears them.
  const int reason = IDeviceNotifications::Current().GetStartReasonNotificationId();
  const auto startReason = reason < 0 ? std::nullopt : std::optional(reason);
  // The age is positive for reminders whose time has come: planned for 10:00, it is 300 at 10:05
  // and -300 at 9:55.
  std::vector<NotificationShown> notifications;
  for (const LocalNotification& one : LocalNotification::Notifications())
    notifications.push_back({one.id, one.tag, (Now() - one.when).count(), one.title, one.message});
  LocalNotification::UnscheduleAll();

  NotificationServiceAnalytics::Report(_server, notifications, startReason);
  _sender.Send(framework::JsonArray(), NotificationServiceConfig::UrlOf("NotificationClear"));
  _sender.Send(NotificationServiceAnalytics::MakePack(notifications, startReason),
               NotificationServiceConfig::UrlOf("NotificationStat"));
}

// Leaves at most two movable times within the next 24 hours, counted over all notifications
// together. Exact times are neither counted nor dropped, and later times stay.
std::vector<Notification> LimitNotificationsAtFirstDay(std::vector<Notification> all) {
  constexpr size_t firstDayLimit = 2;
  const Moment nextDay = Now() + 24h;
  const auto isLimited = [](const Notification& one) {
    return one.eventSchedule && one.eventSchedule->canBeRescheduled;
  };

  std::vector<Moment> times;
  for (const Notification& one : all)
    if (isLimited(one))
      std::ranges::copy_if(one.eventSchedule->eventTimes, std::back_inserter(times),
                           [&](Moment time) { return time < nextDay; });
  // This also makes sure that the element at firstDayLimit exists below.
  if (times.size() <= firstDayLimit) return all;

  // Puts the third earliest time at index 2 without sorting the rest. With times in 5, 1, 30 and 3
  // hours, the 30 isn't collected and the third is 5; so 1, 3 and 30 stay.
  std::ranges::nth_element(times, times.begin() + firstDayLimit);
  const Moment first = times[firstDayLimit];
  for (Notification& one : all)
    if (isLimited(one))
      std::erase_if(one.eventSchedule->eventTimes,
                    [&](Moment time) { return first <= time && time < nextDay; });
  return all;
}

}  // namespace notifications
